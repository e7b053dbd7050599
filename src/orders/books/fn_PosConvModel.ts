import * as products from '@/core/constants/products';
import {
  C_V_ORDER_BUY,
  C_V_ORDER_SELL,
  C_V_TAG_BUYQTY,
  C_V_TAG_NETQTY,
  C_V_TAG_SELLQTY,
} from '@/core/constants';
import { PosConvRequest } from '@/channel/records/PosConvRequest';
import { brokerNow } from '@/core/brokerClock';
import { daysUntilExpiry } from '@/core/dates';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logChannelFailure, logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { refuseOffline } from '@/core/refuseOffline';
import { ScreenModel } from '@/core/ScreenModel';
import { GetProductType, GetProductTypeValue } from '@/trading/methods/productCaptions';
import { fn_GetProductType } from './fn_GetProductType';
import {
  conversionError,
  type ConversionError,
  isDeliverable,
  positionOf,
  type PositionToConvert,
} from './positions/conversionRules';
import { changeOf, doubtAbout, goOn, inTime, notKnown, quantityLeft } from './positions/positionInUse';
import { sendRequest } from './common/sendRequest';

/** A position as the screen hands it over for conversion. */
export interface PosConvObj {
  /** What the client reads: one symbol may stand for many contracts. */
  scrip: fn_Scrip;
  MktSegId: number;
  Token: string;
  Symbol: string;
  Series: string;
  ExchName: string;
  /** The product's caption; its code once the conversion is open. */
  Value: string;
  NetQuantity: number;
  BuyQuantity: number | string;
  SellQuantity: number | string;
  SelectedQty: string;
  MktLot: number;
  ExpiryDate: string;
  OrderSide: string;
  LegIndicator?: string;
  BOGatewayOrderNo?: string;
}

const quantityLabels = ['Net Quantity', 'Buy Quantity', 'Sell Quantity'] as const;
export type QuantityLabel = (typeof quantityLabels)[number];

const quantityFields = {
  'Net Quantity': 'NetQuantity',
  'Buy Quantity': 'BuyQuantity',
  'Sell Quantity': 'SellQuantity',
} as const;

const preselected: Record<string, QuantityLabel | undefined> = {
  [C_V_TAG_NETQTY]: 'Net Quantity',
  [C_V_TAG_BUYQTY]: 'Buy Quantity',
  [C_V_TAG_SELLQTY]: 'Sell Quantity',
};

/** These products are never converted to. */
const notOffered: string[] = [products.C_S_PRODUCTTYPE_MP_VALUE, products.C_S_PRODUCTTYPE_BRACKET_VALUE];

const alwaysAsk = '-1';

/** Moves an open position, or a part of it, from one product to another. */
export class fn_PosConvModel extends ScreenModel {
  readonly MsgBoxTitle = 'Position Conversion';
  readonly PositionSelQty = quantityLabels;
  NetPosSelQty: QuantityLabel = 'Net Quantity';
  NetQuantity = 0;
  BuyQuantity = 0;
  SellQuantity = 0;
  /** What the client wants to convert, as typed. */
  ModifiedQuantity: number | string = 0;
  PosDetails: Partial<PosConvObj> = {};
  MktSegId: number | string = '';
  Token = '';
  Symbol = '';
  Series = '';
  ExchName = '';
  Lot = 0;
  ExpiryDate = '';
  ProductTypeVal = '';
  /** As the broker calls the position's product. */
  productHeld = '';
  FromProductType = '';
  ArrProductType: string[] = [];
  ToProduct: fn_GetProductType[] = [];
  SelToProd: fn_GetProductType | undefined;
  /** "D" physical delivery, "C" cash; the days before expiry from which a client is asked about delivery. */
  SettlementType: string | undefined;
  NoofdaysCarryFwd: string | undefined;
  NoofdaysIntraday: string | undefined;
  showSettlementPopup = false;
  /** Waits for what the broker says of the scrip's settlement; false when it could not be learnt. */
  settlementKnown: Promise<boolean> = Promise.resolve(true);
  /** What was wrong with it when it was submitted. */
  error: ConversionError | undefined;
  /** Submitted, and not yet sent or given up. */
  isBusy = false;
  /** What it has asked and still waits for. */
  private readonly questions = new Questions();

  constructor(private owner: { NetPositionWindowFlag: boolean }) {
    super();
  }

  get PositionNo(): number {
    return this.PositionSelQty.indexOf(this.NetPosSelQty);
  }

  /** The most that can be converted. */
  get positionQuantity(): number {
    return this[quantityFields[this.NetPosSelQty]];
  }

  OnInit(position: PosConvObj): void {
    this.questions.drop();
    this.isBusy = false;
    this.error = undefined;
    this.PosDetails = position;
    this.NetQuantity = Math.abs(numberOf(position.NetQuantity));
    this.BuyQuantity = Math.abs(numberOf(position.BuyQuantity));
    this.SellQuantity = Math.abs(numberOf(position.SellQuantity));
    this.NetPosSelQty = preselected[position.SelectedQty] ?? 'Net Quantity';
    this.ModifiedQuantity = this.positionQuantity;
    const { MktSegId, Symbol, Series, Token, ExchName, ExpiryDate, MktLot } = position;
    Object.assign(this, { MktSegId, Symbol, Series, Token, ExchName, ExpiryDate, Lot: MktLot });

    this.productHeld = position.Value;
    this.ProductTypeVal = position.Value = GetProductTypeValue(position.Value.trim());
    const { ManagerVersion } = Global.User;
    this.FromProductType = GetProductType(this.ProductTypeVal, Number(MktSegId), ManagerVersion, '');
    this.ToProduct = this.fn_GetProductTypes(MktSegId, this.ProductTypeVal);
    this.SelToProd = this.ToProduct[0];
  }

