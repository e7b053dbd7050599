/*
 * Maps the name of a controller to a function that imports its module and hands back the class,
 * not an instance. Because each import is dynamic, a bundler can keep a screen's code apart until
 * its entry is called. Names are plain strings, so a lookup can miss, and the value type includes
 * undefined to make callers deal with that.
 */
import type { ScreenController, ScreenModel } from '@/core/ScreenModel';
import { reportControllers } from './reportControllers';

/**
 * The constructor takes no arguments, so whoever loads a class can create it without knowing which
 * one it is. A controller whose constructor requires an argument would not compile as an entry
 * here.
 */
type ControllerClass = new () => ScreenController | ScreenModel;

/** Every controller that a record of the menu catalogue may name; each is loaded when it is first needed. */
export const controllers: Record<string, (() => Promise<ControllerClass>) | undefined> = {
  // The key is what gets looked up, while the path and the export are checked by the compiler.
  // Renaming a class therefore means changing the path and the export but keeping the key, unless
  // the records that name it change too.
  ForgetPasswordCtrl: () =>
    import('@/login/recovery/ForgetPasswordCtrl').then((module) => module.ForgetPasswordCtrl),
  ...reportControllers,
  // Entries from here on win over one of the same name in reportControllers, as they follow the
  // spread; the entry above it would lose.
  GuestLoginCtrl: () => import('@/login/GuestLoginCtrl').then((module) => module.GuestLoginCtrl),
  // Calling a loader again imports nothing twice: the module is evaluated once and the same class
  // comes back.
  InitialCtrl: () => import('@/login/InitialCtrl').then((module) => module.InitialCtrl),
  ChartCtrl: () => import('@/market/charts/ChartCtrl').then((module) => module.ChartCtrl),
  BranchLocCtrl: () => import('@/market/research/BranchLocCtrl').then((module) => module.BranchLocCtrl),
  FairValueCalCtrl: () =>
    import('@/market/research/FairValueCalCtrl').then((module) => module.FairValueCalCtrl),
  OptionValueCalCtrl: () =>
    import('@/market/research/OptionValueCalCtrl').then((module) => module.OptionValueCalCtrl),
  ScannerCtrl: () => import('@/market/research/ScannerCtrl').then((module) => module.ScannerCtrl),
  SpanMarginCalcCtrl: () =>
    import('@/market/research/SpanMarginCalcCtrl').then((module) => module.SpanMarginCalcCtrl),
  LookUpCtrl: () => import('@/market/lookUp/LookUpCtrl').then((module) => module.LookUpCtrl),
  // A static import of a controller's class in code that loads at the start would pull its module
  // in there too and undo the late loading.
  LoginCtrl: () => import('@/login/LoginCtrl').then((module) => module.LoginCtrl),
  MPINChangeResetCtrl: () =>
    import('@/login/mpin/MPINChangeResetCtrl').then((module) => module.MPINChangeResetCtrl),
  MPINLoginCtrl: () => import('@/login/mpin/MPINLoginCtrl').then((module) => module.MPINLoginCtrl),
  MPINRegistrationCtrl: () =>
    import('@/login/mpin/MPINRegistrationCtrl').then((module) => module.MPINRegistrationCtrl),
  // When the code cannot be fetched the promise rejects, and nothing here catches it: the failure
  // reaches whoever called the loader.
  OrderEntryCtrl: () => import('@/orders/OrderEntryCtrl').then((module) => module.OrderEntryCtrl),
  OrderResultCtrl: () => import('@/orders/OrderResultCtrl').then((module) => module.OrderResultCtrl),
  IndexCtrl: () => import('@/market/indices/IndexCtrl').then((module) => module.IndexCtrl),
  MarketStatusCtrl: () => import('@/market/MarketStatusCtrl').then((module) => module.MarketStatusCtrl),
  PreferencesCtrl: () =>
    import('@/login/preferences/PreferencesCtrl').then((module) => module.PreferencesCtrl),
  QuoteDetailsCtrl: () => import('@/market/quote/QuoteDetailsCtrl').then((module) => module.QuoteDetailsCtrl),
  MarketMainCtrl: () => import('@/market/MarketMainCtrl').then((module) => module.MarketMainCtrl),
  NewsEventsCtrl: () =>
    import('@/market/information/events/NewsEventsCtrl').then((module) => module.NewsEventsCtrl),
  NewsCtrl: () => import('@/market/information/NewsCtrl').then((module) => module.NewsCtrl),
  BulkBlockDealsCtrl: () =>
    import('@/market/information/BulkBlockDealsCtrl').then((module) => module.BulkBlockDealsCtrl),
  FIIActivityCtrl: () =>
    import('@/market/information/FIIActivityCtrl').then((module) => module.FIIActivityCtrl),
  CMOTIPOWatchCtrl: () =>
    import('@/market/information/issues/CMOTIPOWatchCtrl').then((module) => module.CMOTIPOWatchCtrl),
  CMOTFPOWatchCtrl: () =>
    import('@/market/information/issues/CMOTFPOWatchCtrl').then((module) => module.CMOTFPOWatchCtrl),
  MFWatchCtrl: () => import('@/market/information/funds/MFWatchCtrl').then((module) => module.MFWatchCtrl),
  GTDOrderBookCtrl: () => import('@/orders/books/GTDOrderBookCtrl').then((module) => module.GTDOrderBookCtrl),
  GTDSummaryCtrl: () => import('@/orders/books/GTDSummaryCtrl').then((module) => module.GTDSummaryCtrl),
  MultiLegOBCtrl: () => import('@/orders/books/MultiLegOBCtrl').then((module) => module.MultiLegOBCtrl),
  // Differs from the entry above in one letter and lies in another folder. The compiler would not
  // notice the two being swapped, since both fit ControllerClass.
  MultiLegOECtrl: () => import('@/orders/multiLeg/MultiLegOECtrl').then((module) => module.MultiLegOECtrl),
  MultiLegOrderResultCtrl: () =>
    import('@/orders/multiLeg/MultiLegOrderResultCtrl').then((module) => module.MultiLegOrderResultCtrl),
  NetPositionCtrl: () => import('@/orders/books/NetPositionCtrl').then((module) => module.NetPositionCtrl),
  OrderBookCtrl: () => import('@/orders/books/OrderBookCtrl').then((module) => module.OrderBookCtrl),
  TradeBookCtrl: () => import('@/orders/books/TradeBookCtrl').then((module) => module.TradeBookCtrl),
  DPCtrl: () => import('@/funds/depository/DPCtrl').then((module) => module.DPCtrl),
  TFCtrl: () => import('@/funds/payment/TFCtrl').then((module) => module.TFCtrl),
  RptFVCtrl: () => import('@/funds/limits/RptFVCtrl').then((module) => module.RptFVCtrl),
  RptSVCtrl: () => import('@/funds/holdings/RptSVCtrl').then((module) => module.RptSVCtrl),
  SysOrderBookCtrl: () => import('@/orders/plans/SysOrderBookCtrl').then((module) => module.SysOrderBookCtrl),
  SysOrderEntryCtrl: () =>
    import('@/orders/plans/SysOrderEntryCtrl').then((module) => module.SysOrderEntryCtrl),
  AlertLogCtrl: () => import('@/alerts/AlertLogCtrl').then((module) => module.AlertLogCtrl),
  // The word order differs from the neighbouring names. Lookups need the exact key, so it has to
  // stay as it is.
  CtrlNotification: () => import('@/alerts/CtrlNotification').then((module) => module.CtrlNotification),
  MessagesCtrl: () => import('@/alerts/MessagesCtrl').then((module) => module.MessagesCtrl),
  // The path leads into the shell folder, so a change to the AppCtrl.ts beside this file does not
  // reach this entry.
  AppCtrl: () => import('./shell/AppCtrl').then((module) => module.AppCtrl),
  // Written with a small "c" in key, path and export alike; a lookup of "AboutCtrl" finds
  // undefined.
  Aboutctrl: () => import('./screens/Aboutctrl').then((module) => module.Aboutctrl),
  iFrameCtrl: () => import('./screens/iFrameCtrl').then((module) => module.iFrameCtrl),
  MembershipDetailsCtrl: () =>
    import('./screens/MembershipDetailsCtrl').then((module) => module.MembershipDetailsCtrl),
  OtherlinksCtrl: () => import('./screens/OtherlinksCtrl').then((module) => module.OtherlinksCtrl),
  SSOCtrl: () => import('./screens/SSOCtrl').then((module) => module.SSOCtrl),
  WalkThroughCtrl: () => import('./screens/WalkThroughCtrl').then((module) => module.WalkThroughCtrl),
};
