/*
 * Binds functions from many modules to one form object, so that a screen can call them as methods
 * of the form. Three wrappers decide what surrounds a call: `operation` has a failure logged,
 * `wayToOrder` also has the client told of it, and `edit` first drops what is still asked in the
 * review. The bound functions share their state through the form that each of them is given, and
 * prices reach it through two `LivePrices`. `PopulateOE` and `GetBOModifyTerms` are bound without
 * a wrapper, so what they throw reaches the caller.
 */
import { LivePrices } from '@/channel/LivePrices';
import { logged } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { tellFailedTap } from './failedTap';
import { fileTag, review, wholeReview } from './orderEntry/form';
import * as changes from './orderEntry/fieldChanges';
import * as goodTillDate from './orderEntry/goodTillDate';
import * as hold from './orderEntry/hold';
import * as instrument from './orderEntry/instrument';
import * as live from './orderEntry/livePrices';
import * as locks from './orderEntry/locks';
import * as marginPlus from './orderEntry/marginPlus';
import { GetBOModifyTerms } from './orderEntry/modifyTerms';
import * as offer from './orderEntry/offerForSale';
import * as options from './orderEntry/options';
import { GetOrderValuePref } from './orderEntry/orderValue';
import { OrderFields } from './orderEntry/OrderFields';
import { openManualForm, PopulateOE } from './orderEntry/population';
import * as ranges from './orderEntry/priceRanges';
import * as prices from './orderEntry/prices';
import * as protection from './orderEntry/protection';
import * as quantities from './orderEntry/quantities';
import * as submission from './orderEntry/submission';
import { ValidateOrder } from './orderEntry/validation';
import * as warnings from './orderEntry/warnings';

/** What the form asks of the screen that it stands on. */
export interface OrderScreen {
  /**
   * None of these calls gives anything back, so the form can't tell from them whether the screen
   * has done what was asked.
   */
  openModal(): void;
  closeModal(): void;
  openDPModal(): void;
  closeDPModal(): void;
  /** Leaves the form, after the client has declined a banned scrip. */
  noCallBackBannedScript(): void;
}

/**
 * The form of one order, and all that can be done with it. The doing stands in `orderEntry/`, a module a concern;
 * each function there gets the form as its first argument.
 */
export class fn_OrderEntryViewModel extends OrderFields {
  /** What the form has asked and still waits for. */
  readonly questions = new Questions();
  /**
   * The arrow function is needed: fields are set in the order in which they are written, and
   * `HandleMultiTouchResp` is still undefined at this point. It is looked up when a line arrives.
   * As that is a wrapped operation, a failure over one line is logged there.
   */
  readonly prices = new LivePrices((line) => this.HandleMultiTouchResp(line));
  /** What an option's money mode needs, watched until its price has come. */
  readonly underlyingPrices = new LivePrices((line) => marginPlus.takeUnderlyingPrice(this, line));

  /**
   * The wrapped functions are only bound while the form is built; none of them is called by that.
   * Each gets the form itself and not a copy, so it works on the fields as they are at the time of
   * the call.
   */
  constructor(readonly ContextCtrl: OrderScreen) {
    super();
  }

  /** The client changes the order: what is still asked about the one that he had checked leads nowhere. */
  dropReview = (): void => this.questions.drop(review, wholeReview);

  /** Throws when the order can't be shown. */
  PopulateOE = (populationString: string): void => PopulateOE(this, populationString);
  /**
   * The text repeats the name of the field because the wrapper can't see what its result is
   * assigned to. The compiler doesn't compare the two, so a renamed field needs its text changed
   * as well, or failures are logged under the old name. The parameters and the result type are
   * inferred from the bound function.
   */
  Reset = operation(this, 'Reset', openManualForm);
  DestroyView = operation(this, 'DestroyView', live.DestroyView);

