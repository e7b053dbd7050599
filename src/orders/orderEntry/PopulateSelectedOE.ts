import * as tags from '@/core/constants';
import { dictionary, Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { decimal } from '@/trading/exchManager/orderValues';

const pageSourceTag = '9999';
/** What some writers put for a value that they don't have. */
const missing = 'undefined';

/** Values that go into the record as they come, by their tag. */
const plainFields = {
  OEBUYSELL: tags.C_V_TAG_BUYORSELL,
  OEEXCH: tags.C_S_EXCHNAME,
  OESYMBOL: tags.C_V_TAG_SYMBOL,
  OEORDERTYPE: tags.C_V_TAG_ORDERTYPE,
  OEMKTLOT: tags.C_V_TAG_MARKETLOT,
  OEPRICETICK: tags.C_V_TAG_PRICETICK,
  OETRIGPRICE: tags.C_V_TAG_TRIGPRICE,
  OEPRODUCTTYPE: tags.C_V_TAG_PRODUCTTYPE,
  OEVALIDITY: tags.C_V_TAG_VALIDITY,
  OETOKEN: tags.C_V_TAG_SCRIPTOKEN,
  OEPAGESOURCE: pageSourceTag,
  OESPOSTYPE: tags.C_S_TAG_SPOSFLAG,
  OEPOSTYPE: tags.C_S_POSINDICATOR,
  OEFIILIMIT: tags.C_S_TAG_FIILIMIT,
  OENRILIMIT: tags.C_S_TAG_NRILIMIT,
  OECOL: tags.C_V_TAG_COL,
  OERECOPRICE: tags.C_V_TAG_RECOPRICE,
  OERECOSLPRICE: tags.C_V_TAG_RECOSLPRICE,
  OERECOSQPRICE: tags.C_V_TAG_RECOSQPRICE,
  OERECOID: tags.C_V_TAG_RECOID,
  OEASSETTOKEN: tags.C_S_TAG_ASSETTOKEN,
} as const;

/** The same, but a missing value reads as an empty one. */
const contractFields = {
  OESERIES: tags.C_V_TAG_SERIES,
  OEEXPDATE: tags.C_V_TAG_EXPIRYDATE,
  OESTKPRICE: tags.C_V_TAG_STRIKEPRICE,
  OEOPTIONTYPE: tags.C_V_TAG_OPTIONTYPE,
  OEDAY: tags.C_V_TAG_ORDGTD,
} as const;

/** What only a standing order has: absent where its tag is absent. */
const standingFields = {
  OEEXORNO: tags.C_V_TAG_ORDEXCHORDERNO,
  OECLORNO: tags.C_V_TAG_CLIENTORDERNO,
  OEGWORNO: tags.C_V_TAG_GATEWAYORDERNO,
  OEORDERTIME: tags.C_V_TAG_ORDERTIME,
  OELTP: tags.C_V_TAG_LTP,
  OESLJUMPPRICE: tags.C_V_TAG_SLJUMPPRICE,
  OELTPJUMPPRICE: tags.C_V_TAG_LTPJUMPPRICE,
  OESLORDERPRICE: tags.C_V_TAG_SLORDERPRICE,
  OESLTRIGGERPRICE: tags.C_V_TAG_SLTRIGGERPRICE,
  OEPROFITORDERPRICE: tags.C_V_TAG_PROFITORDERPRICE,
  OEBRACKETORDERID: tags.C_V_TAG_BRACKETORDERID,
  OELEGINDICATOR: tags.C_V_TAG_LEGINDICATOR,
  OEBRACKETORDERMODIFYBIT: tags.C_V_TAG_BRACKETORDER_MODIFYBIT,
  OEBOGATEWAYORDERNO: tags.C_V_TAG_BO_GATEWAYORDERNO,
  OESLOrderType: tags.C_V_TAG_BO_SLORDERTYPE,
  OEProtPerc: tags.C_V_TAG_MKT_PROT,
  OEOFSMargin: tags.C_V_TAG_OFSMARGIN,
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
  [tags.C_S_ORDER_REGULARLOT_MARKET_TEXT]: tags.C_S_ORDER_REGULARLOT_TEXT,
  RLMKT: tags.C_S_ORDER_REGULARLOT_TEXT,
  [tags.C_S_ORDER_STOPLOSS_MARKET_TEXT]: tags.C_S_ORDER_STOPLOSS_TEXT,
};

/** A booked order keeps the quantity that it discloses. */
const keepsDisclosed: number[] = [
  tags.C_V_ORDERBOOK_PAGENO,
  tags.C_V_GTDORDERBOOK_PAGENO,
  tags.C_V_REORDER_PAGENO,
];
const fromMarket: number[] = [
  tags.C_V_MARKETWATCH_PAGENO,
  tags.C_V_BESTFIVE_PAGENO,
  tags.C_V_RECOMMENDATION_PAGE,
];
const withPrice: number[] = [
  ...fromMarket,
  tags.C_V_ORDERBOOK_PAGENO,
  tags.C_V_BULKORDERENTRY_PAGE,
  tags.C_V_GTDORDERBOOK_PAGENO,
  tags.C_V_REORDER_PAGENO,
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
    const instrument = text(tags.C_V_TAG_INSTRUMENTID);
    order.OEINST =
      instrument === tags.C_S_INSTRUMENT_EQUITY_TEXT ? tags.C_S_INSTRUMENT_EQUITIES_TEXT : instrument;
    order.OEDECLOC = decimal(text(tags.C_V_TAG_DECIMALLOCATOR)) ? text(tags.C_V_TAG_DECIMALLOCATOR) : 100;

    const pageSource = text(pageSourceTag);
    order.OEDISCQTY = keepsDisclosed.includes(Number(pageSource)) ? text(tags.C_V_TAG_DISCLOSEDQTY) : '0';
    Object.assign(order, segmentsOf(text(tags.C_S_EXCHNAME), String(order.OEINST)));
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
  const OEQTY = text(tags.C_V_TAG_ORIGQTY);
  const spread = text(tags.C_S_TAG_SPREAD);
  if (!withPrice.includes(pageSource)) return { OEPRICE: '', OEQTY, OESPREAD: spread };

  const isBuy = text(tags.C_V_TAG_BUYORSELL) === tags.C_S_ORDER_BUY_TEXT;
  const bestPrice = text(isBuy ? tags.C_V_TAG_SELLPRICE : tags.C_V_TAG_BUYPRICE) || 0;
  const isRecommended = pageSource === tags.C_V_RECOMMENDATION_PAGE;
  return {
    OEPRICE: isRecommended ? text(tags.C_V_TAG_RECOPRICE) : bestPrice,
    OEQTY: fromMarket.includes(pageSource)
      ? startingQuantity(segmentId, OEQTY || text(tags.C_V_TAG_MARKETLOT))
      : OEQTY,
    OESPREAD: ['1', '2'].includes(spread),
  };
}

/** Screens of the market count in units, whatever the segment counts in. */
const startingQuantity = (segmentId: number | undefined, units: string): string =>
  Global.ExchManager?.isInLots(segmentId) ? '1' : units;
