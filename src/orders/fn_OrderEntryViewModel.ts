import { markRaw } from 'vue';
import { logged } from '@/core/logFailures';
import * as contract from './orderEntry/contract';
import { fileTag } from './orderEntry/form';
import * as changes from './orderEntry/fieldChanges';
import * as goodTillDate from './orderEntry/goodTillDate';
import * as hold from './orderEntry/hold';
import * as instrument from './orderEntry/instrument';
import { LatestReplies } from './orderEntry/LatestReplies';
import * as live from './orderEntry/livePrices';
import * as locks from './orderEntry/locks';
import * as marginPlus from './orderEntry/marginPlus';
import { GetBOModifyTerms } from './orderEntry/modifyTerms';
import * as offer from './orderEntry/offerForSale';
import * as options from './orderEntry/options';
import { GetOrderValuePref } from './orderEntry/orderValue';
import { OrderFields } from './orderEntry/OrderFields';
import { PopulateOE } from './orderEntry/population';
import * as ranges from './orderEntry/priceRanges';
import * as prices from './orderEntry/prices';
import * as protection from './orderEntry/protection';
import * as quantities from './orderEntry/quantities';
import { initialValues, openManualForm } from './orderEntry/reset';
import * as submission from './orderEntry/submission';
import * as symbolSearch from './orderEntry/symbolSearch';
import { ValidateOrder } from './orderEntry/validation';
import * as warnings from './orderEntry/warnings';

/** What the form asks of the screen that it stands on. */
export interface OrderScreen {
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
  readonly replies = markRaw(new LatestReplies());
  /** What a change of contract puts the form back to. */
  readonly fresh = initialValues(this);

  constructor(readonly ContextCtrl: OrderScreen) {
    super();
  }

  /** Throws when the order can't be shown. */
  PopulateOE = (populationString: string): void => PopulateOE(this, populationString);
  Reset = operation(this, 'Reset', openManualForm);
  DestroyView = operation(this, 'DestroyView', live.DestroyView);

  OnOperationChange = operation(this, 'OnOperationChange', changes.OnOperationChange);
  OnQtyChange = operation(this, 'OnQtyChange', changes.OnQtyChange);
  OnExchangeChange = operation(this, 'OnExchangeChange', changes.OnExchangeChange);
  OnSelInstrumentChange = operation(this, 'OnSelInstrumentChange', changes.OnSelInstrumentChange);
  OnInstrumentChange = operation(this, 'OnInstrumentChange', changes.OnInstrumentChange);
  OnOrderTypesChange = operation(this, 'OnOrderTypesChange', changes.OnOrderTypesChange);
  OnValidityChange = operation(this, 'OnValidityChange', changes.OnValidityChange);
  OnExpireChange = operation(this, 'OnExpireChange', changes.OnExpireChange);
  OnStrikePriceChange = operation(this, 'OnStrikePriceChange', changes.OnStrikePriceChange);
  OnOptionTypeChange = operation(this, 'OnOptionTypeChange', changes.OnOptionTypeChange);
  OnProductTypeChange = operation(this, 'OnProductTypeChange', changes.OnProductTypeChange);
  AllowedGTDProducts = operation(this, 'AllowedGTDProducts', changes.AllowedGTDProducts);

  PopulateInstrument = operation(this, 'PopulateInstrument', instrument.PopulateInstrument);
  GetDetailsForInst = operation(this, 'GetDetailsForInst', instrument.GetDetailsForInst);
  EnableDisable = operation(this, 'EnableDisable', instrument.EnableDisable);
  EnableDisableForModify = operation(this, 'EnableDisableForModify', instrument.EnableDisableForModify);
  GetDetailsForOrderType = operation(this, 'GetDetailsForOrderType', instrument.GetDetailsForOrderType);
  GetDetailsForValidity = operation(this, 'GetDetailsForValidity', instrument.GetDetailsForValidity);

  OnSelSymbolChange = operation(this, 'OnSelSymbolChange', contract.OnSelSymbolChange);
  OnSymbolChange = operation(this, 'OnSymbolChange', contract.OnSymbolChange);
  OnSelSeriesChanges = operation(this, 'OnSelSeriesChanges', contract.OnSelSeriesChanges);
  PopulateStrikePrice = operation(this, 'PopulateStrikePrice', contract.PopulateStrikePrice);
  GetScripInfoForEQ = operation(this, 'GetScripInfoForEQ', contract.GetScripInfoForEQ);
  GetScripInfoForFutures = operation(this, 'GetScripInfoForFutures', contract.GetScripInfoForFutures);
  GetScripInfoForOptions = operation(this, 'GetScripInfoForOptions', contract.GetScripInfoForOptions);
  GetScripInfoForSPOT = operation(this, 'GetScripInfoForSPOT', contract.GetScripInfoForSPOT);
  _SetSeries = operation(this, '_SetSeries', contract._SetSeries);
  _SetExpDateOptionType = operation(this, '_SetExpDateOptionType', contract._SetExpDateOptionType);
  _SetStrikePrice = operation(this, '_SetStrikePrice', contract._SetStrikePrice);
  fn_FillScripDetails = operation(this, 'fn_FillScripDetails', contract.fn_FillScripDetails);

