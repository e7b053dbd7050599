/*
 * Builds from one exchange table a class that keeps the order form's lists and field flags,
 * follows the market status, and validates scrips and orders. Its state is reached through `live`,
 * which the constructor points at the newest object, so older objects of the same class act on
 * that one too. Broadcast records change status fields on `live`, and the status getters read them
 * back. Both validations empty the global error list, fill it with the faults they find and answer
 * with `HasErrors`, so true means that the input has faults.
 */
import { Global } from '@/core/Global';
import { fn_HashTable } from '@/core/fn_HashTable';
import { logFailure, logFailures } from '@/core/logFailures';
import { segmentOf } from '@/core/segmentTable';
import { GetMktStatusDesc } from '@/trading/GetMktStatusDesc';
import type {
  AuctionSession,
  ExchangeRules,
  ExchangeRulesClass,
  FieldFlag,
  FieldFlags,
  OrderDetails,
  OrderValue,
  ProtectionDetails,
} from '../ExchangeRules';
import { refuseUncheckedOrder } from '../refuseUncheckedOrder';
import { textOf } from './amounts';
import { symbolEndsWell, symbolIsGiven } from './checks/scrip';
import type { ExchangeTable } from './ExchangeTable';
import type { FlagChanges } from './fieldRules';
import { statusChanges, unknownStatus } from './marketStatus';
import { readOrder } from './Order';
import { orderChecks } from './orderChecks';
import { contractFaults, equityScrips } from './scripFields';

const everyFlag: readonly FieldFlag[] = [
  'hasBuySell',
  'hasExchange',
  'hasInstrument',
  'hasSymbol',
  'hasOrderType',
  'hasQty',
  'hasPrice',
  'hasDiscQty',
  'hasTriggerPrice',
  'hasProductType',
  'hasValidity',
  'hasDay',
  'hasSeries',
  'hasOptionType',
  'hasExpire',
  'hasProdPer',
  'hasStrikePrice',
];

/**
 * Ids are compared as texts, so 1 and '1' find the same segment. A segment without an id can not
 * be found here.
 */
const rulesOfSegment = ({ segments }: ExchangeTable, segmentId: number | string) =>
  segments.find(({ id }) => id !== undefined && String(id) === String(segmentId));

/**
 * 'A$B' gives A and B; a missing list gives no names.
 */
const namesIn = (list: string | undefined) => list?.split('$') ?? [];

