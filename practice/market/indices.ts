/*
 * Lists the indices that a practice market quotes. Market copies each entry and begins its day at
 * the previous close, so moving prices leave this list as it is. Segment and symbols then decide
 * which instruments constituentsOf finds for an index.
 */
import * as segments from '@/core/constants/segments';

/** An index of the practice exchanges; values are whole numbers of `1 / locator` points. */
export interface Index {
  segment: number;
  /**
   * Has to be digits: the chart history turns it into a number to seed the made-up bars.
   */
  token: string;
  name: string;
  previousClose: number;
  /**
   * With 100, 2470900 stands for 24709 points; with 10,000, 135000 stands for 13.5.
   */
  locator: number;
  /** Those who have chosen none see these indices. */
  byDefault: boolean;
  /** Symbols of what it is made of: all shares of the exchange without them. */
  symbols?: string[];
}

type Given = Pick<Index, 'segment' | 'token' | 'name' | 'previousClose'> & Partial<Index>;

/**
 * What is given comes last and so wins over the defaults, as the locator of India VIX does.
 */
const index = (given: Given): Index => ({
  locator: 100,
  byDefault: false,
  ...given,
});

const nse = segments.C_V_NSE_CASH;

/**
 * An empty list of symbols, as India VIX has, matches no instrument, whereas an index without the
 * list takes in every symbol of its segment. Names must differ, since constituentsOf takes the
 * first match.
 */
export const indices: Index[] = [
  index({ segment: nse, token: '26000', name: 'Nifty 50', previousClose: 2470900, byDefault: true }),
  index({
    segment: segments.C_V_BSE_CASH,
    token: '1',
    name: 'SENSEX',
    previousClose: 8114700,
    byDefault: true,
  }),
  index({
    segment: nse,
    token: '26009',
    name: 'Nifty Bank',
    previousClose: 5126050,
    byDefault: true,
    symbols: ['HARBOURBNK', 'MERUFIN'],
  }),
  index({
    segment: nse,
    token: '26008',
    name: 'Nifty IT',
    previousClose: 4312075,
    byDefault: true,
    symbols: ['JALTECH', 'PRAGATITEL'],
  }),
  index({
    segment: nse,
    token: '26017',
    name: 'India VIX',
    previousClose: 135000,
    locator: 10_000,
    symbols: [],
  }),
  index({
    segment: nse,
    token: '26011',
    name: 'Nifty Midcap 100',
    previousClose: 5624030,
    symbols: ['BRIGHTWAY', 'ELMWOOD', 'FERNHILL', 'QUARTZGLS', 'RIVERIAHTL', 'SAGARSHIP'],
  }),
  index({
    segment: nse,
    token: '26021',
    name: 'Nifty Pharma',
    previousClose: 2211840,
    symbols: ['ASTERA', 'LOTUSPHARM'],
  }),
  index({
    segment: nse,
    token: '26029',
    name: 'Nifty Auto',
    previousClose: 2396015,
    symbols: ['ORCHIDAUTO'],
  }),
  index({ segment: nse, token: '26030', name: 'Nifty Metal', previousClose: 912060, symbols: ['CALDERA'] }),
  index({
    segment: nse,
    token: '26020',
    name: 'Nifty Energy',
    previousClose: 3521040,
    symbols: ['GANGOTRI'],
  }),
  index({
    segment: segments.C_V_MCX_SPOT,
    token: '401',
    name: 'MCX Metals',
    previousClose: 1584000,
    symbols: ['GOLDM', 'SILVERM', 'COPPER'],
  }),
];
