import * as tags from '@/core/constants';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { GetValidSeriesName } from '@/core/fn_CommonMethods';
import { GetScripDescForMW } from '@/trading/methods/scripDescriptions';
import { wholeNumber } from './entries';
import { decimalsOf, isIn, isInCash, type OrderForm } from './form';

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

/** Asks for what the client has to be warned of before a new order. */
export function askForWarnings(form: OrderForm): void {
  Global.bIsBanned = false;
  Global.GSMCategoryGrade = undefined;
  const { MarketSegmentId, MapMarketSegmentId, SelToken, SelInstrument } = form;
  const isDerivative = /^(FUT|OPT)/.test(SelInstrument);
  const mayBeBanned =
    [tags.C_V_MAPPED_NSE_DERIVATIVES, tags.C_V_MAPPED_MSX_FAO].includes(Number(MapMarketSegmentId)) ||
    isIn(form, tags.C_V_BSE_DERIVATIVES);
  if (isDerivative && mayBeBanned) form.BannedScriptRequest(MarketSegmentId, SelToken);
  const isGraded = Global.User.GSM_GRADE_CATEGORY === tags.C_S_ON;
  if (isGraded && isInCash(form)) {
    form.GSMGradeCategoryMessageRequest(MapMarketSegmentId, SelToken);
  }
}

const usualTradeToTradeText =
  'You are placing order in Trade to trade Scrip and Intraday square off is not allowed.';

/** Some series can't be sold on the day that they are bought: "8:T,Z$1:BE" lists them by segment. */
export function checkTradeToTrade(form: OrderForm): void {
  const { T2T_SERIES_LIST, T2T_SCRIP_ERROR_MESSAGE } = Global.dConfigMaster;
  if (!T2T_SERIES_LIST) return;
  form.T2TScripErrorMsg = T2T_SCRIP_ERROR_MESSAGE || usualTradeToTradeText;
  form.isT2TSeriesScrip = T2T_SERIES_LIST.split('$').some((entry) => {
    const [segment, series = ''] = entry.split(':');
    return (
      Number(segment) === Number(form.MapMarketSegmentId) &&
      form.SelSeries !== '' &&
      series.split(',').includes(form.SelSeries)
    );
  });
}
