import { computed, nextTick, ref, type Ref, watch } from 'vue';
import { heldNumber, isUnread, type NumberRule, readNumber, shownNumber } from '@/core/readNumber';

/**
 * What a field for a number shows and listens to. The text stays as it is typed while the client is in the field;
 * the form holds the number that is read in it, and the field shows that one afterwards.
 */
export function useNumberEntry(
  held: Ref<string | number | undefined>,
  props: Readonly<NumberRule & { error?: string }>,
) {
  const typed = ref<string>();
  /** Half a number is no fault yet. */
  const hasLeft = ref(false);
  const inForm = computed(() => String(held.value ?? ''));

  const text = computed(() => {
    const isHeld = typed.value !== undefined && heldNumber(typed.value, props) === inForm.value;
    return isHeld ? typed.value : shownNumber(inForm.value);
  });
  const error = computed(() => {
    const isFault = isUnread(inForm.value) && (hasLeft.value || !!props.error);
    return (isFault && readNumber(shownNumber(inForm.value), props).fault) || props.error;
  });
  const inputmode = computed(() => {
    // The number pads of some phones have no minus.
    if (props.allowNegative) return undefined;
    return props.decimals === 0 ? 'numeric' : 'decimal';
  });

  function input(event: Event) {
    typed.value = fieldOf(event).value;
    const number = heldNumber(typed.value, props);
    hasLeft.value &&= isUnread(number);
    held.value = number;
  }

  function leave() {
    typed.value = undefined;
    hasLeft.value = true;
  }

  const { keepSelected, ...taps } = selectOnTap();
  // The market may fill in a price between the tap and the first key.
  watch(text, keepSelected);
  const listeners = { ...taps, input: [taps.input, input], blur: [taps.blur, leave], change: leave };
  return { text, error, inputmode, listeners };
}

const fieldOf = (event: Event) => event.currentTarget as HTMLInputElement;
const selectAll = (field: HTMLInputElement) => field.setSelectionRange(0, field.value.length);

/** Whoever comes to a field replaces what is in it; a further tap places the cursor. */
function selectOnTap() {
  let isFresh = false;
  /** The whole window has lost the focus: who comes back goes on where he was. */
  let isAway = false;
  let field: HTMLInputElement | undefined;

  return {
    /** To be called before the field shows another text. */
    keepSelected() {
      const isSelected = field?.selectionStart === 0 && field.selectionEnd === field.value.length;
      if (isSelected && field === document.activeElement) void nextTick(() => selectAll(field!));
    },
    focus(event: Event) {
      if (isAway) return;
      isFresh = true;
      field = fieldOf(event);
      selectAll(field);
    },
    /** Browsers place the cursor at different moments of a tap, some after all its events. */
    click() {
      setTimeout(() => {
        // Who has drawn over a part of the text wants that.
        if (isFresh && field && field.selectionStart === field.selectionEnd) selectAll(field);
        isFresh = false;
      });
    },
    input: () => (isFresh = false),
    blur: (event: Event) => (isAway = document.activeElement === event.currentTarget),
  };
}