  /**
   * Of these handlers this is the one wrapped as an `edit`; the wrappers of the others leave an
   * open review as it is.
   */
  OnOperationChange = edit(this, 'OnOperationChange', changes.OnOperationChange);
  OnQtyChange = operation(this, 'OnQtyChange', changes.OnQtyChange);
  OnInstrumentChange = operation(this, 'OnInstrumentChange', changes.OnInstrumentChange);
  OnOrderTypesChange = operation(this, 'OnOrderTypesChange', changes.OnOrderTypesChange);
  OnValidityChange = operation(this, 'OnValidityChange', changes.OnValidityChange);
  OnProductTypeChange = operation(this, 'OnProductTypeChange', changes.OnProductTypeChange);
  AllowedGTDProducts = operation(this, 'AllowedGTDProducts', changes.AllowedGTDProducts);

  GetDetailsForInst = operation(this, 'GetDetailsForInst', instrument.GetDetailsForInst);
  EnableDisable = operation(this, 'EnableDisable', instrument.EnableDisable);
  EnableDisableForModify = operation(this, 'EnableDisableForModify', instrument.EnableDisableForModify);
  GetDetailsForOrderType = operation(this, 'GetDetailsForOrderType', instrument.GetDetailsForOrderType);
  GetDetailsForValidity = operation(this, 'GetDetailsForValidity', instrument.GetDetailsForValidity);

  GetOTSCutOffParams = operation(this, 'GetOTSCutOffParams', offer.GetOTSCutOffParams);
  fn_GetOTSCutOffParams = operation(this, 'fn_GetOTSCutOffParams', offer.fn_GetOTSCutOffParams);
  OnSelCutOffChanges = operation(this, 'OnSelCutOffChanges', offer.OnSelCutOffChanges);

  AddSubQty = operation(this, 'AddSubQty', quantities.AddSubQty);
  /**
   * The two click handlers drop an open review before a quantity moves. The wrapper of `AddSubQty`
   * does not, which matters to code that calls it directly.
   */
  AddQuantityOnClick = edit(this, 'AddQuantityOnClick', quantities.AddQuantityOnClick);
  AddDisclosedQuantityOnClick = edit(
    this,
    'AddDisclosedQuantityOnClick',
    quantities.AddDisclosedQuantityOnClick,
  );
  PreserveOldQty = operation(this, 'PreserveOldQty', quantities.PreserveOldQty);
  checkTypedQuantity = operation(this, 'checkTypedQuantity', quantities.checkTypedQuantity);

  AddSubPrice = edit(this, 'AddSubPrice', prices.AddSubPrice);
  SelPriceOnLostFocus = operation(this, 'SelPriceOnLostFocus', prices.SelPriceOnLostFocus);
  FormatPriceFields = operation(this, 'FormatPriceFields', prices.FormatPriceFields);
  SelProfitOrderPriceOnLostFocus = operation(
    this,
    'SelProfitOrderPriceOnLostFocus',
    prices.SelProfitOrderPriceOnLostFocus,
  );
  SLJumpPriceOnFocus = operation(this, 'SLJumpPriceOnFocus', prices.SLJumpPriceOnFocus);
  LTPJumpPriceOnFocus = operation(this, 'LTPJumpPriceOnFocus', prices.LTPJumpPriceOnFocus);
  SelMPTriggerPriceOnLostFocus = operation(
    this,
    'SelMPTriggerPriceOnLostFocus',
    prices.SelMPTriggerPriceOnLostFocus,
  );
  OnMPOrderType = edit(this, 'OnMPOrderType', prices.OnMPOrderType);

  SetProtPerc = operation(this, 'SetProtPerc', protection.SetProtPerc);

  FillGTDDaysforEquitities = operation(
    this,
    'FillGTDDaysforEquitities',
    goodTillDate.FillGTDDaysforEquitities,
  );
  FillGTDDaysforMCX = operation(this, 'FillGTDDaysforMCX', goodTillDate.FillGTDDaysforMCX);
  OpenDatePicker = operation(this, 'OpenDatePicker', goodTillDate.OpenDatePicker);

