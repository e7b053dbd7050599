import * as kinds from '@/core/constants/instruments';
import * as segments from '@/core/constants/segments';

/** A contract that the practice exchanges trade. Prices are whole numbers of `1 / locator` rupees. */
export interface Instrument {
  /** Normal segment id. */
  segment: number;
  token: string;
  symbol: string;
  series: string;
  /** Kind of contract: "EQUITIES", "FUTIDX" ... */
  kind: string;
  name: string;
  isin: string;
  lot: number;
  /** How much of what its price is for a quantity of one stands for: a lot of crude oil is 100 barrels. */
  multiplier: number;
  tick: number;
  locator: number;
  previousClose: number;
  /** Local midnight of the last trading day. */
  expiry?: Date;
  strike?: number;
  optionType?: 'CE' | 'PE';
  /** The instrument that a derivative follows. */
  underlying?: Instrument;
  /** The months whose difference it is. */
  spreadOf?: [near: Instrument, far: Instrument];
  /** Its price stands still unless somebody trades it, as that of most options does. */
  isQuiet?: boolean;
}

/** Prices of currencies have four decimals, however small the units are in which they travel. */
export const decimalsOf = ({ locator }: Pick<Instrument, 'locator'>): number =>
  Math.min(4, Math.round(Math.log10(locator)));

type Share = [symbol: string, name: string, rupees: number, bseToken?: string];

const shares: Share[] = [
  ['ASTERA', 'Astera Laboratories Ltd', 1818.45, '500101'],
  ['BRIGHTWAY', 'Brightway Logistics Ltd', 416.0, '500102'],
  ['CALDERA', 'Caldera Steel Ltd', 742.3, '500103'],
  ['DHARAPORT', 'Dhara Ports and Terminals Ltd', 1264.9, '500104'],
  ['ELMWOOD', 'Elmwood Paper Mills Ltd', 88.65, '500105'],
  ['FERNHILL', 'Fernhill Tea Estates Ltd', 231.1, '500106'],
  ['GANGOTRI', 'Gangotri Hydro Power Ltd', 157.8, '500107'],
  ['HARBOURBNK', 'Harbour Bank Ltd', 1032.25, '500108'],
  ['INDIGOFAB', 'Indigo Fabrics Ltd', 512.4, '500109'],
  ['JALTECH', 'Jal Technologies Ltd', 3410.6, '500110'],
  ['KESARFOODS', 'Kesar Foods Ltd', 2214.75, '500111'],
  ['LOTUSPHARM', 'Lotus Pharmaceuticals Ltd', 645.55, '500112'],
  ['MERUFIN', 'Meru Finance and Leasing Ltd', 329.9, '500113'],
  ['NIRMANCEM', 'Nirman Cement Ltd', 8120.0, '500114'],
  ['ORCHIDAUTO', 'Orchid Automobiles and Tractors Ltd', 4675.35, '500115'],
  ['PRAGATITEL', 'Pragati Telecom Ltd', 12.15, '500116'],
  ['QUARTZGLS', 'Quartz Glass Works Ltd', 274.2, '500117'],
  ['RIVERIAHTL', 'Riveria Hotels Ltd', 398.05, '500118'],
  ['SAGARSHIP', 'Sagar Shipping Company Ltd', 181.6, '500119'],
  ['TARACHEM', 'Tara Chemicals Ltd', 960.15, '500120'],
];

const onlyOnBse: Share[] = [
  ['ORIENTE', 'Oriente Infra Projects Ltd', 96.8, '511201'],
  ['VINDHYA', 'Vindhya Minerals Ltd', 54.3, '511202'],
];

/** The last day of a month that falls on `weekday` (0 Sunday to 6 Saturday). */
function lastOfMonth(year: number, month: number, weekday: number): Date {
  const day = new Date(year, month + 1, 0);
  day.setDate(day.getDate() - ((day.getDay() - weekday + 7) % 7));
  return day;
}

/** The next three monthly expiries. */
function expiries(today: Date, weekday: number): Date[] {
  const midnight = new Date(today.getFullYear(), today.getMonth(), today.getDate());
  return [0, 1, 2, 3]
    .map((ahead) => lastOfMonth(today.getFullYear(), today.getMonth() + ahead, weekday))
    .filter((expiry) => expiry >= midnight)
    .slice(0, 3);
}

type Details = Partial<Instrument> & Pick<Instrument, 'symbol' | 'kind'>;

/** Numbers the instruments of each segment as they come. */
class Listing {
  readonly all: Instrument[] = [];
  private counters = new Map<number, number>();

  constructor(private today: Date) {}

  add(segment: number, details: Details): Instrument {
    const count = (this.counters.get(segment) ?? 0) + 1;
    this.counters.set(segment, count);
    const instrument: Instrument = {
      segment,
      token: String(segment * 1000 + 10000 + count),
      series: 'XX',
      name: details.symbol,
      isin: '',
      lot: 1,
      multiplier: 1,
      tick: 5,
      locator: 100,
      previousClose: 10000,
      ...details,
    };
    this.all.push(instrument);
    return instrument;
  }

  addFutures(
    segment: number,
    weekday: number,
    details: Details & Pick<Instrument, 'previousClose'>,
  ): Instrument[] {
    return expiries(this.today, weekday).map((expiry, month) => {
      const carry = 1 + 0.005 * (month + 1);
      const tick = details.tick ?? 5;
      const previousClose = Math.round((details.previousClose * carry) / tick) * tick;
      return this.add(segment, { ...details, previousClose, expiry });
    });
  }
}

