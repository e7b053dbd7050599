/*
 * Keeps a client's price alerts and gives a share's figures of the day before. A condition is made
 * of a first parameter, an operator and a second parameter, which together have one number; the
 * list of conditions hands the numbers out and adding an alert demands the matching one. The
 * handlers change the client's list of alerts in place. Whether an alert has triggered decides
 * which of the two lists shows it and whether it can still be changed.
 */
import * as constants from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { alertsOf, conditionText, nextId, type PriceAlert, watchFor } from '../../alerts/priceAlerts';
import { namedByMappedId } from '../../market/namedQuote';
import { grouped } from '../../records';
import { clock } from '../../streaming/message';
import { answered, type ClientCall, forClient, refused } from '../handlers';

type Cells = Record<string, string | number>;

/** A table as the trading service writes it for the alert screens. */
const cellTable = (rows: Cells[]) => ({
  ResponseStatus: true,
  ResponseObject: JSON.stringify({
    dtRows: rows.map((cells) => ({
      dtCells: Object.entries(cells).map(([CellId, value]) => ({ CellId, CellValue: String(value) })),
    })),
  }),
});

const [parameters, operators] = [25, 5];
/**
 * Counts like digits of mixed size: first 2, operator 3 and second 4 give (2 * 5 + 3) * 25 + 4 + 1
 * = 330. Numbers stay distinct only while the operator is below 5 and the second parameter below
 * 25.
 */
const conditionId = (first: number, operator: number, second: number) =>
  (first * operators + operator) * parameters + second + 1;

/** Some methods of alerts name the user id where others name the code. */
const byUserId = () => ({});

export const GetAlertConditions = forClient(() => {
  // Twelve first parameters, 5 operators and 25 second ones make 1500 rows, numbered 1 to 1500
  // without gaps.
  const rows: Cells[] = [];
  for (let first = 0; first < 12; first++) {
    for (let operator = 0; operator < operators; operator++) {
      for (let second = 0; second < parameters; second++) {
        const nPredefinedId = conditionId(first, operator, second);
        rows.push({ nPredefinedId, bParam1: first, bOperator: operator, bParam2: second });
      }
    }
  }
  return cellTable(rows);
}, byUserId);

/**
 * The cells that open and triggered alerts have in common; the others differ in name between the
 * two lists. The condition's number is worked out from the terms each time, so it follows an
 * update.
 */
const shared = (alert: PriceAlert, isUntidy: boolean): Cells => ({
  bParam1: alert.first,
  bParam2: alert.second,
  bOperator: alert.operator,
  fVal1: isUntidy && alert.value ? grouped(alert.value) : alert.value,
  nMessageBox: alert.modes,
  'Alert Condition': conditionText(alert),
  fDecimals: alert.quote.instrument.locator,
  pInstrumentName: alert.quote.instrument.kind,
  pSymbol: alert.quote.instrument.symbol,
  QueryStampId: alert.id,
  PredefinedId: conditionId(alert.first, alert.operator, alert.second),
});

/**
 * Relies on the segment of each alert's share being in the segment table.
 */
const mappedId = ({ quote }: PriceAlert) => segmentOf(quote.instrument.segment)!.mapped;

export const GetAlertData = forClient(
  ({ broker, client }) =>
    cellTable(
      alertsOf(client)
        .filter(({ triggered }) => !triggered)
        .map((alert) => ({
          ...shared(alert, broker.isUntidy),
          nMarketSegmentId: mappedId(alert),
          nToken: alert.quote.instrument.token,
          nGTC: alert.standsUntilCancelled ? 1 : 0,
          GTC: alert.standsUntilCancelled ? 'Yes' : 'No',
          pRemarks: alert.remark,
          nTriggered: 0,
        })),
    ),
  byUserId,
);

export const GetAlertsLog = forClient(({ broker, client }) =>
  cellTable(
    alertsOf(client)
      .filter(({ triggered }) => triggered)
      .map((alert) => ({
        ...shared(alert, broker.isUntidy),
        MarketSegmentID: mappedId(alert),
        Token: alert.quote.instrument.token,
        GTC: alert.standsUntilCancelled ? 1 : 0,
        Remarks: alert.remark,
        'Scrip Description': alert.quote.instrument.name,
        'Set Time': clock(alert.set),
        'Triggered Time': clock(alert.triggered!),
      })),
  ),
);

