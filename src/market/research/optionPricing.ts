/** An option in the terms of the formulas: shares in place of percent, and years. */
interface OptionTerms {
  spot: number;
  strike: number;
  volatility: number;
  rate: number;
  dividend: number;
  days: number;
}

/** Of one side, call or put. */
export interface Valuation {
  value: number;
  delta: number;
  gamma: number;
  /** A day. */
  theta: number;
  /** For one percent of volatility. */
  vega: number;
  /** For one percent of interest. */
  rho: number;
}

interface BothSides<Figure> {
  call: Figure;
  put: Figure;
}

const daysOfYear = 365;
/** The Greeks' density is divided by this root of 44/7, the distribution's own by the root of two pi. */
const rootForGreeks = 2.507132680972429;
const farOut = 7;

export const fn_NormalDensityFunction = (x: number): number =>
  Math.exp((-x * x) / 2) / Math.sqrt(2 * Math.PI);

/** The normal distribution, by formula 26.2.17 of Abramowitz and Stegun's handbook. */
export function fn_StdNormal(x: number): number {
  if (x < -farOut) return fn_NormalDensityFunction(x) / Math.sqrt(1 + x * x);
  if (x > farOut) return 1 - fn_StdNormal(-x);
  const k = 1 / (1 + 0.2316419 * Math.abs(x));
  const factors = [1.330274429, -1.821255978, 1.781477937, -0.356563782, 0.31938153];
  const tail = fn_NormalDensityFunction(x) * factors.reduce((sum, factor) => (sum + factor) * k, 0);
  return x > 0 ? 1 - tail : tail;
}

/** What an option is worth on its last day: what exercising it brings. */
function onLastDay({ spot, strike }: OptionTerms): BothSides<Valuation> {
  const still = { gamma: 0, theta: 0, vega: 0, rho: 0 };
  const isCall = spot >= strike;
  return {
    call: { ...still, value: Math.max(0, spot - strike), delta: isCall ? 1 : 0 },
    put: { ...still, value: Math.max(0, strike - spot), delta: isCall ? 0 : -1 },
  };
}

/** The closed formula of Black, Scholes and Merton, for options that are exercised on their last day only. */
export function fn_ActualCalculation(terms: OptionTerms): BothSides<Valuation> {
  const { spot, strike, volatility, rate, dividend, days } = terms;
  if (days === 0) return onLastDay(terms);
  const years = days / daysOfYear;
  const spread = volatility * Math.sqrt(years);
  const d1 = (Math.log(spot / strike) + (rate - dividend + volatility ** 2 / 2) * years) / spread;
  const d2 = d1 - spread;
  const held = Math.exp(-dividend * years);
  const [spotNow, strikeNow] = [spot * held, strike * Math.exp(-rate * years)];
  const density = Math.exp((-d1 * d1) / 2) / rootForGreeks;
  const decay = (-spotNow * density * volatility) / (2 * Math.sqrt(years));

  const side = (sign: 1 | -1): Valuation => {
    const [share, debt] = [spotNow * fn_StdNormal(sign * d1), strikeNow * fn_StdNormal(sign * d2)];
    return {
      // The distribution is an approximation, by which a worthless option would cost less than nothing.
      value: Math.max(0, sign * (share - debt)),
      delta: held * (fn_StdNormal(d1) - (sign > 0 ? 0 : 1)),
      gamma: (held * density) / (spot * spread),
      theta: (decay + sign * (dividend * share - rate * debt)) / daysOfYear,
      vega: (spotNow * density * Math.sqrt(years)) / 100,
      rho: (sign * years * debt) / 100,
    };
  };
  return { call: side(1), put: side(-1) };
}

/**
 * The values by a binomial tree of Cox, Ross and Rubinstein. Nothing is exercised on the way, so that only its last
 * nodes count, each by the number of ways that lead there: thousands of steps take no time. Nothing comes of terms
 * for which there is no tree: a drift beyond the steps, or prices beyond all numbers.
 */
export function fn_ActualBinomialCalculation(
  { spot, strike, volatility, rate, dividend, days }: OptionTerms,
  steps = 2 * days,
): BothSides<number> | undefined {
  const years = days / daysOfYear;
  const step = years / steps;
  const stride = volatility * Math.sqrt(step);
  const [up, down] = [Math.exp(stride), Math.exp(-stride)];
  const rise = (Math.exp((rate - dividend) * step) - down) / (up - down);
  if (!(rise > 0 && rise < 1)) return undefined;

  const sums = { weight: 0, call: 0, put: 0 };
  const add = (rises: number, weight: number) => {
    const price = spot * Math.exp(stride * (2 * rises - steps));
    sums.weight += weight;
    sums.call += weight * Math.max(0, price - strike);
    sums.put += weight * Math.max(0, strike - price);
  };
  // From the likeliest node outwards, so that no weight is lost to rounding.
  const odds = rise / (1 - rise);
  const likeliest = Math.min(steps, Math.floor((steps + 1) * rise));
  add(likeliest, 1);
  for (let rises = likeliest, weight = 1; rises < steps; rises++) {
    weight *= ((steps - rises) / (rises + 1)) * odds;
    add(rises + 1, weight);
  }
  for (let rises = likeliest, weight = 1; rises > 0; rises--) {
    weight *= rises / (steps - rises + 1) / odds;
    add(rises - 1, weight);
  }
  const discount = Math.exp(-rate * years) / sums.weight;
  const values = { call: sums.call * discount, put: sums.put * discount };
  return Number.isFinite(values.call) && Number.isFinite(values.put) ? values : undefined;
}
