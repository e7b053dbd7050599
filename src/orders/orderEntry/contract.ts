import * as tags from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { decimal } from '@/trading/exchManager/orderValues';
import { askForContracts, type ContractQuestion } from '@/trading/exchManager/scripLookups';
import type { Entry } from './entries';
import { exchangeManager, isIn, isManual, type OrderForm } from './form';
import { multiplied } from './orderValue';
import { fn_ResetFields } from './reset';
import { contractIsKnown } from './scrip';

export function OnSelSymbolChange(form: OrderForm): void {
  if (form.SelSymbol !== undefined) form.OnSymbolChange();
}

/** A new symbol starts over. On a hand-built form the exchange says which contracts it has. */
export function OnSymbolChange(form: OrderForm): void {
  const product = form.SelProduct;
  fn_ResetFields(form);
  if (!isManual(form)) return;
  form.SelProduct = product;
  form.OnProductTypeChange();
  if (!form.SelSymbol) return;
  const manager = exchangeManager();
  const { SelExchange, MarketSegmentId, SelInstrument, SelSymbol, dcEnableDisableFields: flags } = form;
  const question = [SelExchange, MarketSegmentId, SelInstrument, SelSymbol] as const;
  if (flags.getItem('hasSeries')) {
    manager.GetSeries(...question, form.replies.only('series', form._SetSeries));
  }
  if (flags.getItem('hasExpire')) {
    const takeReply = form.replies.only('expiries', form._SetExpDateOptionType);
    manager.GetExpiryDatesAndoptionType(...question, takeReply);
  }
  if (manager.IsSpotSegment(MarketSegmentId, SelInstrument)) form.GetScripInfoForSPOT();
}

/** What the exchange offers first is picked as the client would pick it. */
export function _SetSeries(form: OrderForm, reply: WebServiceResponse): void {
  form.ArrSeries = exchangeManager().FillSeries(reply) ?? [];
  form.SelSeries = form.ArrSeries[0] ?? '';
  form.isSymbolUnknown = form.ArrSeries.length === 0;
  form.OnSelSeriesChanges();
}

export function _SetExpDateOptionType(form: OrderForm, reply: WebServiceResponse): void {
  const lists = exchangeManager().FillExpDateNOptionType(reply);
  form.isSymbolUnknown = !lists;
  if (!lists) return;
  form.ArrExpire = JSON.parse(lists.ED) as string[];
  form.SelExpire = form.ArrExpire[0] ?? '';
  if (form.dcEnableDisableFields.getItem('hasOptionType')) {
    form.ArrOptionType = JSON.parse(lists.OT) as string[];
    form.SelOptionType = form.ArrOptionType[0] ?? '';
  }
  form.OnExpireChange();
}

export function PopulateStrikePrice(
  form: OrderForm,
  exchange: string,
  segmentId: number | string,
  instrument: string,
  symbol: string,
  expiry: string,
): void {
  form.SelStrikePrice = '';
  const takeReply = form.replies.only('strikes', form._SetStrikePrice);
  exchangeManager().GetStrikePrice(exchange, segmentId, instrument, symbol, expiry, takeReply);
}

export function _SetStrikePrice(form: OrderForm, reply: WebServiceResponse): void {
  form.ArrStrikePrice = exchangeManager().FillStrikePrice(reply) ?? [];
  form.SelStrikePrice = form.ArrStrikePrice[0] ?? '';
  form.OnStrikePriceChange();
}

export function OnSelSeriesChanges(form: OrderForm): void {
  if (isManual(form) && form.SelSeries) form.GetScripInfoForEQ();
}

function askForDetails(form: OrderForm, method: string, terms: Partial<ContractQuestion>): void {
  const { MarketSegmentId: segmentId, SelInstrument: instrument, SelSymbol: symbol } = form;
  askForContracts(
    method,
    { segmentId, instrument, symbol, ...terms },
    form.replies.only('details', form.fn_FillScripDetails),
  );
}

export function GetScripInfoForEQ(form: OrderForm): void {
  if (!form.dcEnableDisableFields.getItem('hasSeries')) return;
  askForDetails(form, 'LoadScripDetailsForEQ', { series: form.SelSeries });
}

export function GetScripInfoForFutures(form: OrderForm): void {
  if (!form.dcEnableDisableFields.getItem('hasExpire')) return;
  askForDetails(form, 'LoadScripDetailsForFutures', { expiry: form.SelExpire });
}

