import { LivePrices } from '@/channel/LivePrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { C_S_ORDER_BUY_TEXT, C_S_ORDER_SELL_TEXT } from '@/core/constants';
import * as segments from '@/core/constants/segments';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { expiryNotice, hasExpired } from '@/trading/hasExpired';
import type { Side } from '@/trading/openOrder';
import { exchangeManager } from '../orderEntry/form';
import type { Fault } from './checks';
import { isSpreadContract, legsOfSpread, pickedContract, secondLegOf } from './contracts';
import { Leg, type LegNumber } from './Leg';
import { newOrder } from './orderDetails';

export const fileTag = 'tr_MultiLegOE';
const refusedTitle = 'MultilegOE';

/** What an order consists of: a spread contract, or two or three contracts of the client's choice. */
export type Form = 0 | 1 | 2;

const opposite = (side: Side): Side =>
  side === C_S_ORDER_BUY_TEXT ? C_S_ORDER_SELL_TEXT : C_S_ORDER_BUY_TEXT;

/** The contracts of an order, as they are put together and with what they trade at. */
export class OrderContracts extends ScreenModel {
  CurrentIndex: Form = 1;
  /** The spread contract. Its legs stand in the places of the first two. */
  spread: Leg | undefined;
  /** Each place holds one contract, which is replaced whole. */
  legs: [Leg | undefined, Leg | undefined, Leg | undefined] = [undefined, undefined, undefined];
  /** The sides that the legs of a spread had when they last traded by themselves. */
  private sidesApart: (Side | undefined)[] | undefined;
  SelValidity = '';
  ModifyFlag = false;
  identity = newOrder;
  faults: Fault[] = [];
  private validities: string[] = [];
  readonly questions = new Questions();
  private readonly prices = new LivePrices((line, scrip) => this.HandleMultiTouchResp(line, scrip));

  get isSpread(): boolean {
    return this.CurrentIndex === 0;
  }

  /** The contracts that have terms of their own: a spread alone, or each leg. */
  get lines(): readonly (Leg | undefined)[] {
    return this.isSpread ? [this.spread] : this.legs.slice(0, this.CurrentIndex + 1);
  }

  get first(): Leg | undefined {
    return this.lines.find((leg) => leg);
  }

  get ArrValidity(): string[] {
    return this.validities;
  }

  GetValidity(): void {
    const mapped = this.first?.mappedSegment ?? '';
    this.validities = exchangeManager().PopulateValidityForSpread(mapped, this.isSpread);
    this.SelValidity = this.validities[0] ?? '';
  }

  /** Another form of order. False when the contract allows none. */
  onSlideMove(index: Form): boolean {
    if (index === this.CurrentIndex) return true;
    if (this.ModifyFlag) return false;
    if (index > 0 && this.spread?.segment === segments.C_V_NCDEX_DERIVATIVES) return refuseNCDEX();
    const comesFromSpread = this.isSpread;
    this.CurrentIndex = index;
    if (index < 2) this.legs[2] = undefined;
    // A look at another form changes nothing of what the client has chosen on this one.
    if (this.spread && this.isSpread) this.joinSpread(this.spread);
    else if (this.spread && comesFromSpread) this.partSpread();
    this.contractsHaveChanged();
    return true;
  }

  /** Takes a contract from the look-up. False when it is refused: nothing has changed then. */
  onScripSelectLeg(found: fn_Scrip, number: LegNumber): boolean {
    const scrip = pickedContract(found);
    if (isSpreadContract(scrip)) {
      this.takeSpread(scrip, this.spread?.side ?? 'BUY');
      return true;
    }
    if (Number(scrip.ScripDet.MktSegId) === segments.C_V_NCDEX_DERIVATIVES) return refuseNCDEX();
    if (this.legs.some((leg) => leg && isSameScrip(leg.key, scrip.ScripDet))) {
      const text = 'Scrip already selected, Kindly select another Scrip';
      Global.Popup.showAlert('MultiLeg Order Entry', text);
      return false;
    }
    this.questions.drop('legs');
    this.spread = undefined;
    const leg = new Leg(scrip, this.legs[number - 1]?.side);
    leg.quantity = leg.step;
    this.legs[number - 1] = leg;
    this.contractsHaveChanged();
    return true;
  }

  protected takeSpread(scrip: fn_Scrip, side: Side): void {
    this.spread = new Leg(scrip, side);
    this.legs = [undefined, undefined, undefined];
    this.contractsHaveChanged();
    void this.GetScripFromSpreadSymbol();
  }

