/*
 * Fills the order form with what the exchange offers for an instrument, and switches its fields on
 * and off. The exchange manager supplies lists and a table of flags; the table is kept on the form
 * as dcEnableDisableFields and applied from there. Choosing an instrument, an order type or a
 * validity replaces that table, and the last one loaded wins. New orders take the full set of
 * flags, standing ones a short set.
 */
import * as constants from '@/core/constants';
import type { Choice } from './OrderFields';
import type { Entry } from './entries';
import { exchangeManager, isFrom, type OrderForm } from './form';
import { noContract } from './OrderContract';
import { type FormFlag, keepLocked } from './locks';

const choices = (names: readonly string[]): Choice[] => names.map((name) => ({ Name: name, Value: name }));

/** Loads what the exchange offers for an instrument; a segment closed to the client leaves the form as it was. */
export function GetDetailsForInst(form: OrderForm, exchange: string, instrument: string): void {
  const manager = exchangeManager();
  const segment = manager.GetMarketSegmentId(exchange, instrument);
  form.MarketSegmentId = segment ?? '';
  // The segment is already written by now: an unknown instrument leaves it empty, while lists,
  // contract and flags remain those of the instrument before.
  if (segment === undefined) return;
  form.MapMarketSegmentId = manager.GetMapMarketSegmentId(exchange, segment) ?? '';
  if (manager.LoginAllowed.getItem(segment) !== constants.C_S_ON) return;

  form.contract = noContract(manager.GetDecimalLocator(exchange, segment) ?? 100);
  // Copied, so that a change to the form's list does not reach the manager's own; no list at all
  // becomes an empty one.
  form.ArrValidity = [...(manager.PopulateValidity(exchange, segment) ?? [])];
  form.ArrValidityData = choices(form.ArrValidity);
  form.ArrProductTypes = [...(manager.PopulateProductTypes(exchange, segment, form.IsBulkOrderEntry) ?? [])];
  form.ArrProductTypesData = choices(form.ArrProductTypes);
  form.ArrOrderTypes = [...(manager.PopulateOrderTypes(exchange, segment) ?? [])];
  form.OrderTypesData = choices(form.ArrOrderTypes);
  form.ArrMargin = manager.PopulateMarginDD();
  // Has to be set before EnableDisable, which reads the flags from the form. Without new flags the
  // former ones are applied again.
  form.dcEnableDisableFields = manager.EnableDisable(exchange, instrument) ?? form.dcEnableDisableFields;
  EnableDisable(form);
  form.hasMargin = manager.DisplayMarginDD(exchange);
}

type EntryField = 'SelQty' | 'SelPrice' | 'SelDiscQty' | 'SelTriggerPrice' | 'SelProdPer';

/** Entries that go when their field is taken away. */
const entries = {
  hasQty: 'SelQty',
  hasPrice: 'SelPrice',
  hasDiscQty: 'SelDiscQty',
  hasTriggerPrice: 'SelTriggerPrice',
  hasProdPer: 'SelProdPer',
} as const satisfies Partial<Record<FormFlag, EntryField>>;

const flagsOfNewOrders: FormFlag[] = [
  'hasBuySell',
  'hasExchange',
  'hasInstrument',
  'hasSymbol',
  'hasSeries',
  'hasExpire',
  'hasStrikePrice',
  'hasOptionType',
  'hasOrderType',
  'hasProductType',
  'hasValidity',
  'hasQty',
  'hasPrice',
  'hasDiscQty',
  'hasTriggerPrice',
  'hasDay',
  'hasProdPer',
  'hasCOL',
  'hasCOLEnabled',
];

/**
 * Quantity is not among these, so modifying an order never clears SelQty here.
 */
const flagsOfModifications: FormFlag[] = ['hasPrice', 'hasDiscQty', 'hasTriggerPrice', 'hasDay', 'hasCOL'];

function applyFlags(form: OrderForm, flags: readonly FormFlag[]): void {
  for (const flag of flags) {
    // Only a plain `true` switches a field on; a flag that the table lacks counts as off.
    const isOffered = form.dcEnableDisableFields.getItem(flag) === true;
    if (!isOffered && flag in entries) form[entries[flag as keyof typeof entries]] = undefined as Entry;
    form[flag] = isOffered;
  }
  // Comes after the loop, which would otherwise overwrite what it sets.
  keepLocked(form);
}

/** Shows what the exchange's flags say. An order that stands, or closes a position or holding, is left alone. */
export function EnableDisable(form: OrderForm): void {
  if (isStanding(form)) return;
  applyFlags(form, flagsOfNewOrders);
  if (!form.hasDay) form.SelDay = form.SelDate = '';
}

/**
 * Does not check where the order came from; the callers do. Unlike EnableDisable it leaves SelDay
 * and SelDate alone.
 */
export function EnableDisableForModify(form: OrderForm): void {
  applyFlags(form, flagsOfModifications);
}

/**
 * Orders from the GTD order book are not counted here; GetDetailsForValidity adds that page
 * itself.
 */
const isStanding = (form: OrderForm) =>
  isFrom(
    form,
    constants.C_V_ORDERBOOK_PAGENO,
    constants.C_V_NETPOSITION_PAGENO,
    constants.C_V_STOCKVIEW_PAGENO,
  );

export function GetDetailsForOrderType(
  form: OrderForm,
  exchange: string,
  orderType: string,
  instrument: string,
): void {
  const flags = exchangeManager().GetDetailsForOrderType(exchange, orderType, instrument);
  form.dcEnableDisableFields = flags ?? form.dcEnableDisableFields;
  if (isStanding(form)) EnableDisableForModify(form);
  else EnableDisable(form);
}

export function GetDetailsForValidity(
  form: OrderForm,
  exchange: string,
  validity: string,
  instrument: string,
): void {
  const manager = exchangeManager();
  // The flags depend on the order type too, so SelOrderTypes must be set on the form before this
  // call.
  const flags = manager.GetDetailsForValidity(exchange, validity, instrument, form.SelOrderTypes);
  form.dcEnableDisableFields = flags ?? form.dcEnableDisableFields;
  if (isStanding(form) || isFrom(form, constants.C_V_GTDORDERBOOK_PAGENO))
    return EnableDisableForModify(form);
  EnableDisable(form);
  if (manager.GetDiscQtyFillValue(form.MarketSegmentId, validity, form.SelOrderTypes)) {
    // Follows EnableDisable, which may just have emptied SelDiscQty. With 100 in SelQty the field
    // becomes 100; modifications have returned earlier and keep their own value.
    form.SelDiscQty = form.SelQty;
  }
}