export function GetScripInfoForOptions(form: OrderForm): void {
  const { SelExpire: expiry, SelStrikePrice: strikePrice, SelOptionType: optionType } = form;
  const flags = form.dcEnableDisableFields;
  const hasTerms = flags.getItem('hasExpire') && flags.getItem('hasOptionType');
  if (!hasTerms || !strikePrice || !optionType) return;
  askForDetails(form, 'LoadScripDetailsForOptions', { expiry, strikePrice, optionType });
}

export function GetScripInfoForSPOT(form: OrderForm): void {
  askForDetails(form, 'LoadScripDetailsForSPOT', {});
}

/** Segments whose contracts are worth a multiple of their price. */
const multipliedSegments = [
  tags.C_V_MCX_DERIVATIVES,
  tags.C_V_NCDEX_DERIVATIVES,
  tags.C_V_NSEL_DERIVATIVES,
  tags.C_V_MSX_DERIVATIVES,
  tags.C_V_NSX_DERIVATIVES,
  tags.C_V_MSX_CASH,
  tags.C_V_MSX_FAO,
  tags.C_V_NSECOMM_DERIVATIVES,
  tags.C_V_DGCX_DERIVATIVES,
  tags.C_V_ICEX_DERIVATIVES,
  tags.C_V_BSECDX_DERIVATIVES,
];

/** Takes what the broker knows of the contract. An empty reply says nothing, and changes nothing. */
export function fn_FillScripDetails(form: OrderForm, reply: WebServiceResponse): void {
  if (!reply.ResponseStatus || !reply.ResponseString) return;
  const fields = reply.ResponseString.split('|');
  const orElse = (position: number, otherwise: number): Entry =>
    decimal(fields[position] || 0) === 0 ? otherwise : fields[position];
  form.SelToken = fields[tags.ScripStoreToken] ?? '';
  form.SelMarketLot = orElse(tags.ScripStoreRegularLot, 1);
  const manager = exchangeManager();
  if (typeof form.SelMarketLot === 'string' && !form.ValueAlertFlag) {
    form.SelQty = manager.FillQuantity(form.MarketSegmentId, form.SelMarketLot);
  }
  form.SelDecimalloc = orElse(tags.ScripStoreDecimalLocator, 100) ?? 100;
  form.SelPriceTick = orElse(tags.ScripStorePriceTick, 1);
  form.IsSpread = fields[tags.ScripStoreSpread];
  form.FIILimit = fields[tags.ScripStoreFIILimit];
  form.NRILimit = fields[tags.ScripStoreNRILimit];
  form.QtyCaption = manager.GetQtyLotCaption(form.MarketSegmentId);
  form.DiscQtyCaption = `Disclosed ${form.QtyCaption}`;
  takeMultipliers(form, fields);
  form.SPOS = fields[tags.ScripStoreSPOSType];
  contractIsKnown(form);
}

function takeMultipliers(form: OrderForm, fields: string[]): void {
  if (isIn(form, ...multipliedSegments)) {
    form.PriceNumerator = fields[tags.ScripStorePriceNumerator];
    form.PriceDenominator = fields[tags.ScripStorePriceDenominator];
    form.GenNumerator = fields[tags.ScripStoreGenNumerator];
    form.GenDenominator = fields[tags.ScripStoreGenDenominator];
  }
  if (isIn(form, tags.C_V_BSECOMM_DERIVATIVES)) {
    form.IntrinsicValue = fields[tags.ScripStoreIntrinsicValue];
  }
  form.knowsMultipliers = true;
}

/** A contract that another screen handed over comes without its multipliers. */
export function askForMultipliers(form: OrderForm): void {
  form.knowsMultipliers = false;
  if (!isIn(form, ...multiplied)) return;
  const {
    MarketSegmentId: segmentId,
    SelInstrument: instrument,
    SelSymbol: symbol,
    SelExpire: expiry,
  } = form;
  const { SelStrikePrice: strikePrice, SelOptionType: optionType } = form;
  const future = { segmentId, instrument, symbol, expiry };
  const takeReply = form.replies.only(
    'multipliers',
    ({ ResponseStatus, ResponseString }: WebServiceResponse) => {
      if (ResponseStatus && ResponseString) takeMultipliers(form, ResponseString.split('|'));
    },
  );
  if (!optionType) askForContracts('LoadScripDetailsForFutures', future, takeReply);
  else askForContracts('LoadScripDetailsForOptions', { ...future, strikePrice, optionType }, takeReply);
}
