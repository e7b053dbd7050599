/*
 * Drives the alert form, the shared `Alerts` lists and the log screen against a practice broker.
 * One broker serves all the tests, so its calls, faults and alerts are emptied before each of
 * them. Tests plan a fault or make a trade, act as a client would, and then wait with
 * `eventually`, because the lists are read again after an action has already resolved. `shown` and
 * `colours` collect what the client is told and the colours published for scrips.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { alertOnExpired, alertsOf } from '../../practice/alerts/priceAlerts';
import { expiredOption } from '../../practice/market/expiredOption';
import { fn_HashTable } from '@/core/fn_HashTable';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { isLocked } from '@/core/instruct';
import { viewHistory } from '@/core/navigation';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, settled, startWithBroker } from '@/testing/fakeServices';
import { publishPart } from '@/testing/topics';
import { alertLock, Alerts } from './Alerts';
import type { ScripAlert } from './AlertList';
import { findErrors } from './alertChecks';
import { AlertLogCtrl } from './AlertLogCtrl';
import { fn_AlertModel, scripForAlert } from './fn_AlertModel';

let broker: Broker;
beforeAll(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterAll(() => broker.stop());
afterEach(() => {
  ViewGlobal.viewHistory = viewHistory;
  endSession();
});

let shown: string[];
let colours: (string | undefined)[];
// The broker outlives a test, so its arrays are emptied in place: a new array assigned here would
// not reach it. The client gets a new session token each time, and `Alerts` drops what an earlier
// test left behind.
beforeEach(() => {
  startWithBroker(broker);
  const client = broker.clients[0]!;
  const QCToken = broker.sessions.start(client, new Date()).token;
  Object.assign(Global.User, { UserId: client.userId, UserCode: client.userCode, QCToken });
  Global.User.ClientfacilityDic = new fn_HashTable();
  broker.faults.clear();
  broker.calls.length = 0;
  alertsOf(client).length = 0;
  Alerts.DestroyAlertData();
  shown = [];
  colours = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void shown.push(text));
  Global.pubsub.subscribe('ALERTRES', (_topic, { AlertColor }) => colours.push(AlertColor));
});

/**
 * Counts from the start of the running test, since `calls` is emptied before it.
 */
const sent = (method: string) => broker.calls.filter((called) => called === method).length;

/**
 * Builds a form that passes the checks on its own. `OnParam2Change` has to run before the value is
 * filled in, because it empties `UseValue` when a typed value is chosen; the other way round,
 * "5000" would be lost.
 */
function form(onSent = () => {}): fn_AlertModel {
  const { instrument } = broker.market.find('ASTERA', 3);
  const ScripDet = { MktSegId: 3, Token: instrument.token, MapMktSegId: 8, IsGlobal: '0' };
  const scrip = Object.assign(new fn_Scrip(), { ScripDet, Symbol: 'ASTERA', DecimalLocator: '0' });
  const model = new fn_AlertModel(scripForAlert(scrip), onSent);
  model.SelParam2 = 'Use Value';
  model.OnParam2Change();
  return Object.assign(model, { UseValue: '5000', Remark: 'take it' });
}

/** Sets an alert, and waits until the broker's own list of alerts has it. */
async function setAlert(): Promise<ScripAlert> {
  // When `save` resolves, the list may still hold the alert as it was sent, marked as in the
  // queue. "Success" is put there by `priceAlert`, so waiting for it proves that the broker's own
  // list was read.
  await form().save();
  return eventually(() => {
    const [entry] = Alerts.ScripAlertList;
    expect(entry?.AlertDataList[0]?.DisplayMsg).toBe('Success');
    return entry!;
  });
}

