import { vi } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_OrderEntryViewModel, type OrderScreen } from '@/orders/fn_OrderEntryViewModel';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { startWithFakeServices } from './fakeServices';

/** Logs a client in who may place orders; `settings` replaces parts of the configuration. */
export function startTrading(user: Partial<fn_User> = {}, settings: Record<string, string> = {}) {
  const services = startWithFakeServices();
  Object.assign(Global.dConfigMaster, settings);
  // Every message reads as its key.
  Global.dMsgMaster = new Proxy({}, { get: (_, key) => `[${String(key)}]` });
  const products = 'DELIVERY$INTRADAY$MARGINPLUS$BRACKET ORDER';
  Object.assign(Global.User, {
    ExchangeAllowedVal: '1$2$3$5$13$33',
    LoginAllowedVal: '1$2$3$5$13$33',
    OEProductString: [1, 3, 33, 2, 5, 13].map((id) => `${id}:${products}$CARRYFORWARD`).join(';'),
    UserCode: '1001',
    QCToken: 'token',
    ClientOrderNumber: 40,
    ...user,
  });
  fn_InitializeExchManager();
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation(() => {});
  vi.spyOn(Global.Popup, 'ask').mockImplementation(() => new Promise((answer) => (answerLast = answer)));
  ViewGlobal.State = { go: vi.fn(), reenter: vi.fn(), current: { name: 'Main.OrderEntry' } };
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
  return services;
}

type Fields = Record<number, string | number>;

const shares = { 200: 'NSE', 43: 'EQUITIES', 31: 'BRIGHTWAY', 32: 'EQ', 33: 'NA', 34: 'NA', 35: 'NA', 47: 1 };

/** A share of the NSE from the watch list, as it is handed over; `fields` replaces what is said, by tag. */
export function handOver(side: 'BUY' | 'SELL', fields: Fields = {}): string {
  const given = {
    ...shares,
    12: '',
    48: 5,
    6: '101.50',
    3: '101.45',
    399: 100,
    7: 11002,
    9999: 1,
    ...fields,
  };
  return [`11=${side}`, ...Object.entries(given).map(([tag, value]) => `${tag}=${value}`)].join('|');
}

export function openForm(side: 'BUY' | 'SELL' = 'BUY', fields: Fields = {}) {
  const text = handOver(side, fields);
  const screen = {
    openModal: vi.fn(),
    closeModal: vi.fn(),
    openDPModal: vi.fn(),
    closeDPModal: vi.fn(),
    noCallBackBannedScript: vi.fn(),
  } satisfies OrderScreen;
  ViewGlobal.SharedObject = text;
  const form = new fn_OrderEntryViewModel(screen);
  form.PopulateOE(text);
  return { form, screen };
}

/** A live price of the form's scrip arrives. */
export function tick(form: fn_OrderEntryViewModel, prices: Partial<fn_MultiTouchLineResponse>): void {
  const Scrip = Object.assign(new fn_ScripKey(), {
    MktSegId: Number(form.MarketSegmentId),
    Token: form.SelToken,
  });
  form.HandleMultiTouchResp(Object.assign(new fn_MultiTouchLineResponse(), { Scrip }, prices));
}

let answerLast: (yes: boolean) => void = () => {};

/** The text of the last question, and its answer. */
export const lastQuestion = () => ({
  text: vi.mocked(Global.Popup.ask).mock.lastCall?.[1],
  answer: (yes: boolean) => answerLast(yes),
});

/** The text of the last alert. */
export const lastAlert = (): string | undefined => vi.mocked(Global.Popup.showAlert).mock.lastCall?.[1];
