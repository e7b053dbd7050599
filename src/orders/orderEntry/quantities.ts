import { type Entry, wholeNumber } from './entries';
import { exchangeManager, type OrderForm, tell } from './form';

const wholeOrZero = (entry: Entry): number => wholeNumber(entry) || 0;
/** A contract of which no lot is known trades one by one. */
const lotOf = ({ SelMarketLot }: OrderForm): number => wholeOrZero(SelMarketLot) || 1;
const isUnreadable = (entry: Entry): boolean =>
  String(entry ?? '').trim() !== '' && Number.isNaN(wholeNumber(entry));

function quantityStep(form: OrderForm): number {
  return exchangeManager().GetQtyIncVal(Number(form.MarketSegmentId), lotOf(form));
}

/** Steps a quantity up (1) or down by one step of the segment; `field` 1 is the quantity, else the disclosed one. */
export function AddSubQty(form: OrderForm, direction: number, field: number): void {
  const name = field === 1 ? 'SelQty' : 'SelDiscQty';
  if (isUnreadable(form[name])) return;
  const step = quantityStep(form);
  form[name] = Math.max(0, wholeOrZero(form[name]) + (direction === 1 ? step : -step));
}

/** What the client reads beside the disclosed quantity, here and in the confirmation. */
export const disclosedCaption = ({ QtyCaption, C_S_LOT }: OrderForm): string =>
  QtyCaption === C_S_LOT ? 'Disclosed lots' : 'Disclosed quantity';

type Operation = 'add' | 'remove';

export function AddQuantityOnClick(form: OrderForm, operation: Operation): void {
  if (!form.hasQty || isUnreadable(form.SelQty)) return;
  const quantity = wholeOrZero(form.SelQty);
  const step = quantityStep(form);
  if (operation === 'add') {
    form.SelQty = quantity + step;
    return;
  }
  const least = form.isMinQtyToShow ? 1 : lotOf(form);
  if (quantity - step >= least) form.SelQty = quantity - step;
  else tell(form.C_S_ORDER_ERR_MSG + leastQuantity(form));
}

const leastQuantity = (form: OrderForm): number =>
  form.isMinQtyToShow && form.QtyCaption === form.C_S_LOT ? 1 : lotOf(form);

export function AddDisclosedQuantityOnClick(form: OrderForm, operation: Operation): void {
  if (isUnreadable(form.SelDiscQty)) return;
  const disclosed = wholeOrZero(form.SelDiscQty) + (operation === 'add' ? 1 : -1);
  if (disclosed >= 0) form.SelDiscQty = disclosed;
  else tell(`${form.C_S_DISCQTYORDER_ERR_MSG}0`);
}

/** An order that shows all of its quantity to the market goes on doing so when the quantity changes. */
export function changeQuantity(form: OrderForm, change: () => void): void {
  const disclosesAll = !!form.SelDiscQty && wholeNumber(form.SelDiscQty) === wholeNumber(form.SelQty);
  change();
  if (disclosesAll) form.SelDiscQty = form.SelQty;
  form.OnQtyChange();
}

/** Before the client types: an impossible quantity is put back to this one. */
export function PreserveOldQty(form: OrderForm): void {
  form.OldQty = form.SelQty;
}

/**
 * After the client has typed a quantity and left the field. A tap on the button that goes on leaves it too: the
 * order must not go on with another quantity before the client has read of it.
 */
export function checkTypedQuantity(form: OrderForm): void {
  if (isUnreadable(form.SelQty)) return;
  const correct = (quantity: Entry, text: string) => {
    form.SelQty = quantity;
    form.isQuantityCorrected = true;
    tell(text, () => (form.isQuantityCorrected = false));
  };
  const quantity = wholeNumber(form.SelQty);
  const lot = lotOf(form);
  if (form.QtyCaption === form.C_S_LOT) {
    if (!(quantity <= 0)) return;
    correct(wholeOrZero(form.OldQty), `${form.C_S_ORDER_ERR_MSG}1`);
  } else if (form.isMinQtyToShow) {
    if (quantity % lot === 0) return;
    correct(lot, 'Quantity Should be Multiple of Min Qty');
  } else if (quantity < lot) {
    correct(lot, `${form.C_S_ORDER_ERR_MSG}${lot}`);
  }
}
