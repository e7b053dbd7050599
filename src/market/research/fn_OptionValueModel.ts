import { logFailures } from '@/core/logFailures';
import { fixedDecimals } from '@/core/numbers';
import { ScreenModel } from '@/core/ScreenModel';
import { groupDigits } from '@/trading/methods/numbers';
import { errorsIn, normalise, numberIn, optionInputs } from './optionInputs';
import { fn_ActualBinomialCalculation, fn_ActualCalculation, type Valuation } from './optionPricing';

const greeks = { Delta: 'delta', Gamma: 'gamma', Theta: 'theta', Vega: 'vega', Rho: 'rho' } as const;
type Greek = keyof typeof greeks;

type Results = Record<`${'Call' | 'Put'}${Greek | 'Theo'}`, string>;

/** Four decimals at most. */
const shortest = (value: number): string => String(Number(fixedDecimals(value, 4)));

function textOfTree(value: number): string {
  const text = shortest(value);
  return text.includes('.') ? text : `${text}.0000`;
}

/** Works out what an option should cost, and how that follows what it depends on. */
export class fn_OptionValueModel extends ScreenModel {
  SpotPrice = '';
  StrikePrice = '';
  /** Percent a year, as the two after it. */
  Volatility = '';
  IntRate = '';
  Dividend = '';
  /** Days until it expires. */
  Expiry = '';
  /** Each calculation puts the value of the chosen side here. */
  MarketVal = '';
  /** "CRRBM" takes the values from a binomial tree, "BASPM" from the formula of Black and Scholes. */
  rdCalcMethod: 'CRRBM' | 'BASPM' = 'CRRBM';
  rdCallPut: 'Call' | 'Put' = 'Call';
  /** What is wrong with an input. */
  errors: ReturnType<typeof errorsIn> = {};
  /** The results are on show, not the inputs. */
  show = false;
  results: Results | undefined;
  /** What the results were made from: the option, and what was assumed. */
  basis = ['', ''];
  private lastMarketValue = '0';

  CalcOptionVal(): void {
    if (this.fn_ValidateOptionValue()) this.CalcOptionValues();
  }

  GoToCalcPanel(): void {
    this.show = false;
    this.MarketVal = this.lastMarketValue;
  }

  Reset(): void {
    for (const field of optionInputs) this[field] = '';
    this.errors = {};
    this.rdCalcMethod = 'CRRBM';
    this.rdCallPut = 'Call';
  }

  fn_ValidateOptionValue(): boolean {
    normalise(this);
    this.errors = errorsIn(this);
    return Object.keys(this.errors).length === 0;
  }

  private CalcOptionValues(): void {
    const terms = {
      spot: numberIn(this, 'SpotPrice'),
      strike: numberIn(this, 'StrikePrice'),
      volatility: numberIn(this, 'Volatility') / 100,
      rate: numberIn(this, 'IntRate') / 100,
      dividend: numberIn(this, 'Dividend') / 100,
      days: numberIn(this, 'Expiry'),
    };
    const sides = fn_ActualCalculation(terms);
    const usesTree = this.rdCalcMethod === 'CRRBM' && terms.days > 0;
    const tree = usesTree ? fn_ActualBinomialCalculation(terms) : undefined;
    const valueOf = (side: 'call' | 'put') => fixedDecimals(sides[side].value, 4);
    this.results = {
      CallTheo: tree ? textOfTree(tree.call) : valueOf('call'),
      PutTheo: tree ? textOfTree(tree.put) : valueOf('put'),
      ...greeksOf('Call', sides.call),
      ...greeksOf('Put', sides.put),
    } as Results;
    const [spot, strike] = [groupDigits(terms.spot), groupDigits(terms.strike)];
    const method = tree ? 'binomial tree' : terms.days > 0 ? 'Black-Scholes' : 'value on the last day';
    const [volatility, interest, dividend] = [this.Volatility, this.IntRate, this.Dividend].map(
      Number.parseFloat,
    );
    this.basis = [
      `${spot} spot, ${strike} strike, ${terms.days} ${terms.days === 1 ? 'day' : 'days'}`,
      `Volatility ${volatility}% · interest ${interest}% · dividend ${dividend}% · ${method}`,
    ];
    this.MarketVal = this.lastMarketValue = valueOf(this.rdCallPut === 'Call' ? 'call' : 'put');
    this.show = true;
  }
}

const greeksOf = (side: 'Call' | 'Put', valuation: Valuation) =>
  Object.fromEntries(
    Object.entries(greeks).map(([name, field]) => [`${side}${name}`, shortest(valuation[field])]),
  );

logFailures(fn_OptionValueModel, 'tr_OptionValueCal', {
  fn_ValidateOptionValue: { name: 'ValidateOptionValue', returns: false },
});
