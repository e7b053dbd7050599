import { defineCustomElement as defineHandle } from '@ionic/core/components/ion-reorder.js';
import { defineCustomElement as defineGroup } from '@ionic/core/components/ion-reorder-group.js';
import { IonIcon, type ReorderEndCustomEvent } from '@ionic/vue';
import { reorderThreeOutline } from 'ionicons/icons';
import { type FunctionalComponent, h } from 'vue';

defineGroup();
defineHandle();

type Moves = { move: (from: number, to: number) => void };

/**
 * Rows that can be dragged by their handles. They are drawn in their new order by their owner, so the control has to
 * put back what it has moved itself.
 */
export const ReorderRows: FunctionalComponent<{ disabled?: boolean }, Moves> = (
  { disabled },
  { slots, emit },
) => {
  const dropped = ({ detail: { from, to, complete } }: ReorderEndCustomEvent) => {
    complete(false);
    if (from !== to) emit('move', from, to);
  };
  return h('ion-reorder-group', { disabled: !!disabled, 'on:ionReorderEnd': dropped }, slots.default?.());
};
ReorderRows.props = { disabled: Boolean };
ReorderRows.emits = ['move'];

/** The order can be changed without dragging too: the arrow keys move a row whose handle has the focus. */
export const ReorderHandle: FunctionalComponent<{ name: string; index: number; count: number }, Moves> = (
  { name, index, count },
  { emit },
) => {
  const press = (event: KeyboardEvent) => {
    const to = { ArrowUp: index - 1, ArrowDown: index + 1 }[event.key] ?? -1;
    if (to < 0 || to >= count) return;
    event.preventDefault();
    emit('move', index, to);
  };
  const handle = { tabindex: 0, role: 'button', class: 'icon-button', 'aria-label': `Move ${name}` };
  const icon = h(IonIcon, { icon: reorderThreeOutline, 'aria-hidden': true });
  return h('ion-reorder', { ...handle, onKeydown: press }, [icon]);
};
ReorderHandle.props = ['name', 'index', 'count'];
ReorderHandle.emits = ['move'];