describe('a new alert', () => {
  // Both saves start before either has an answer, so the lock on the scrip has to stop the second.
  // Messages appear as their keys, such as "ZQML258", where `Global.dMsgMaster` has no text for
  // them.
  it('is told as set once the broker has taken it, and sent once', async () => {
    const onSent = vi.fn();
    const model = form(onSent);
    await Promise.all([model.save(), model.save()]);
    expect([shown, sent('AddAlert'), onSent.mock.calls.length]).toEqual([['Alert added Succesfully'], 1, 1]);
    const alert = { Remark: 'TAKE IT', Condition: 'Last Traded Price >= 5000', DisplayMsg: 'Success' };
    const entry = { AlertColor: 'AlertClass-orange', ScripObj: { DisplayExchange: 'BSE' } };
    await eventually(() =>
      expect(Alerts.ScripAlertList).toMatchObject([{ ...entry, AlertDataList: [alert] }]),
    );
    expect(colours[0]).toBe('AlertClass-orange');
    // The same terms on the same scrip are caught before anything is sent, so the count of calls
    // stays at 1.
    const again = form();
    await again.save();
    expect([again.errors.Condition, sent('AddAlert')]).toEqual(['ZQML258', 1]);
  });

  // `onSent` closes the form, so it must not run unless the outcome is "taken"; otherwise the
  // client would lose what was typed.
  it('that the broker refuses, or does not answer, is told as that, and the form stays', async () => {
    const onSent = vi.fn();
    broker.faults.plan('AddAlert', 'unheard', { times: 1 });
    await form(onSent).save();
    expect(shown.at(-1)).toContain('did not answer');
    expect(onSent).not.toHaveBeenCalled();
  });

  // The figures come 50 ms late, which leaves time to close the form while its check is under way.
  // Waiting another 80 ms outlasts that delay, so an alert sent late, or a message about the
  // failed check, would still be noticed.
  it('is not sent any more when its form is closed before the checks are through', async () => {
    broker.faults.plan('GetBhavCopyData', 'late', { milliseconds: 50, times: 1 });
    const model = form();
    const saving = model.save();
    model.DestroyView();
    await saving;
    await settled(80);
    expect([sent('AddAlert'), shown]).toEqual([0, []]);
  });

  // `OnSelAlertChange` picks the first comparison in the list of "Open Interest", the open
  // interest of the day before. The broker has no such figure for this scrip, so `missingFigure`
  // answers with its key.
  it('compares with nothing that the exchange does not have', async () => {
    const model = Object.assign(form(), { SelParam1: 'Open Interest' });
    model.OnSelAlertChange();
    await model.save();
    expect([model.errors.Condition, sent('AddAlert')]).toEqual(['ZQML235', 0]);
  });
});

// The locator "10000" has five characters, so segment 16 allows four decimals and "1.23456" has
// one too many. Currency futures in segment 13 allow four as well: "86.2525" passes, "86.25255"
// doesn't. Parameter 6 is a quantity, so "100.5" fails for having decimals at all, and
// "1234567890123" for its 13 characters where 12 are allowed without a sign. "0.00" has the right
// form but is zero, and "1e3" has the wrong form.
it.each([
  [1, 'EQUITIES', 0, '1.234', 'ZQML238'],
  [13, 'FUTCUR', 0, '86.2525', undefined],
  [13, 'FUTCUR', 0, '86.25255', 'ZQML237'],
  [16, 'FUTSTK', 0, '1.23456', 'Please enter price with 4 decimal digits'],
  [1, 'EQUITIES', 6, '100.5', 'ZQML240'],
  [1, 'EQUITIES', 6, '1234567890123', 'ZQML239'],
  [1, 'EQUITIES', 0, '0.00', 'Please Enter Valid User Value.'],
  [1, 'EQUITIES', 0, '1e3', 'Please Enter Valid User Value.'],
])('in segment %i, %s: parameter %i against "%s" gives %s', (MktSegId, InstName, Param1, UseValue, error) => {
  // `Param2` has to be the number of the typed value, here 24; with another one `findErrors` would
  // not look at `UseValue`.
  const terms = { Param1, Param2: 24, Operator: 0, UseValue, MsgMode: 8, Remark: 'X', GTC: true };
  const errors = findErrors(
    terms,
    { ScripData: { MktSegId, Token: '1' }, InstName, Decimals: '10000' },
    false,
  );
  expect(errors.UseValue).toBe(error);
});