  /** What follows from the contracts: prices and validities. Errors of the former ones are gone. */
  protected contractsHaveChanged(): void {
    this.ResetErrorFields();
    this.GetValidity();
    this.CreateAndSendMultiTouchLineRequest();
  }

  async GetScripFromSpreadSymbol(): Promise<void> {
    const { spread } = this;
    if (!spread) return;
    const answer = await legsOfSpread(spread.scrip, this.questions.newest('legs'));
    if (!answer) return;
    const { near, far } = answer.reply ?? {};
    if (!near || !far) {
      return this.blame({ field: 'contract', text: 'The contracts of this spread could not be loaded.' });
    }
    this.legs = [new Leg(near), new Leg(far), undefined];
    this.sidesApart = undefined;
    const { MarketLot, PriceTick, DecimalLocator } = near;
    Object.assign(spread.scrip, { MarketLot, PriceTick, DecimalLocator });
    if (fillsQuantities() && !spread.quantity) spread.quantity = spread.step;
    if (this.isSpread) return this.turnSpread(spread.side);
    // The client has gone on to a form on which they trade by themselves.
    this.partSpread();
    this.contractsHaveChanged();
  }

  private joinSpread(spread: Leg): void {
    this.sidesApart = this.legs.map((leg) => leg?.side);
    this.turnSpread(spread.side);
  }

  /**
   * Its legs trade by themselves from now on: as the client left them, or bought, in its quantity, at the price that
   * comes next.
   */
  private partSpread(): void {
    const quantity = this.spread?.quantity;
    this.legs.forEach((leg, index) => {
      if (!leg) return;
      const side = this.sidesApart?.[index];
      if (side) leg.side = side;
      else
        Object.assign(leg, { side: 'BUY', quantity: quantity || leg.quantity, price: '', takesPrice: true });
    });
  }

  /** Proposes the contract that pairs with the first leg. */
  async GetScripForSecondLeg(): Promise<void> {
    const { scrip } = this.legs[0]!;
    const answer = await secondLegOf(scrip, this.questions.newest('legs'));
    const second = answer?.reply?.second;
    if (!second || this.legs[1]) return;
    const leg = new Leg(second);
    if (fillsQuantities()) leg.quantity = leg.step;
    this.legs[1] = leg;
    this.CreateAndSendMultiTouchLineRequest();
  }

  /** The side of a spread is that of its far leg. */
  protected turnSpread(side: Side): void {
    if (this.spread) this.spread.side = side;
    if (this.legs[0]) this.legs[0].side = opposite(side);
    if (this.legs[1]) this.legs[1].side = side;
  }

  /** What has expired overnight leaves its place: another contract may have its token. True where anything has. */
  dropExpired(): boolean {
    const isOver = (leg?: Leg) => leg !== undefined && hasExpired(leg.scrip);
    const expired = [...this.legs, this.spread].find(isOver);
    if (!expired) return false;
    this.questions.drop();
    // A spread ends with its first contract.
    this.legs = this.legs.map((leg) => (this.spread || isOver(leg) ? undefined : leg)) as typeof this.legs;
    this.spread = undefined;
    this.contractsHaveChanged();
    this.blame({ field: 'contract', text: expiryNotice(expired.scrip) });
    return true;
  }

  /** The former contracts are released before the new ones are asked for. */
  CreateAndSendMultiTouchLineRequest(): void {
    this.prices.release();
    this.prices.follow(this.lines.flatMap((leg) => (leg ? [leg.key] : [])));
  }

  HandleMultiTouchResp(line: fn_MultiTouchLineResponse, scrip: ScripId): void {
    this.lines.find((leg) => leg && isSameScrip(leg.key, scrip))?.takePrices(line);
  }

  ResetErrorFields(): void {
    this.faults = [];
  }

  protected blame(fault: Fault): void {
    this.faults = [...this.faults, fault];
  }

  DestroyView(): void {
    this.questions.drop();
    this.prices.release();
  }
}

export const fillsQuantities = (): boolean => Global.dConfigMaster.EMBR_QTY_AUTOFILL === 'true';

function refuseNCDEX(): false {
  Global.Popup.showAlert(refusedTitle, 'MultiLeg Orders are not allowed for NCDEX');
  return false;
}

logFailures(OrderContracts, fileTag);
