import { ViewGlobal } from '@/core/ViewGlobal';

/**
 * "Enter" in a form's field goes on like the form's button. That of a phone's keyboard reads "Done", and only closes
 * the keyboard.
 */
export function onEnter(goOn: () => void): (event: KeyboardEvent) => void {
  return (event) => {
    const field = event.target;
    if (!(field instanceof HTMLInputElement)) return;
    const hasOtherUse = event.defaultPrevented;
    event.preventDefault();
    // The form takes what was typed when the field is left.
    field.blur();
    if (hasOtherUse || event.repeat || ViewGlobal.RootScope.IsKeyboardVisible) return;
    field.focus();
    goOn();
  };
}