/** The exchange's figures of the day before. */
export const GetBhavCopyData = forClient(({ broker: { market }, fields }) => {
  const quote = namedByMappedId(market, fields);
  // An unknown share gives an empty list and not a refusal.
  if (!quote) return answered(JSON.stringify({ BhavCopyData: [] }));
  // Prices are whole numbers scaled by the locator: 123450 with a locator of 100 is "1234.50".
  const rupees = (price: number) => (price / quote.instrument.locator).toFixed(2);
  const { open, high, low, close, volume } = market.yesterday(quote);
  // The value is volume times closing price, not a sum over trades. An open interest of 0 is sent
  // as -1.
  return answered(
    JSON.stringify({
      BhavCopyData: [
        {
          PrevOpen: rupees(open),
          PrevHigh: rupees(high),
          PrevLow: rupees(low),
          PrevClose: rupees(close),
          PrevVolume: volume,
          PrevValue: rupees(volume * close),
          FiftyTwoWeekHigh: rupees(quote.year().high),
          FiftyTwoWeekLow: rupees(quote.year().low),
          PrevOpenInterest: quote.openInterest || -1,
        },
      ],
    }),
  );
});

/**
 * Share, id and time of setting are not among the terms, so an update cannot alter them.
 */
function termsOf({ fields }: ClientCall) {
  return {
    first: Number(fields[constants.C_S_SETALERTS_PARAM1]),
    operator: Number(fields[constants.C_S_SETALERTS_OPERATOR]),
    second: Number(fields[constants.C_S_SETALERTS_PARAM2]),
    value: fields[constants.C_S_SETALERTS_USEVALUE] ?? '',
    modes: Number(fields[constants.C_S_SETALERTS_MODESALLOWED]),
    remark: fields[constants.C_V_TAG_ALERTREMARK] ?? '',
    standsUntilCancelled: fields[constants.C_S_VALUE_GTC] === '1',
  };
}

const mostAlerts = 20;

export const AddAlert = forClient((call) => {
  const { broker, client, fields } = call;
  const quote = namedByMappedId(broker.market, fields);
  const terms = termsOf(call);
  // A missing parameter becomes NaN, which equals nothing, so incomplete requests are refused here
  // too.
  const isKnown =
    Number(fields[constants.C_S_SETALERTS_PREDEFINEDID]) ===
    conditionId(terms.first, terms.operator, terms.second);
  if (!quote || !isKnown) return refused;
  const alerts = alertsOf(client);
  // Only open alerts take up a place: with 20 open the next is refused, however many have
  // triggered.
  if (alerts.filter(({ triggered }) => !triggered).length >= mostAlerts) {
    return { ResponseStatus: false, ResponseString: `You can have ${mostAlerts} alerts at a time.` };
  }
  alerts.push({ ...terms, id: nextId(), quote, set: broker.market.now() });
  // Comes after the push, so the new alert is already in the list when watching starts.
  watchFor(broker);
  return answered('');
});

const alertOf = ({ client, fields }: ClientCall) =>
  alertsOf(client).find(({ id }) => id === Number(fields[constants.C_S_SETALERTS_QUERYSTAMPID]));

export const UpdateAlert = forClient((call) => {
  const alert = alertOf(call);
  // An alert that no longer exists gets the same answer as one that has triggered.
  if (!alert || alert.triggered) {
    return { ResponseStatus: false, ResponseString: 'This alert has triggered in the meantime.' };
  }
  // Changes the stored object itself, so the list needs no further step.
  Object.assign(alert, termsOf(call));
  return answered('');
});

export const DeleteAlert = forClient((call) => {
  const alert = alertOf(call);
  const alerts = alertsOf(call.client);
  // Must come before the splice: indexOf would give -1 for a missing alert, and splice would then
  // remove the last one in the list.
  if (!alert) return refused;
  alerts.splice(alerts.indexOf(alert), 1);
  return answered('');
});
