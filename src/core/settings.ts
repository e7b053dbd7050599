import { messageOf } from './logFailures';

/** What an installation sets, read from `settings.json` beside the page before anything else. */
export interface Settings {
  /** Base address of the broker's JSON services. */
  serviceAddress: string;
  /** The server's RSA public key: an `RSAKeyValue` element with `Modulus` and `Exponent`. */
  rsaPublicKey: string;
  /** The market-data vendor, not the broker, gives the prices before login. */
  vendorPricesBeforeLogin: boolean;
  /** Password that the broker gives new accounts; nobody may choose it. */
  defaultAccountPassword: string;
  /** Page where a new client proves who he is; guests are offered it when there is one. */
  knowYourCustomerAddress: string;
  /** The live-news feed, its access token included, where the broker's configuration names none. */
  liveNewsAddress: string;
  /** What the fingerprint plugin asks for: eight small letters. */
  fingerprintSecret: string;
  /** Phones register for notifications. An Android app that lacks Firebase's file would end by itself at that. */
  notifications: boolean;
  /** Where the pictures of the branches' map are: an address with {z}, {x} and {y}. Without it the map is blank. */
  mapTilesAddress: string;
  /** Whom the map's makers want to see named on it. */
  mapAttribution: string;
}

type Check = (value: unknown) => string | undefined;

const text: Check = (value) => (typeof value === 'string' ? undefined : 'must be a text');
const flag: Check = (value) => (typeof value === 'boolean' ? undefined : 'must be true or false');

const checks: Record<keyof Settings, Check> = {
  serviceAddress: (value) =>
    typeof value === 'string' && /^https?:\/\/[^/]+/.test(value)
      ? undefined
      : 'must be an address that begins with http:// or https://',
  rsaPublicKey: (value) =>
    typeof value === 'string' && /<Modulus>.+<\/Modulus>\s*<Exponent>.+<\/Exponent>/s.test(value)
      ? undefined
      : 'must be an RSAKeyValue element with Modulus and Exponent',
  vendorPricesBeforeLogin: flag,
  defaultAccountPassword: text,
  knowYourCustomerAddress: text,
  liveNewsAddress: text,
  fingerprintSecret: (value) =>
    /^([a-z]{8})?$/.test(String(value)) ? undefined : 'must be eight small letters',
  notifications: flag,
  mapTilesAddress: (value) =>
    /^$|^https?:\/\/(?=.*\{z\})(?=.*\{x\})(?=.*\{y\})/.test(String(value))
      ? undefined
      : 'must be an address with {z}, {x} and {y}',
  mapAttribution: text,
};

const defaults: Partial<Settings> = {
  vendorPricesBeforeLogin: false,
  defaultAccountPassword: '',
  knowYourCustomerAddress: '',
  liveNewsAddress: '',
  fingerprintSecret: '',
  notifications: false,
  mapTilesAddress: '',
  mapAttribution: '',
};

let current: Settings | undefined;

/** The settings in force; start-up has loaded them before any other code asks. */
export function settings(): Settings {
  if (!current) throw new Error('The settings have not been loaded yet.');
  return current;
}

export function useSettings(given: unknown): Settings {
  const merged = { ...defaults, ...(given as Partial<Settings>) };
  const faults = Object.entries(checks).flatMap(([name, check]) => {
    const fault = check(merged[name as keyof Settings]);
    return fault ? [`${name} ${fault}`] : [];
  });
  if (faults.length > 0) throw new Error(`settings.json: ${faults.join('; ')}.`);
  return (current = merged as Settings);
}

const longestWait = 10_000;

export async function loadSettings(): Promise<Settings> {
  return useSettings(await readFile());
}

async function readFile(): Promise<unknown> {
  try {
    const options = { cache: 'no-store', signal: AbortSignal.timeout(longestWait) } as const;
    const reply = await fetch('settings.json', options);
    if (!reply.ok) throw new Error(`status ${reply.status}`);
    return await reply.json();
  } catch (error) {
    throw new Error(`settings.json could not be read: ${messageOf(error)}`, { cause: error });
  }
}