// Trades are given in hundredths: 500_000 is 5000.00, which just meets the condition ">= 5000".
// The published message makes the lists be read again, and the alert moves from the list of
// standing alerts to the log. The log must be empty as soon as the session ends, so that check
// does not wait.
it('shows an alert as triggered when the market has brought it, and forgets all with the session', async () => {
  await setAlert();
  const quote = broker.market.find('ASTERA', 3);
  broker.market.trade(quote, 500_000);
  publishPart('OLRES', { SubMsgCategory: 'SCRIPALERT' });
  await eventually(() => {
    expect(Alerts.ScripAlertList).toEqual([]);
    expect(Alerts.ScripAlertLogList[0]?.AlertColor).toBe('AlertClass-green');
  });
  endSession();
  expect(Alerts.ScripAlertLogList).toEqual([]);
});

// The alerts are there before the contract's details are, hence the wait after
// `InitializeAlertData` has resolved. The expiry date is matched by its form, two digits, three
// capitals and four digits, as the day depends on the practice market.
it('names the contract that an alert has outlived', async () => {
  alertsOf(broker.clients[0]!).push(alertOnExpired(broker));
  await Alerts.InitializeAlertData();
  const { symbol } = expiredOption(broker.market).instrument;
  const named = {
    Symbol: symbol,
    OptionType: 'CE',
    ExpiryDate: expect.stringMatching(/^\d{2}[A-Z]{3}\d{4}$/),
  };
  await eventually(() => expect(Alerts.ScripAlertList[0]?.ScripObj).toMatchObject(named));
});

// The broker is shared, so `onTestFinished` sets the flag back even when the test fails. A value
// written like "99,999" has to come out as "99999", or the form would refuse it when the alert is
// changed.
it('keeps the value of an alert whose digits the broker groups', async () => {
  broker.isUntidy = true;
  onTestFinished(() => void (broker.isUntidy = false));
  alertsOf(broker.clients[0]!).push(alertOnExpired(broker));
  await Alerts.InitializeAlertData();
  expect(Alerts.ScripAlertList[0]?.AlertDataList[0]?.UseValue).toBe('99999');
});

// No message tells of this trade, so the alert can reach the log only through the reading that
// "OrderUpdatesOn" sets off.
it('hears after a reconnection what has triggered meanwhile', async () => {
  await setAlert();
  broker.market.trade(broker.market.find('ASTERA', 3), 500_100);
  Global.pubsub.publish('OrderUpdatesOn');
  await eventually(() => expect(Alerts.ScripAlertLogList).toHaveLength(1));
});

// The reading is deliberately not awaited: for 100 ms the old list has to keep answering for the
// colour and the duplicate check. The alert is then removed while that reading may still be open,
// and the wait of 200 ms outlasts it, so a late reply that brought the alert back would be seen.
it('knows the alerts while they are read again, and a removed one stays away', async () => {
  const { ScripData, AlertDataList } = await setAlert();
  broker.faults.plan('GetAlertData', 'late', { milliseconds: 100 });
  void Alerts.InitializeAlertData();
  expect(Alerts.colourOf(ScripData)).toBe('AlertClass-orange');
  const again = form();
  await again.save();
  expect(again.errors.Condition).toBe('ZQML258');
  await new AlertLogCtrl().RemoveAlert(AlertDataList[0]!);
  expect(Alerts.ScripAlertList).toEqual([]);
  await settled(200);
  expect(Alerts.ScripAlertList).toEqual([]);
});

it('gives a removed alert back when the broker refuses', async () => {
  const { AlertDataList } = await setAlert();
  const alert = AlertDataList[0]!;
  const screen = new AlertLogCtrl();
  broker.faults.plan('DeleteAlert', 'refused', { times: 1 });
  await screen.RemoveAlert(alert);
  expect(alert.CanPerformAction).toBe(true);
  // Nothing is known of the removal until the alerts were read again.
  await eventually(() => expect(isLocked(alertLock(alert.ScripData))).toBe(false));
  // The refusal was planned for one call, so this removal goes through. It has to wait for the
  // lock, which is still held for a while after the first attempt has resolved.
  await screen.RemoveAlert(alert);
  await eventually(() => expect(colours.at(-1)).toBe('AlertClass-black'));
  expect(Alerts.ScripAlertList).toEqual([]);
});