  GetScrips = operation(this, 'GetScrips', symbolSearch.GetScrips);
  CreateScripSymbolsRequest = operation(
    this,
    'CreateScripSymbolsRequest',
    symbolSearch.CreateScripSymbolsRequest,
  );

  GetOTSCutOffParams = operation(this, 'GetOTSCutOffParams', offer.GetOTSCutOffParams);
  fn_GetOTSCutOffParams = operation(this, 'fn_GetOTSCutOffParams', offer.fn_GetOTSCutOffParams);
  OnSelCutOffChanges = operation(this, 'OnSelCutOffChanges', offer.OnSelCutOffChanges);

  AddSubQty = operation(this, 'AddSubQty', quantities.AddSubQty);
  AddQuantityOnClick = operation(this, 'AddQuantityOnClick', quantities.AddQuantityOnClick);
  AddDisclosedQuantityOnClick = operation(
    this,
    'AddDisclosedQuantityOnClick',
    quantities.AddDisclosedQuantityOnClick,
  );
  PreserveOldQty = operation(this, 'PreserveOldQty', quantities.PreserveOldQty);
  checkTypedQuantity = operation(this, 'checkTypedQuantity', quantities.checkTypedQuantity);

  AddSubPrice = operation(this, 'AddSubPrice', prices.AddSubPrice);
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
  OnMPOrderType = operation(this, 'OnMPOrderType', prices.OnMPOrderType);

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
  SendMultiTouchLineRequest = operation(this, 'SendMultiTouchLineRequest', live.SendMultiTouchLineRequest);
  RegisterMWResponse = operation(this, 'RegisterMWResponse', live.RegisterMWResponse);
  UnRegisterMWResponse = operation(this, 'UnRegisterMWResponse', live.UnRegisterMWResponse);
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
  GSMGradeCategoryMessage = operation(this, 'GSMGradeCategoryMessage', warnings.GSMGradeCategoryMessage);
  yesCallbackGSM = operation(this, 'yesCallbackGSM', warnings.goOnIfYes);
  YesCallback = operation(this, 'YesCallback', warnings.goOnIfYes);

  SubmitOrder = operation(this, 'SubmitOrder', submission.SubmitOrder);
  PlaceOrder = operation(this, 'PlaceOrder', submission.PlaceOrder);
  _FetchSPOSStatusForMCXSXEQ = operation(
    this,
    '_FetchSPOSStatusForMCXSXEQ',
    submission._FetchSPOSStatusForMCXSXEQ,
  );
  yesCallbackOrderEntry = operation(this, 'yesCallbackOrderEntry', submission.yesCallbackOrderEntry);
  OpenOrderConfirmation = operation(this, 'OpenOrderConfirmation', submission.OpenOrderConfirmation);
  ConfirmOrder = operation(this, 'ConfirmOrder', submission.ConfirmOrder);
  GetOrderValuePref = operation(this, 'GetOrderValuePref', GetOrderValuePref);
  ValidateOrder = operation(this, 'ValidateOrder', ValidateOrder);
  GetBOModifyTerms = (): number => GetBOModifyTerms(this);

  GetDPBankClientBeneficiaryList = operation(
    this,
    'GetDPBankClientBeneficiaryList',
    hold.GetDPBankClientBeneficiaryList,
  );
  GetDPBankClientBeneficiaryListSuccess = operation(
    this,
    'GetDPBankClientBeneficiaryListSuccess',
    hold.GetDPBankClientBeneficiaryListSuccess,
  );
  OEOpenModelPopup = operation(this, 'OEOpenModelPopup', hold.OEOpenModelPopup);
  ShortfallQtyOnClick = operation(this, 'ShortfallQtyOnClick', hold.ShortfallQtyOnClick);
  SubmitHoldRequest = operation(this, 'SubmitHoldRequest', hold.SubmitHoldRequest);
  SubmitHoldAjaxCall = operation(this, 'SubmitHoldAjaxCall', hold.SubmitHoldAjaxCall);
  SubmitHoldRequestSuccess = operation(this, 'SubmitHoldRequestSuccess', hold.SubmitHoldRequestSuccess);
  DPAlertCallback = operation(this, 'DPAlertCallback', hold.goOnToConfirmation);
  CloseAutoHoldClick = operation(this, 'CloseAutoHoldClick', hold.goOnToConfirmation);
  offerAccounts = operation(this, 'offerAccounts', hold.offerAccounts);
  chooseAccount = operation(this, 'chooseAccount', hold.chooseAccount);
}

/** Makes a public operation of a function over the form. What fails is logged, and the form goes on. */
function operation<Given extends unknown[], Result>(
  form: fn_OrderEntryViewModel,
  name: string,
  call: (form: fn_OrderEntryViewModel, ...given: Given) => Result,
): (...given: Given) => Result {
  return logged((...given: Given) => call(form, ...given), name, fileTag);
}