  fn_CheckForMarginPlus = operation(this, 'fn_CheckForMarginPlus', marginPlus.fn_CheckForMarginPlus);
  GetMarginPlusParamForOptions = operation(
    this,
    'GetMarginPlusParamForOptions',
    marginPlus.GetMarginPlusParamForOptions,
  );
  fn_SetMarginPlusParamForOptions = operation(
    this,
    'fn_SetMarginPlusParamForOptions',
    marginPlus.fn_SetMarginPlusParamForOptions,
  );
  fn_ComputeMPOptionParams = operation(this, 'fn_ComputeMPOptionParams', marginPlus.fn_ComputeMPOptionParams);
  FetchMarginPlusparams = operation(this, 'FetchMarginPlusparams', marginPlus.FetchMarginPlusparams);
  fn_SetMarginPlusparams = operation(this, 'fn_SetMarginPlusparams', marginPlus.fn_SetMarginPlusparams);

  fn_ComputeMPRange = operation(this, 'fn_ComputeMPRange', ranges.fn_ComputeMPRange);

  CreateAndSendMultiTouchLineRequest = operation(
    this,
    'CreateAndSendMultiTouchLineRequest',
    live.CreateAndSendMultiTouchLineRequest,
  );
  HandleMultiTouchResp = operation(this, 'HandleMultiTouchResp', live.HandleMultiTouchResp);

  ShowMoreOEOptions = operation(this, 'ShowMoreOEOptions', options.ShowMoreOEOptions);
  ShowCOLDisclaimer = operation(this, 'ShowCOLDisclaimer', options.ShowCOLDisclaimer);
  ShowMPDisclaimerMsg = operation(this, 'ShowMPDisclaimerMsg', options.ShowMPDisclaimerMsg);
  ShowTrailingSLDisclaimerMsg = operation(
    this,
    'ShowTrailingSLDisclaimerMsg',
    options.ShowTrailingSLDisclaimerMsg,
  );
  ShowProtPercDisclaimerMsg = operation(this, 'ShowProtPercDisclaimerMsg', options.ShowProtPercDisclaimerMsg);

  SetAuctionFields = operation(this, 'SetAuctionFields', locks.SetAuctionFields);

  BannedScriptRequest = operation(this, 'BannedScriptRequest', warnings.BannedScriptRequest);
  fn_BannedScriptStatusForApp = operation(
    this,
    'fn_BannedScriptStatusForApp',
    warnings.fn_BannedScriptStatusForApp,
  );
  yesCallbackBannedValue = operation(this, 'yesCallbackBannedValue', warnings.yesCallbackBannedValue);
  GSMGradeCategoryMessageRequest = operation(
    this,
    'GSMGradeCategoryMessageRequest',
    warnings.GSMGradeCategoryMessageRequest,
  );
  fn_GSMGradeCategoryForApp = operation(
    this,
    'fn_GSMGradeCategoryForApp',
    warnings.fn_GSMGradeCategoryForApp,
  );
  /**
   * Unlike the other warnings above, this one is bound as a step on the way to the order, so a
   * failure in it is not just logged but shown.
   */
  GSMGradeCategoryMessage = wayToOrder(this, 'GSMGradeCategoryMessage', warnings.GSMGradeCategoryMessage);

  /**
   * A failure in one of these steps would otherwise look to the client like a tap without effect,
   * so they are bound with `wayToOrder`. `GetOrderValuePref` among them is a plain operation and
   * fails without a popup.
   */
  reviewOnce = wayToOrder(this, 'reviewOnce', submission.reviewOnce);
  SubmitOrder = wayToOrder(this, 'SubmitOrder', submission.SubmitOrder);
  PlaceOrder = wayToOrder(this, 'PlaceOrder', submission.PlaceOrder);
  _FetchSPOSStatusForMCXSXEQ = wayToOrder(
    this,
    '_FetchSPOSStatusForMCXSXEQ',
    submission._FetchSPOSStatusForMCXSXEQ,
  );
  OpenOrderConfirmation = wayToOrder(this, 'OpenOrderConfirmation', submission.OpenOrderConfirmation);
  ConfirmOrder = wayToOrder(this, 'ConfirmOrder', submission.ConfirmOrder);
  GetOrderValuePref = operation(this, 'GetOrderValuePref', GetOrderValuePref);
  ValidateOrder = wayToOrder(this, 'ValidateOrder', ValidateOrder);
  /**
   * Inside the arrow function the bare name means the imported function, not this field, so it
   * doesn't call itself. Without a wrapper, a failure here reaches the caller and can't be
   * mistaken for a number.
   */
  GetBOModifyTerms = (): number => GetBOModifyTerms(this);

