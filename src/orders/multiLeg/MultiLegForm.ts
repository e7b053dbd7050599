import * as segments from '@/core/constants/segments';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { fixedDecimals, numberOf } from '@/core/numbers';
import type { Side } from '@/trading/openOrder';
import type { Entry } from '../orderEntry/entries';
import { exchangeManager } from '../orderEntry/form';
import { protectionDisclaimer } from '../orderEntry/protection';
import { type CheckedOrder, type FaultyField, quantityFault } from './checks';
import type { Leg, LegNumber } from './Leg';
import { fileTag, OrderContracts } from './OrderContracts';

/** Spreads that can trade at market. */
const marketSegments: number[] = [
  segments.C_V_MAPPED_MCX_DERIVATIVES,
  segments.C_V_MAPPED_ICEX_DERIVATIVES,
  segments.C_V_MAPPED_MSX_DERIVATIVES,
  segments.C_V_MAPPED_MSX_FAO,
];
/** Legs at market are protected from a price too far from the last one. */
const protectedSegments: number[] = [segments.C_V_BSE_DERIVATIVES, segments.C_V_BSECDX_DERIVATIVES];

/** The client's terms for each contract of an order, and for all of it. */
export class MultiLegForm extends OrderContracts {
  /** A spread at the market's price. */
  marketOrder = false;
  SelProdPer = '';
  SelCOL = false;

  protected override contractsHaveChanged(): void {
    super.contractsHaveChanged();
    this.marketOrder = false;
    this.SelProdPer = '';
    this.offerProtection();
  }

  /** An order that stands keeps its price. */
  OnOperationChange(leg: Leg, side: Side): void {
    if (side === leg.side) return;
    if (this.ModifyFlag) leg.side = side;
    else leg.turn(side);
    if (this.isSpread) this.turnSpread(side);
  }

  AddQuantityOnClick(leg: Leg, direction: 1 | -1): void {
    const quantity = (Math.trunc(numberOf(leg.quantity)) || 0) + direction * leg.step;
    if (quantity < 1 && direction < 0) {
      const least = leg.caption === 'Lot' ? 1 : leg.scrip.MarketLot;
      return Global.Popup.showAlert('Multileg Order Entry', `Minimum Lot/Qty Should Be ${least}`);
    }
    leg.quantity = quantity;
    this.forgive('quantity', leg);
  }

  /** A quantity that is no multiple of the lot is put back to one lot, and the client reads why. */
  validateQty(leg: Leg): void {
    this.forgive('quantity', leg);
    const number = this.numberOf(leg);
    const text = quantityFault(leg, number);
    if (text === undefined) return;
    const quantity = Number(leg.quantity);
    if (Number.isInteger(quantity) && quantity > 0) leg.quantity = leg.step;
    this.blame({ field: 'quantity', leg: number, text });
  }

  /** Live prices leave the client's own price alone. */
  typePrice(leg: Leg, price: Entry): void {
    leg.price = price;
    leg.takesPrice = false;
    this.forgive('price', leg);
  }

  ValidatePrice(leg: Leg): void {
    this.forgive('price', leg);
    leg.formatPrice();
    this.offerProtection();
  }

  chooseMarket(atMarket: boolean): void {
    this.marketOrder = atMarket;
    this.forgive('price', this.spread);
    this.offerProtection();
  }

  get IsMarketOrderAllow(): boolean {
    return this.isSpread && !!this.spread && marketSegments.includes(this.spread.mappedSegment);
  }

  /** The client says how far from the last price an order at market may trade. */
  get hasProdPer(): boolean {
    if (this.isSpread) return this.marketOrder && this.protection !== undefined;
    const legs = this.lines.filter((leg) => leg !== undefined);
    return (
      legs.length > 0 &&
      legs.every((leg) => protectedSegments.includes(leg.segment)) &&
      legs.some((leg) => leg.isAtMarket)
    );
  }

  /** What the exchange asks of an order at market, if it asks for protection at all. */
  private get protection(): { highest: number | ''; offered: Entry | null } | undefined {
    const leg = this.first;
    if (!leg || !(this.isSpread ? this.IsMarketOrderAllow : protectedSegments.includes(leg.segment))) {
      return undefined;
    }
    const { ExchangeName } = leg.scrip;
    const answer = exchangeManager().GetDetailsForMktProtPerc(
      ExchangeName,
      leg.mappedSegment,
      '0',
      leg.segment,
      '',
      '',
    );
    if (answer?.[0].getItem('hasProdPer') !== true) return undefined;
    return { highest: answer[1], offered: answer[2] };
  }

  get ProtPercDisclaimer(): string {
    const highest = this.protection?.highest;
    return highest ? protectionDisclaimer(highest) : '';
  }

  private offerProtection(): void {
    if (!this.hasProdPer) this.SelProdPer = '';
    else if (!this.SelProdPer && this.protection?.offered) {
      this.SelProdPer = fixedDecimals(Number(this.protection.offered), 2);
    }
  }

  valProtPer(): void {
    this.forgive('protection');
    if (this.SelProdPer !== '' && !Number.isNaN(Number(this.SelProdPer))) {
      this.SelProdPer = fixedDecimals(Number(this.SelProdPer), 2);
    }
  }

  get hasCOLEnabled(): boolean {
    const [one, other] = this.legs;
    const isOffered = (leg?: Leg) => leg?.segment === segments.C_V_BSECDX_DERIVATIVES;
    return !this.isSpread && isOffered(one) && isOffered(other);
  }

  ShowCOLDisclaimer(): void {
    Global.Popup.showAlert('Cancel On Logout', Global.dMsgMaster.OE106 ?? '');
  }

  ShowProtPercDisclaimerMsg(): void {
    Global.Popup.showAlert('Prot %', this.ProtPercDisclaimer);
  }

  /** The order as it stands on the form. */
  get checked(): CheckedOrder {
    return {
      isSpread: this.isSpread,
      lines: this.lines,
      isAtMarket: this.isSpread && this.marketOrder,
      protection: this.hasProdPer ? this.SelProdPer : undefined,
    };
  }

  numberOf(leg: Leg): LegNumber {
    return (this.lines.indexOf(leg) + 1) as LegNumber;
  }

  errorOf(field: FaultyField, leg?: LegNumber): string | undefined {
    return this.faults.find((fault) => fault.field === field && fault.leg === leg)?.text;
  }

  private forgive(field: FaultyField, leg?: Leg): void {
    const number = leg && this.numberOf(leg);
    this.faults = this.faults.filter((fault) => fault.field !== field || fault.leg !== number);
  }
}

logFailures(MultiLegForm, fileTag);