/** Makes the rule class of an exchange from its table. */
export function rulesOfExchange(table: ExchangeTable): ExchangeRulesClass {
  /** The latest object: whoever still holds that of an earlier login works on this one. */
  let live: ExchangeRules;

  // Flags that `changes` does not name keep their value. The caller gets the live table itself,
  // not a copy, so later changes show in it.
  const change = (changes: FlagChanges): FieldFlags => {
    for (const [flag, isOn] of Object.entries(changes)) live.dcEnableDisableFields.setItem(flag, isOn);
    return live.dcEnableDisableFields;
  };

  class Rules implements ExchangeRules {
    [status: `s${string}`]: string | undefined;
    ArrInst: string[];
    ArrOrderType: string[] = [];
    ArrProductType: string[] = [];
    ArrValidity: string[] = [];
    ArrScripMaster: string[] = [];
    ArrSeries: string[] = [];
    ArrExpiryDate: string[] = [];
    ArrStrikePrice: string[] = [];
    ArrOptionType: (string | undefined)[] = [];
    dcMarketSegementId = new fn_HashTable<number>();
    dcDecimalLoc = new fn_HashTable<number>();
    dcMapMarketSegementId = new fn_HashTable<number>();
    dcEnableDisableFields: FieldFlags = new fn_HashTable<boolean>();

    constructor(instrumentNames: string) {
      // Has to come first, because `change` below writes to `live` and would otherwise touch the
      // previous object, or none at all.
      live = this;
      this.ArrInst = namesIn(instrumentNames);
      for (const { id, locator, instruments } of table.segments) {
        // A segment without an id has nothing to be mapped by, but its status fields are still
        // filled below.
        if (id === undefined) continue;
        for (const instrument of instruments) this.dcMarketSegementId.setItem(instrument, id);
        if (locator) this.dcDecimalLoc.setItem(id, locator);
        // An id that `segmentOf` does not know would throw here, so a new segment has to be in the
        // segment table as well.
        this.dcMapMarketSegementId.setItem(id, segmentOf(id)!.mapped);
      }
      change(Object.fromEntries(everyFlag.map((flag) => [flag, true])));
      // The order of the spread decides: an exchange's starting flags can switch `hasCOL` on, but
      // `hasCutOff` ends up off whatever they say.
      change({ hasCOL: false, ...table.startingFlags?.(), hasCutOff: false });
      Object.assign(this, unknownStatus(table));
    }

    fieldsOf(instrument: string): FlagChanges {
      // The first matching row wins, so a row for 'others' hides the rows after it and belongs at
      // the end.
      const row = table.fields.instrument.find(
        ({ instruments }) => instruments === 'others' || instruments.includes(instrument),
      );
      return row?.flags ?? {};
    }

    EnableDisable(instrument: string): FieldFlags {
      return change(this.fieldsOf(instrument));
    }

    PopulateValidity(names: string | undefined): void {
      live.ArrValidity = namesIn(names);
    }

    PopulateProductTypes(names: string | undefined): void {
      live.ArrProductType = namesIn(names);
    }

    PopulateOrderTypes(names: string | undefined): void {
      live.ArrOrderType = namesIn(names);
    }

    GetDetailsForOrderType(orderType: string, instrument: string): FieldFlags {
      return change(table.fields.orderType(orderType, instrument));
    }

    GetDetailsForValidity(validity: string, instrument: string, orderType: string): FieldFlags {
      return change(table.fields.validity(validity, instrument, orderType));
    }

    GetDetailsForMktProtPerc(
      mappedSegmentId: number | string,
      price: OrderValue,
      segmentId: number | string,
      stopLossPrice: OrderValue,
      product: string,
    ): ProtectionDetails {
      const request = { mappedSegmentId, price, segmentId, stopLossPrice, product };
      const { isShown, highest, offered } = table.fields.protection(request);
      // An undefined `isShown` changes no flag, yet the table is still returned as the first of
      // the three values.
      return [change(isShown === undefined ? {} : { hasProdPer: isShown }), highest, offered];
    }

    ValidateScripDetails(details: OrderDetails): boolean {
      const text = (field: string) => textOf(details.getItem(field));
      const scrip = {
        instrument: text('SelInstrument'),
        symbol: text('SelSymbol'),
        series: text('SelSeries'),
        expiry: text('SelExpDate'),
        strikePrice: text('SelStrikePrice'),
        optionType: text('SelOptionType'),
      };
      // Without this, faults of an earlier validation would count against the present input.
      Global.Validations.RemoveAllErrors();
      const faults = [
        ...symbolIsGiven(scrip),
        ...contractFaults(scrip, table.lookUp ?? equityScrips()),
        ...symbolEndsWell(scrip),
      ];
      for (const fault of faults) Global.Validations.AddError(...fault);
      return Global.Validations.HasErrors;
    }

    ValidateOrder(dcOrderDetails: OrderDetails): boolean {
      Global.Validations.RemoveAllErrors();
      // The checks may be generators that do their work inside the loop, so a failure can come
      // after some faults were added. An exception is logged and ends in a refusal; an unfinished
      // check must not pass for one without faults.
      try {
        const order = readOrder(dcOrderDetails, table.orders, live);
        for (const check of orderChecks) {
          for (const fault of check(order, table.orders)) Global.Validations.AddError(...fault);
        }
      } catch (error) {
        logFailure(error, 'ValidateOrder', table.logTag);
        return refuseUncheckedOrder();
      }
      return Global.Validations.HasErrors;
    }

    PopulateMarketStatus(
      segmentId: string | number,
      marketType: string | number,
      statusFlag: string,
      auctionSessionNumber?: string,
    ): void {
      const segment = rulesOfSegment(table, segmentId);
      if (!segment) return;
      Object.assign(live, statusChanges(segment, String(marketType), statusFlag, auctionSessionNumber));
    }

    GetStatus(segmentId: number | string): string {
      const status = rulesOfSegment(table, segmentId)?.status;
      // Cleared before the early return, so a segment without status does not show the text of the
      // one asked about before.
      live.sMktStatus = '';
      if (!status) return '';
      const extended = status.extended && live[status.extended];
      const text = GetMktStatusDesc(live[status.normal], live[status.afterMarket], extended, segmentId);
      // The text is kept twice: in the segment's own field, and in `sMktStatus` for the segment
      // asked about last.
      live[status.text] = live.sMktStatus = text;
      return text;
    }

    GetSPOSStatus(): string {
      return (table.specialPreOpenStatus && live[table.specialPreOpenStatus]) ?? '';
    }

    GetAuctionStatusData(): AuctionSession[] {
      // The rows are made anew from the live fields at each call, so a list fetched earlier does
      // not follow later broadcasts.
      return (table.auctions ?? []).map(({ title, number, status }) => ({
        SessionType: title,
        SessionNumber: live[number],
        SessionStatus: live[status] ?? '',
      }));
    }
  }

  logFailures(Rules, table.logTag);
  return Rules;
}