  GetDPBankClientBeneficiaryList = wayToOrder(
    this,
    'GetDPBankClientBeneficiaryList',
    hold.GetDPBankClientBeneficiaryList,
  );
  GetDPBankClientBeneficiaryListSuccess = wayToOrder(
    this,
    'GetDPBankClientBeneficiaryListSuccess',
    hold.GetDPBankClientBeneficiaryListSuccess,
  );
  OEOpenModelPopup = wayToOrder(this, 'OEOpenModelPopup', hold.OEOpenModelPopup);
  ShortfallQtyOnClick = operation(this, 'ShortfallQtyOnClick', hold.ShortfallQtyOnClick);
  SubmitHoldRequest = wayToOrder(this, 'SubmitHoldRequest', hold.SubmitHoldRequest);
  /**
   * From here to the end of the class, the plain operations fail with a log entry alone, while
   * `SubmitHoldRequest` and the two ways on to the confirmation also tell the client.
   */
  SubmitHoldAjaxCall = operation(this, 'SubmitHoldAjaxCall', hold.SubmitHoldAjaxCall);
  SubmitHoldRequestSuccess = operation(this, 'SubmitHoldRequestSuccess', hold.SubmitHoldRequestSuccess);
  /**
   * This and `CloseAutoHoldClick` run the same function; the two names keep them apart in the log.
   * A change to `goOnToConfirmation` therefore affects both.
   */
  DPAlertCallback = wayToOrder(this, 'DPAlertCallback', hold.goOnToConfirmation);
  CloseAutoHoldClick = wayToOrder(this, 'CloseAutoHoldClick', hold.goOnToConfirmation);
  offerAccounts = operation(this, 'offerAccounts', hold.offerAccounts);
}

/** The same for a step on the way to the order: a tap that leads nowhere is told. */
function wayToOrder<Given extends unknown[], Result>(
  form: fn_OrderEntryViewModel,
  name: string,
  call: (form: fn_OrderEntryViewModel, ...given: Given) => Result,
): (...given: Given) => Result {
  // `tellFailedTap` does its own logging before it shows the popup. Its text says that nothing was
  // sent, so this wrapper suits a step only if a failure in it really leaves nothing sent.
  return logged((...given: Given) => call(form, ...given), name, fileTag, undefined, tellFailedTap);
}

/** Makes a public operation of a function over the form. What fails is logged, and the form goes on. */
function operation<Given extends unknown[], Result>(
  form: fn_OrderEntryViewModel,
  name: string,
  call: (form: fn_OrderEntryViewModel, ...given: Given) => Result,
): (...given: Given) => Result {
  // The form is put in front of whatever the caller gives: `form.AddSubQty(x)` becomes
  // `quantities.AddSubQty(form, x)`. As an arrow function in a field, the result doesn't depend on
  // `this` and can be handed on as a callback.
  return logged((...given: Given) => call(form, ...given), name, fileTag);
}

/** The same for what the client does to the order. What he types is heard by the screen. */
function edit<Given extends unknown[], Result>(
  form: fn_OrderEntryViewModel,
  name: string,
  call: (form: fn_OrderEntryViewModel, ...given: Given) => Result,
): (...given: Given) => Result {
  // Built once for each form, not at every call, and with the logging of `operation`; a failed
  // edit shows no popup.
  const change = operation(form, name, call);
  return (...given) => {
    // The review has to go first. If the change came before it and led to a failure or a new
    // question, the old questions could still be open beside a changed order. Dropping them first
    // also means that they are gone even when the change fails.
    form.dropReview();
    return change(...given);
  };
}
