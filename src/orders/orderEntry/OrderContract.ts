import { fn_Scrip } from '@/core/fn_Scrip';
import { ScreenModel } from '@/core/ScreenModel';
import type { OrderValue } from '@/trading/exchanges/ExchangeRules';
import type { Entry } from './entries';

/** What the value of an order in lots follows from. */
export interface Multipliers {
  PriceNumerator: Entry;
  PriceDenominator: Entry;
  GenNumerator: Entry;
  GenDenominator: Entry;
  IntrinsicValue: Entry;
}

/** What an order is for. */
export interface OrderContract {
  SelSymbol: string;
  SelSeries: string;
  SelExpire: string;
  SelStrikePrice: string;
  SelOptionType: string;
  SelToken: string;
  SelMarketLot: Entry;
  /** How many price units make a rupee. */
  SelDecimalloc: string | number;
  /** In price units. */
  SelPriceTick: Entry;
  IsSpread: OrderValue;
  FIILimit: Entry;
  NRILimit: Entry;
  /** What the header shows and the depository is asked about. */
  Scrip: fn_Scrip;
  /** Missing until the broker has said them. */
  multipliers?: Partial<Multipliers>;
}

export const noContract = (decimalLocator: string | number = 100): OrderContract => ({
  SelSymbol: '',
  SelSeries: '',
  SelExpire: '',
  SelStrikePrice: '',
  SelOptionType: '',
  SelToken: '',
  SelMarketLot: '',
  SelDecimalloc: decimalLocator,
  SelPriceTick: '',
  IsSpread: false,
  FIILimit: '',
  NRILimit: '',
  Scrip: new fn_Scrip(),
});

/**
 * The contract of an order is one value. It is replaced whole and holds nothing until all of it is known, so that no
 * order carries the token of one contract and the name of another.
 */
export class ContractOnForm extends ScreenModel {
  contract: Readonly<OrderContract> = noContract();

  get SelSymbol(): string {
    return this.contract.SelSymbol;
  }

  get SelSeries(): string {
    return this.contract.SelSeries;
  }

  get SelExpire(): string {
    return this.contract.SelExpire;
  }

  get SelStrikePrice(): string {
    return this.contract.SelStrikePrice;
  }

  get SelOptionType(): string {
    return this.contract.SelOptionType;
  }

  get SelToken(): string {
    return this.contract.SelToken;
  }

  get SelMarketLot(): Entry {
    return this.contract.SelMarketLot;
  }

  get SelDecimalloc(): string | number {
    return this.contract.SelDecimalloc;
  }

  get SelPriceTick(): Entry {
    return this.contract.SelPriceTick;
  }

  get IsSpread(): OrderValue {
    return this.contract.IsSpread;
  }

  get FIILimit(): Entry {
    return this.contract.FIILimit;
  }

  get NRILimit(): Entry {
    return this.contract.NRILimit;
  }

  get Scrip(): fn_Scrip {
    return this.contract.Scrip;
  }
}
