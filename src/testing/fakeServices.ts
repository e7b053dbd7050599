import { vi } from 'vitest';
import { fn_Constants } from '@/core/constants/fn_Constants';
import { fn_LogManager } from '@/core/fn_LogManager';
import { fn_User } from '@/core/fn_User';
import { fn_Validations } from '@/core/fn_Validations';
import { loadEncryption, type WebServiceResponse } from '@/core/request';
import { dictionary, Global } from '@/core/Global';
import { setAddresses } from '@/core/objInit';
import { localStorageService } from '@/core/services/localStorageService';
import { PopupLayer } from '@/core/services/dialogs';
import { marketItemservice } from '@/core/services/marketItemservice';
import { PopupService } from '@/core/services/PopupService';
import { ProgressService } from '@/core/services/ProgressService';
import { useSettings } from '@/core/settings';
import { TopicBus } from '@/core/TopicBus';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { Broker } from '../../practice/broker';

// Requests then leave at once, also the first.
await loadEncryption();

interface SentRequest {
  method: string;
  text: string;
}

type Answer =
  WebServiceResponse | Error | ((text: string) => WebServiceResponse | Promise<WebServiceResponse>);

/** Stands in for the broker's JSON services where a test needs an exact reply, or none. */
export class FakeServices {
  readonly requests: SentRequest[] = [];
  private answers = new Map<string, Answer>();

  /** What a web method answers from now on; an `Error` breaks the connection. */
  answer(method: string, reply: Answer): this {
    this.answers.set(method, reply);
    return this;
  }

  /** The request texts that a web method was sent. */
  sent(method: string): string[] {
    return this.requests.filter((request) => request.method === method).map((request) => request.text);
  }

  readonly fetch = async (address: string | URL, init?: RequestInit): Promise<Response> => {
    const method = String(address).split('/').pop()!;
    const text = (JSON.parse(String(init?.body ?? '{}')) as { strRequest?: string }).strRequest ?? '';
    this.requests.push({ method, text });
    const answer = this.answers.get(method) ?? { ResponseStatus: false };
    if (answer instanceof Error) throw answer;
    const givenUp = new Promise<void>((resolve) => {
      init?.signal?.addEventListener('abort', () => resolve());
    });
    const reply = typeof answer === 'function' ? await Promise.race([answer(text), givenUp]) : answer;
    if (!reply) throw new Error('Nobody waits any more');
    return Response.json(reply);
  };
}

/** Puts fresh shared objects into `Global` and `ViewGlobal`, as start-up does, and catches all requests. */
export function startWithFakeServices(): FakeServices {
  const services = new FakeServices();
  vi.stubGlobal('fetch', services.fetch);
  useSettings({ serviceAddress: 'http://broker.test', rsaPublicKey: testKey });
  Global.Constants = new fn_Constants();
  Global.Validations = new fn_Validations();
  Global.User = new fn_User();
  Global.LogManager = new fn_LogManager();
  Global.Popup = new PopupService();
  Global.pubsub = new TopicBus((topic, error) => {
    throw new Error(`A subscriber of ${topic} failed`, { cause: error });
  });
  Global.ExchManager = null;
  ViewGlobal.RootScope.IsLoggedIn = true;
  Global.dConfigMaster = dictionary();
  Global.dMsgMaster = dictionary();
  Global.dMsgMasterDisplay = dictionary();
  ViewGlobal.LocalStorage = new localStorageService(memoryStorage());
  ViewGlobal.Popup = new PopupLayer();
  ViewGlobal.Progress = new ProgressService();
  ViewGlobal.MarketDataService = new marketItemservice(() => new Promise(() => {}));
  return services;
}

const realFetch = globalThis.fetch;

/** The same, with a practice broker to answer the requests. */
export function startWithBroker(broker: Broker): void {
  startWithFakeServices();
  vi.stubGlobal('fetch', realFetch);
  useSettings({ serviceAddress: broker.address, rsaPublicKey: broker.keys.publicKey });
  setAddresses();
}

/**
 * Lets requests be answered and topics be delivered, each of which takes a turn of the event loop or two. Time
 * alone says little about that on a busy machine.
 */
export async function settled(milliseconds = 5): Promise<void> {
  const end = performance.now() + milliseconds;
  for (let turns = 0; turns < 20 || performance.now() < end; turns++) {
    await new Promise((resolve) => setTimeout(resolve, 1));
  }
}

/** Waits for what is on its way, as long as a busy machine may take. */
export const eventually = <Result>(check: () => Result): Promise<Result> =>
  vi.waitFor(check, { timeout: 15_000, interval: 5 });

export function memoryStorage(): Storage {
  const entries = new Map<string, string>();
  return {
    get length() {
      return entries.size;
    },
    key: (index) => [...entries.keys()][index] ?? null,
    getItem: (key) => entries.get(key) ?? null,
    setItem: (key, value) => void entries.set(key, String(value)),
    removeItem: (key) => void entries.delete(key),
    clear: () => entries.clear(),
  };
}

/** A public key whose private half nobody kept. */
const testKey =
  '<RSAKeyValue><Modulus>4y9si5++RZbV9HHMRbnUwAKswAwr+eJ3zXl5VLc2wc8/9HHkfrcf4h/wwMzcuxcbVZwc7hyKi/4MxjqkzjvpeKrtaksznhbHVauZgnWCf9rGkbMK+tX8Cy1kPeFXgCVLI1ZPxTVIs92+JFI9dmtgIh6nC9odUCNCA5JRFhkHVGM=</Modulus><Exponent>AQAB</Exponent></RSAKeyValue>';
