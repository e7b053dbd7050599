import { vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { startWithFakeServices } from './fakeServices';

type Fields = Record<number, number | string>;

const written = (length: number, usual: Fields, given: Fields, delimiter: string): string =>
  Array.from({ length }, (_, position) => ({ ...usual, ...given })[position] ?? '').join(delimiter);

/** A client who may order in NSE cash, derivatives and currencies, MCX and BSE, with every question collected. */
export function startWithClient() {
  const services = startWithFakeServices();
  const segments = '1$2$3$5$13';
  Object.assign(Global.User, {
    UserId: 'AB1234',
    UserCode: '1001',
    GroupId: 'G1',
    GroupCode: '1',
    QCToken: 'token',
    ManagerVersion: '10.0.0.5',
    SITemplateId: 'HTML5',
    LoginAllowedVal: segments,
    ExchangeAllowedVal: segments,
    OEProductString: '1:MARGIN$DELIVERY$MARGINPLUS$BRACKET ORDER;2:INTRADAY$CARRYFORWARD',
  });
  fn_InitializeExchManager();
  const opened: string[] = [];
  ViewGlobal.State = { go: (name) => opened.push(name), reenter: () => {}, current: { name: '' } };
  const alerts: string[] = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation(
    (title, text) => void alerts.push(`${title}: ${text}`),
  );
  return { services, opened, alerts };
}

/** The record that ends a row of an order book: 100 BRIGHTWAY on NSE at 410.50. */
export function orderRecord(given: Fields = {}): string {
  const usual = {
    0: 'B',
    1: 'NSE',
    2: 'EQUITY',
    3: 'BRIGHTWAY',
    4: 'EQ',
    8: 1,
    9: 60,
    10: 5,
    11: '410.50',
    12: 100,
    13: 2002,
    18: 'RL',
    19: 'DELIVERY',
    20: 'DAY',
    22: 'G1',
    23: 7,
    24: 'X1',
    36: 5,
  };
  return written(38, usual, given, ',');
}

/** A row of the order book, of which 60 shares are still to trade. */
export function orderRow(given: Fields = {}, record: Fields = {}): string {
  const usual = {
    0: 'True',
    1: 'True',
    4: 'B',
    6: 100,
    7: '410.50',
    8: 'PENDING',
    9: 60,
    10: 'X1',
    11: 'DELIVERY',
    13: 'RL',
    25: 1,
    34: orderRecord(record),
  };
  return written(35, usual, given, '|');
}

/** A position of 100 BRIGHTWAY on NSE, bought for 41,050 rupees. */
export function positionRow(given: Fields = {}, record: Fields = {}): string {
  const scrip = {
    0: 'NSE',
    1: 'EQUITIES',
    2: 'BRIGHTWAY',
    3: 'EQ',
    8: 1,
    9: 5,
    12: 100,
    14: given[16] ?? 2002,
    15: given[1] ?? 100,
    16: 0,
  };
  const usual = {
    1: 100,
    2: '410.50',
    5: 'DELIVERY',
    6: '41050.00',
    7: '0.00',
    8: 100,
    9: 0,
    14: 100,
    15: 1,
    16: 2002,
    17: 'EQUITIES',
    18: 1,
    19: 1,
    20: 1,
    21: 1,
    22: 1,
    23: written(17, scrip, record, ','),
  };
  return written(24, usual, given, '|');
}
