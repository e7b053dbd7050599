import {
  type ComponentPublicInstance,
  onActivated,
  onDeactivated,
  onMounted,
  type ShallowRef,
  watch,
} from 'vue';

/**
 * Lets a screen that was left stand where it stood when the user comes back: the browser forgets the place of
 * what is taken off the page. `subject` names what the content shows; another one begins at its top.
 */
export function useScrollPlace(
  content: Readonly<ShallowRef<ComponentPublicInstance | null>>,
  subject: () => unknown,
): void {
  let scroller: HTMLElement | undefined;
  let place = 0;
  let isOnShow = true;

  const moveTo = (top: number) => {
    place = top;
    if (scroller) scroller.scrollTop = top;
  };

  onMounted(async () => {
    scroller = await (content.value!.$el as HTMLIonContentElement).getScrollElement();
    // Content that is taken away before it was drawn has none.
    if (!scroller) return;
    scroller.addEventListener('scroll', () => isOnShow && (place = scroller!.scrollTop), { passive: true });
    // A text without a button in it can be scrolled with the keys too.
    scroller.tabIndex = 0;
  });
  onDeactivated(() => (isOnShow = false));
  onActivated(() => {
    isOnShow = true;
    moveTo(place);
  });
  watch(subject, () => moveTo(0));
}
