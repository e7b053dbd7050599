import * as constants from '@/core/constants';
import { dictionary, Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { decimal } from '@/trading/exchManager/orderValues';

const pageSourceTag = '9999';
/** What some writers put for a value that they don't have. */
const missing = 'undefined';

/** Values that go into the record as they come, by their tag. */
const plainFields = {
  OEBUYSELL: constants.C_V_TAG_BUYORSELL,
  OEEXCH: constants.C_S_EXCHNAME,
  OESYMBOL: constants.C_V_TAG_SYMBOL,
  OEORDERTYPE: constants.C_V_TAG_ORDERTYPE,
  OEMKTLOT: constants.C_V_TAG_MARKETLOT,
  OEPRICETICK: constants.C_V_TAG_PRICETICK,
  OETRIGPRICE: constants.C_V_TAG_TRIGPRICE,
  OEPRODUCTTYPE: constants.C_V_TAG_PRODUCTTYPE,
  OEVALIDITY: constants.C_V_TAG_VALIDITY,
  OETOKEN: constants.C_V_TAG_SCRIPTOKEN,
  OEPAGESOURCE: pageSourceTag,
  OESPOSTYPE: constants.C_S_TAG_SPOSFLAG,
  OEPOSTYPE: constants.C_S_POSINDICATOR,
  OEFIILIMIT: constants.C_S_TAG_FIILIMIT,
  OENRILIMIT: constants.C_S_TAG_NRILIMIT,
  OECOL: constants.C_V_TAG_COL,
  OERECOPRICE: constants.C_V_TAG_RECOPRICE,
  OERECOSLPRICE: constants.C_V_TAG_RECOSLPRICE,
  OERECOSQPRICE: constants.C_V_TAG_RECOSQPRICE,
  OERECOID: constants.C_V_TAG_RECOID,
  OEASSETTOKEN: constants.C_S_TAG_ASSETTOKEN,
} as const;

/** The same, but a missing value reads as an empty one. */
const contractFields = {
  OESERIES: constants.C_V_TAG_SERIES,
  OEEXPDATE: constants.C_V_TAG_EXPIRYDATE,
  OESTKPRICE: constants.C_V_TAG_STRIKEPRICE,
  OEOPTIONTYPE: constants.C_V_TAG_OPTIONTYPE,
  OEDAY: constants.C_V_TAG_ORDGTD,
} as const;

/** What only a standing order has: absent where its tag is absent. */
const standingFields = {
  OEEXORNO: constants.C_V_TAG_ORDEXCHORDERNO,
  OECLORNO: constants.C_V_TAG_CLIENTORDERNO,
  OEGWORNO: constants.C_V_TAG_GATEWAYORDERNO,
  OEORDERTIME: constants.C_V_TAG_ORDERTIME,
  OELTP: constants.C_V_TAG_LTP,
  OESLJUMPPRICE: constants.C_V_TAG_SLJUMPPRICE,
  OELTPJUMPPRICE: constants.C_V_TAG_LTPJUMPPRICE,
  OESLORDERPRICE: constants.C_V_TAG_SLORDERPRICE,
  OESLTRIGGERPRICE: constants.C_V_TAG_SLTRIGGERPRICE,
  OEPROFITORDERPRICE: constants.C_V_TAG_PROFITORDERPRICE,
  OEBRACKETORDERID: constants.C_V_TAG_BRACKETORDERID,
  OELEGINDICATOR: constants.C_V_TAG_LEGINDICATOR,
  OEBRACKETORDERMODIFYBIT: constants.C_V_TAG_BRACKETORDER_MODIFYBIT,
  OEBOGATEWAYORDERNO: constants.C_V_TAG_BO_GATEWAYORDERNO,
  OESLOrderType: constants.C_V_TAG_BO_SLORDERTYPE,
  OEProtPerc: constants.C_V_TAG_MKT_PROT,
  OEOFSMargin: constants.C_V_TAG_OFSMARGIN,
} as const;

export type OrderField =
  | keyof typeof plainFields
  | keyof typeof contractFields
  | keyof typeof standingFields
  | 'OEINST'
  | 'OEQTY'
  | 'OEDISCQTY'
  | 'OEPRICE'
  | 'OEDECLOC'
  | 'OESPREAD'
  | 'OEMKTSEGID'
  | 'OEMAPMKTSEGID';

/** An order as a screen hands it over, each value as its JSON text. */
export type OERequestJSON = Partial<Record<OrderField, string>>;

/** Whether an order is at market follows from its price. */
const withoutMarket: Record<string, string> = {
  [constants.C_S_ORDER_REGULARLOT_MARKET_TEXT]: constants.C_S_ORDER_REGULARLOT_TEXT,
  RLMKT: constants.C_S_ORDER_REGULARLOT_TEXT,
  [constants.C_S_ORDER_STOPLOSS_MARKET_TEXT]: constants.C_S_ORDER_STOPLOSS_TEXT,
};

/** A booked order keeps the quantity that it discloses. */
const keepsDisclosed: number[] = [
  constants.C_V_ORDERBOOK_PAGENO,
  constants.C_V_GTDORDERBOOK_PAGENO,
  constants.C_V_REORDER_PAGENO,
];
const fromMarket: number[] = [
  constants.C_V_MARKETWATCH_PAGENO,
  constants.C_V_BESTFIVE_PAGENO,
  constants.C_V_RECOMMENDATION_PAGE,
];
const withPrice: number[] = [
  ...fromMarket,
  constants.C_V_ORDERBOOK_PAGENO,
  constants.C_V_BULKORDERENTRY_PAGE,
  constants.C_V_GTDORDERBOOK_PAGENO,
  constants.C_V_REORDER_PAGENO,
];

/** Reads the text in which screens hand an order over to order entry. */
export const PopulateSelectedOE = {
  /** Throws for an exchange in which the client can't trade. */
  FormOERequestJSON(populationString: string): OERequestJSON {
    const fields = readTagValues(populationString);
    const text = (tag: number | string) => fields[tag] ?? '';
    const order: Partial<Record<OrderField, unknown>> = {};
    const copy = (names: Record<string, number | string>, read: (tag: number | string) => unknown) => {
      for (const [name, tag] of Object.entries(names)) order[name as OrderField] = read(tag);
    };
    copy(plainFields, text);
    copy(contractFields, (tag) => (text(tag) === missing ? '' : text(tag)));
    copy(standingFields, (tag) => fields[tag]);

    for (const field of ['OEOPTIONTYPE', 'OEORDERTYPE'] as const) {
      order[field] = withoutMarket[String(order[field])] ?? order[field];
    }
    const instrument = text(constants.C_V_TAG_INSTRUMENTID);
    order.OEINST =
      instrument === constants.C_S_INSTRUMENT_EQUITY_TEXT
        ? constants.C_S_INSTRUMENT_EQUITIES_TEXT
        : instrument;
    order.OEDECLOC = decimal(text(constants.C_V_TAG_DECIMALLOCATOR))
      ? text(constants.C_V_TAG_DECIMALLOCATOR)
      : 100;

    const pageSource = text(pageSourceTag);
    order.OEDISCQTY = keepsDisclosed.includes(Number(pageSource))
      ? text(constants.C_V_TAG_DISCLOSEDQTY)
      : '0';
    Object.assign(order, segmentsOf(text(constants.C_S_EXCHNAME), String(order.OEINST)));
    Object.assign(order, startingTerms(Number(pageSource), text, order.OEMKTSEGID as number | undefined));

    const record = dictionary() as OERequestJSON;
    for (const [name, value] of Object.entries(order)) record[name as OrderField] = JSON.stringify(value);
    return record;
  },
};

/** The ids that the exchange's own rules know; those in the text are not relied on. */
function segmentsOf(exchange: string, instrument: string) {
  const rules = Global.ExchManager?.GetCurrentExchange(exchange);
  if (!rules) throw new Error(`No orders can be placed on ${exchange}`);
  const OEMKTSEGID = rules.dcMarketSegementId.getItem(instrument);
  const OEMAPMKTSEGID =
    OEMKTSEGID === undefined ? undefined : rules.dcMapMarketSegementId.getItem(OEMKTSEGID);
  return { OEMKTSEGID, OEMAPMKTSEGID };
}

/** Price, quantity and spread flag: what they start with depends on the screen that the order comes from. */
function startingTerms(
  pageSource: number,
  text: (tag: number | string) => string,
  segmentId: number | undefined,
): Partial<Record<OrderField, unknown>> {
  const OEQTY = text(constants.C_V_TAG_ORIGQTY);
  const spread = text(constants.C_S_TAG_SPREAD);
  if (!withPrice.includes(pageSource)) return { OEPRICE: '', OEQTY, OESPREAD: spread };

  const isBuy = text(constants.C_V_TAG_BUYORSELL) === constants.C_S_ORDER_BUY_TEXT;
  const bestPrice = text(isBuy ? constants.C_V_TAG_SELLPRICE : constants.C_V_TAG_BUYPRICE) || 0;
  const isRecommended = pageSource === constants.C_V_RECOMMENDATION_PAGE;
  return {
    OEPRICE: isRecommended ? text(constants.C_V_TAG_RECOPRICE) : bestPrice,
    OEQTY: fromMarket.includes(pageSource)
      ? startingQuantity(segmentId, OEQTY || text(constants.C_V_TAG_MARKETLOT))
      : OEQTY,
    OESPREAD: ['1', '2'].includes(spread),
  };
}

/** Screens of the market count in units, whatever the segment counts in. */
const startingQuantity = (segmentId: number | undefined, units: string): string =>
  Global.ExchManager?.isInLots(segmentId) ? '1' : units;