/**
 * `isUntidy` lists as many options of one index as a real exchange does, and prices currencies in units as small as
 * there; `moreShares` come after all others, for long lists.
 */
export function listInstruments(today: Date, isUntidy = false, moreShares = 0): Instrument[] {
  const listing = new Listing(today);
  addShares(listing);
  addIndexContracts(listing, { symbol: 'NIFTY', level: 2471000, step: 10000, lot: 75 }, isUntidy);
  addIndexContracts(listing, { symbol: 'BANKNIFTY', level: 5126000, step: 50000, lot: 30 });
  addCommodities(listing);
  addCurrencies(listing, isUntidy ? 10_000_000 : 10_000);
  addOffer(listing);
  for (let count = 1; count <= moreShares; count++) {
    const previousClose = 5000 + count * 215;
    const details = { symbol: `SHARE${count}`, kind: equities, series: 'EQ', previousClose };
    listing.add(segments.C_V_NSE_CASH, details);
  }
  return listing.all;
}

const equities = kinds.C_S_INSTRUMENT_EQUITIES_TEXT;

/** The first of them have futures, too. */
function addShares(listing: Listing): void {
  for (const [index, [symbol, name, rupees, bseToken]] of [...shares, ...onlyOnBse].entries()) {
    const previousClose = Math.round(rupees * 100);
    const details = {
      symbol,
      name,
      kind: equities,
      previousClose,
      isin: `INE${100 + index}A0101${index % 10}`,
    };
    const nse = index < shares.length;
    const share = nse ? listing.add(segments.C_V_NSE_CASH, { ...details, series: 'EQ' }) : undefined;
    listing.add(segments.C_V_BSE_CASH, { ...details, series: 'A', token: bseToken! });
    if (!share || index >= 5) continue;
    const lot = Math.max(25, Math.round(500000 / rupees / 25) * 25);
    listing.addFutures(segments.C_V_NSE_DERIVATIVES, 4, {
      symbol,
      name,
      kind: kinds.C_S_INSTRUMENT_FUTSTK_TEXT,
      previousClose,
      lot,
      underlying: share,
    });
  }
}

const usualStrikes = [-3, -2, -1, 0, 1, 2, 3];
const allStrikes = Array.from({ length: 81 }, (_, place) => place - 40);

/** Futures, and options on the first of them; on each, and with all strikes, where `isWide`. */
function addIndexContracts(
  listing: Listing,
  { symbol, level, step, lot }: { symbol: string; level: number; step: number; lot: number },
  isWide = false,
): void {
  const kind = kinds.C_S_INSTRUMENT_FUTIDX_TEXT;
  const terms = { symbol, kind, previousClose: level, lot };
  const futures = listing.addFutures(segments.C_V_NSE_DERIVATIVES, 4, terms);
  const middle = Math.round(level / step) * step;
  const contracts = futures
    .slice(0, isWide ? futures.length : 1)
    .flatMap((future) => (isWide ? allStrikes : usualStrikes).map((away) => ({ future, away })));
  for (const { future, away } of contracts) {
    for (const optionType of ['CE', 'PE'] as const) {
      const strike = middle + away * step;
      const worth = Math.max(0, (optionType === 'CE' ? 1 : -1) * (level - strike));
      listing.add(segments.C_V_NSE_DERIVATIVES, {
        symbol,
        kind: kinds.C_S_INSTRUMENT_OPTIDX_TEXT,
        previousClose: Math.round((worth + level * 0.008) / 5) * 5,
        lot,
        expiry: future.expiry,
        strike,
        optionType,
        underlying: future,
        isQuiet: future !== futures[0] || !usualStrikes.includes(away),
      });
    }
  }
}

function addCommodities(listing: Listing): void {
  const commodities = [
    { symbol: 'GOLDM', previousClose: 7790200, tick: 100, multiplier: 10 },
    { symbol: 'SILVERM', previousClose: 9214500, tick: 100, multiplier: 5 },
    { symbol: 'CRUDEOIL', previousClose: 612300, tick: 100, multiplier: 100 },
    { symbol: 'COPPER', previousClose: 86145, tick: 5, multiplier: 2500 },
  ];
  for (const commodity of commodities) {
    const details = { ...commodity, kind: kinds.C_S_INSTRUMENT_FUTCOM_TEXT };
    listing.addFutures(segments.C_V_MCX_DERIVATIVES, 5, details);
  }
}

function addCurrencies(listing: Listing, locator: number): void {
  for (const [symbol, rupees] of Object.entries({ USDINR: 86.425, EURINR: 90.1175, GBPINR: 108.34 })) {
    const previousClose = Math.round(rupees * locator);
    const kind = kinds.C_S_INSTRUMENT_FUTCUR_TEXT;
    const terms = { tick: locator / 400, locator, multiplier: 1000 };
    listing.addFutures(segments.C_V_NSX_DERIVATIVES, 3, { symbol, kind, previousClose, ...terms });
  }
}

/** An offer for sale: its price is a floor, and who bids waits for the allotment. */
function addOffer(listing: Listing): void {
  const [symbol, name, rupees] = shares[3]!;
  listing.add(segments.C_V_OFS_IPO_BONDS, {
    symbol,
    name,
    kind: equities,
    series: 'RS',
    isin: 'INE103A01013',
    previousClose: Math.round((rupees * 0.95) / 5) * 500,
  });
}
