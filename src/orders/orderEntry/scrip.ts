import * as tags from '@/core/constants';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { GetValidSeriesName } from '@/core/texts';
import { GetScripDescForMW } from '@/trading/methods/scripDescriptions';
import { wholeNumber } from './entries';
import { decimalsOf, isIn, isInCash, type OrderForm } from './form';
import { askForWarnings, checkTradeToTrade } from './warnings';

/** Puts the form's contract into the record that the header shows and the depository is asked about. */
export function describeScrip(form: OrderForm): void {
  form.Precision = decimalsOf(form);
  form.isMinQtyToShow = !isInCash(form);
  const { Scrip } = form;
  Scrip.ExchangeName = form.SelExchange;
  Scrip.InstrumentName = form.SelInstrument;
  Scrip.Symbol = form.SelSymbol;
  Scrip.Token = form.SelToken;
  Scrip.MarketLot = form.SelMarketLot ?? '';
  Scrip.PriceTick = form.SelPriceTick ?? '';
  Scrip.ScripDet = Object.assign(new fn_ScripKey(), {
    Token: form.SelToken,
    MktSegId: wholeNumber(form.MarketSegmentId),
    MapMktSegId: wholeNumber(form.MapMarketSegmentId),
  });
  Scrip.MWSecurityDesc = GetScripDescForMW(Scrip);
  Scrip.DisplaySeries = GetValidSeriesName(Scrip.Series);
}

/** The contract that was picked on the form gets what one handed over by a screen has: header, prices, warnings. */
export function contractIsKnown(form: OrderForm): void {
  Object.assign(form.Scrip, {
    Series: form.SelSeries,
    ExpiryDate: form.SelExpire,
    StrikePrice: form.SelStrikePrice,
    OptionType: form.SelOptionType,
  });
  describeScrip(form);
  checkTradeToTrade(form);
  askForWarnings(form);
  if (isIn(form, tags.C_V_OFS_IPO_BONDS)) form.GetOTSCutOffParams();
  form.IsPopulatePrice = true;
  form.isfirstTime = true;
  form.CreateAndSendMultiTouchLineRequest();
  form.fn_CheckForMarginPlus();
}
