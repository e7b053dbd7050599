/*
 * Takes an order for several contracts from its opening to the channel. It opens empty, with a
 * contract handed over, or with a spread order that stands. SubmitOrder checks the form and fixes
 * the result twice, as details to send and as a text to read; ConfirmOrder then sends those
 * details and doesn't look at the form again. The flag canConfirm links the two: it is set as the
 * confirmation opens and used up by the first tap that goes through.
 */
import { C_S_ORDER_BUY_TEXT, C_S_VALUE_DAY, C_S_VALUE_IOC } from '@/core/constants';
import { SPREAD_BIT } from '@/core/constants/facilities';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { IsAllowedClientFacility } from '@/core/permissions';
import { refuseOffline } from '@/core/refuseOffline';
import type { OrderDetails, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { tellFailedTap } from '../failedTap';
import { agrees, exchangeManager, review } from '../orderEntry/form';
import { HandedOrder } from '../orderEntry/HandedOrder';
import { PopulateSelectedOE } from '../orderEntry/PopulateSelectedOE';
import { noteDay, reasonToReadAgain, sendConfirmed, wasNotSent } from '../sendConfirmed';
import { faultsOf } from './checks';
import { describe, type MultiLegConfirmation } from './confirmation';
import { handedContract } from './contracts';
import { Leg } from './Leg';
import { readModification } from './modification';
import { MultiLegForm } from './MultiLegForm';
import { fileTag, fillsQuantities } from './OrderContracts';
import { type ConfirmedOrder, multiLegDetails, singleSpreadDetails } from './orderDetails';

const alertTitle = 'MultiLeg Order Entry';
const resultScreen = 'Main.MultiLegOrderResult';

/** What the form asks of its screen. */
export interface MultiLegScreen {
  OpenOrdConfirmModal(): void;
  closeOrdConfirmModal(): void;
}

/** The form of an order for several contracts, from its opening to the channel. */
export class fn_MultiLegOEModel extends MultiLegForm {
  /** The order as it was checked last: what the client confirms, and what is sent. */
  dcOrderDetails: OrderDetails = new fn_HashTable<OrderValue>();
  confirmation: MultiLegConfirmation | undefined;
  /** Each opening of the confirmation allows one order. */
  canConfirm = false;
  /** Its exchange trades the spread as one contract. */
  private isSingle = false;
  /**
   * Quantity and price as they stood when a modification was opened, for the "before → after"
   * lines. A new order has none.
   */
  private booked: ConfirmedOrder['booked'];

  constructor(private screen: MultiLegScreen) {
    super();
  }

  /** Opens with a contract that another screen handed over, or empty. Throws when the client can't trade it. */
  PopulateOE(handOver: string): void {
    if (!handOver) return this.GetValidity();
    const order = new HandedOrder(PopulateSelectedOE.FormOERequestJSON(handOver));
    // The mark of a spread may come as a word or as a digit.
    const isSpread = ['true', '1'].includes(order.text('OESPREAD'));
    const contract = handedContract(order, isSpread);
    // Checked before the form is touched, so a refused hand-over leaves no half-filled order.
    if (!contract.ScripDet.MktSegId) throw new Error('The exchange has no such instrument');
    if (isSpread) {
      // Index 0 is the spread, 1 an order of two legs and 2 one of three.
      this.CurrentIndex = 0;
      return this.takeSpread(contract, order.text('OEBUYSELL') === C_S_ORDER_BUY_TEXT ? 'BUY' : 'SELL');
    }
    const first = new Leg(contract);
    // Without a usable quantity in the hand-over, the leg starts at one step, the smallest amount
    // that quantityFault accepts.
    if (fillsQuantities()) first.quantity = order.quantity('OEQTY') || first.step;
    this.SelCOL = order.text('OECOL') === 'ON';
    this.legs[0] = first;
    this.contractsHaveChanged();
    // Not awaited: the form is usable at once, and the client may have picked a second leg before
    // the answer comes.
    void this.GetScripForSecondLeg();
  }

  /** Opens with a spread order that stands. Live prices leave its own alone. */
  OrderModification(request: fn_MultiLegOrderRequest): void {
    // The validity is held back and set last, so that the order's own one stands after
    // contractsHaveChanged has run.
    const { SelValidity, ...order } = readModification(request);
    Object.assign(this, order, { CurrentIndex: 0, ModifyFlag: true });
    // Copies the two values instead of keeping the leg, because the client edits that same leg
    // afterwards.
    this.booked = { quantity: order.spread.quantity, price: order.spread.price };
    this.contractsHaveChanged();
    this.SelValidity = SelValidity;
  }

  /** On to the confirmation, unless something is wrong: then it stands at its place. */
  async SubmitOrder(): Promise<void> {
    this.questions.drop(review);
    if (!IsAllowedClientFacility(String(SPREAD_BIT))) {
      const text = 'This facility is denied to you.Please contact Administrator.';
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    }
    // When a leg has expired its place is now empty, so the submit ends here and the client sees
    // why.
    if (this.dropExpired()) return;
    // A spread order names its two contracts when it is sent. While they are missing they are
    // asked for again, and the client has to submit once more.
    if (this.isSpread && this.spread && !this.legs[1]) {
      this.faults = [{ field: 'contract', text: 'The contracts of this spread are not known yet.' }];
      return this.GetScripFromSpreadSymbol();
    }
    this.faults = faultsOf(this.checked);
    if (this.faults.length > 0) return;
    // Taken only after the checks have passed: it relies on the legs being there, which faultsOf
    // has just established.
    const order = this.confirmed();
    this.isSingle = this.isSingleOrder();
    this.dcOrderDetails = this.isSingle ? singleSpreadDetails(order) : multiLegDetails(order);
    // Marks the details with the day on which they are read; reasonToReadAgain looks at them again
    // before sending.
    noteDay(this.dcOrderDetails);
    this.confirmation = describe(order);
    if (order.marketStatus.toUpperCase() === 'CLOSE') {
      const text = Global.dMsgMaster.ZQML247 ?? 'The market is closed. Do you want to place the order?';
      if (!(await agrees(this, text, this.isSingle ? undefined : alertTitle))) return;
    }
    // Comes after the last question, so a refusal in a closed market opens nothing.
    this.canConfirm = true;
    this.screen.OpenOrdConfirmModal();
  }

  /**
   * Decides the kind of request: a single one needs both the exchange's permission and a validity
   * of day or IOC. Anything else goes out as a multi-leg order.
   */
  private isSingleOrder(): boolean {
    const validities: string[] = [C_S_VALUE_DAY, C_S_VALUE_IOC];
    return this.IsMarketOrderAllow && validities.includes(this.SelValidity);
  }

  private confirmed(): ConfirmedOrder {
    // A spread has its two legs whatever the index; otherwise index 1 means two legs and 2 means
    // three.
    const count = this.isSpread ? 2 : this.CurrentIndex + 1;
    return {
      isSpread: this.isSpread,
      isAtMarket: this.marketOrder,
      legs: this.legs.slice(0, count) as Leg[],
      spread: this.spread,
      validity: this.SelValidity,
      protection: this.hasProdPer ? this.SelProdPer : '',
      cancelsOnLogout: this.hasCOLEnabled && this.SelCOL,
      isModification: this.ModifyFlag,
      booked: this.booked,
      identity: this.identity,
      marketStatus: exchangeManager().GetMktStatus(this.first!.segment),
    };
  }

  /** Sends the order that the client has read. One opening of the confirmation sends one order at most. */
  ConfirmOrder(): void {
    // The flag is cleared before anything is sent, so a quick second tap ends here. Being offline
    // leaves it set, and the client can tap again later.
    if (!this.canConfirm || refuseOffline(alertTitle)) return;
    this.canConfirm = false;
    const { dcOrderDetails: details, isSingle } = this;
    // The two kinds of details keep their segment under different names.
    const reason = reasonToReadAgain(details, details.getItem(isSingle ? 'MarketSegmentId' : 'MarketSegID'));
    if (reason) {
      this.screen.closeOrdConfirmModal();
      // Closing the alert submits anew, which makes fresh details and a fresh confirmation; the
      // old ones are not sent.
      return Global.Popup.showAlert(alertTitle, reason, () => void this.SubmitOrder());
    }
    const manager = exchangeManager();
    const request = isSingle ? manager.FillOrderRequest(details) : manager.FillMultiLegOrderRequest(details);
    if (sendConfirmed(request, this.confirmation?.lines, resultScreen)) return;
    // Reached only when nothing was sent. The flag is already used up, so another try has to start
    // with SubmitOrder.
    this.screen.closeOrdConfirmModal();
    Global.Popup.showAlert(alertTitle, wasNotSent);
  }
}

const opening = { PopulateOE: { throws: true }, OrderModification: { throws: true } };
logFailures(fn_MultiLegOEModel, fileTag, opening, tellFailedTap);