  OnChangeQty(): void {
    this.error = undefined;
    this.ModifiedQuantity = this.positionQuantity;
  }

  fn_GetProductTypes(segmentId: number | string, source: string): fn_GetProductType[] {
    this.ArrProductType = Global.ExchManager?.PopulateProductTypes(this.ExchName, Number(segmentId)) ?? [];
    return this.ArrProductType.map(
      (caption) => new fn_GetProductType(GetProductTypeValue(caption), caption),
    ).filter(({ ProductTypeID }) => ProductTypeID !== source && !notOffered.includes(ProductTypeID));
  }

  fn_IsDataValid(): boolean {
    this.error = conversionError(this);
    return !this.error;
  }

  async OnSubmit(): Promise<void> {
    if (this.isBusy || !this.fn_IsDataValid() || refuseOffline()) return;
    const request = this.fn_CreatePosConvRequest();
    const position = positionOf(this, request);
    const signal = this.questions.newest();
    this.isBusy = true;
    const goesOn =
      (await this.acceptsDelivery(request, signal)) && (await this.isStillThere(position, signal));
    if (!this.isAwaited(signal)) return;
    this.isBusy = false;
    // What he has changed meanwhile he submits himself.
    const isAsSubmitted = JSON.stringify(request) === JSON.stringify(this.fn_CreatePosConvRequest());
    if (goesOn && isAsSubmitted) this.fn_SendPositionConversionRequest(request);
  }

  /** By the time of an answer the client may have closed the conversion, or opened another. */
  private isAwaited(signal: AbortSignal): boolean {
    return !signal.aborted && this.owner.NetPositionWindowFlag;
  }

  /** Whether a contract may go on to its delivery, which the client is asked when that is near. */
  private async acceptsDelivery({ ProductType }: PosConvRequest, signal: AbortSignal): Promise<boolean> {
    const toDelivery = ProductType === products.C_S_PRODUCTTYPE_DELIVERY_VALUE;
    if (!toDelivery || !isDeliverable(this.MktSegId)) return true;
    const isKnown = await inTime(this.settlementKnown);
    if (!this.isAwaited(signal)) return false;
    this.showSettlementPopup = !isKnown || this.isDeliveryNear();
    if (!this.showSettlementPopup) return true;
    const agreed = await Global.Popup.ask(this.MsgBoxTitle, Global.dMsgMaster.OE108 ?? '');
    this.showSettlementPopup = false;
    return agreed;
  }

  /** Whether there is as much of the position as is to be converted. Where that is in doubt, the client decides. */
  private async isStillThere(position: PositionToConvert, signal: AbortSignal): Promise<boolean> {
    let isLess = false;
    const reading = quantityLeft(position, signal).then((left = NaN) => {
      isLess = left < position.quantity;
      if (isLess) this.takeLess(position, left);
      return left;
    });
    const [left, doubt] = (await inTime(Promise.all([reading, doubtAbout(position, signal)]))) ?? [NaN, ''];
    if (!this.isAwaited(signal) || isLess) return false;
    const open = Number.isNaN(left) ? notKnown : doubt;
    const goesOn = !open || (await Global.Popup.ask(this.MsgBoxTitle, goOn(open)));
    // The broker may have answered after all.
    return goesOn && !isLess;
  }

  private takeLess({ kind }: PositionToConvert, left: number): void {
    this[quantityFields[kind]] = left;
    this.error = { field: 'Quantity', text: changeOf(left, 'convert') };
  }

  private isDeliveryNear(): boolean {
    if (this.SettlementType !== 'D') return false;
    if (this.NoofdaysCarryFwd === alwaysAsk) return true;
    const days = daysUntilExpiry(this.ExpiryDate, brokerNow());
    return days !== undefined && days <= Number(this.NoofdaysCarryFwd);
  }

  fn_CreatePosConvRequest(): PosConvRequest {
    const { NetQuantity = 0, LegIndicator, BOGatewayOrderNo } = this.PosDetails;
    const isSold =
      this.NetPosSelQty === 'Net Quantity' ? NetQuantity < 0 : this.NetPosSelQty === 'Sell Quantity';
    return Object.assign(new PosConvRequest(), {
      MktSegID: Number(this.MktSegId),
      Token: this.Token,
      Symbol: this.Symbol,
      Series: this.Series,
      Quantity: Number(this.ModifiedQuantity),
      BuySell: String(isSold ? C_V_ORDER_SELL : C_V_ORDER_BUY),
      ProductType: this.SelToProd?.ProductTypeID,
      SourceProductType: this.ProductTypeVal,
      LegIndicator,
      BOGatewayOrderNo,
    });
  }

  fn_SendPositionConversionRequest(request: PosConvRequest): void {
    if (!sendRequest('POSCONVREQ', request)) return;
    Global.Popup.showAlert(this.MsgBoxTitle, 'Position conversion request sent');
    this.owner.NetPositionWindowFlag = false;
  }
}

const rules = {
  OnSubmit: { name: '_selfPosConv.OnSubmit' },
  fn_GetProductTypes: { returns: [] },
  fn_IsDataValid: { name: 'IsDataValid', returns: false },
  fn_CreatePosConvRequest: { throws: true },
};
logFailures(fn_PosConvModel, 'tr_PosConversion', rules, logChannelFailure);
