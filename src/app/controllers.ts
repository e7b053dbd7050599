import type { ScreenController, ScreenModel } from '@/core/ScreenModel';

type ControllerClass = new () => ScreenController | ScreenModel;

/** Every controller that a record of the menu catalogue may name; each is loaded when it is first needed. */
export const controllers: Record<string, (() => Promise<ControllerClass>) | undefined> = {
  GuestLoginCtrl: () => import('@/login/GuestLoginCtrl').then((module) => module.GuestLoginCtrl),
  InitialCtrl: () => import('@/login/InitialCtrl').then((module) => module.InitialCtrl),
  LookUpCtrl: () => import('@/market/lookUp/LookUpCtrl').then((module) => module.LookUpCtrl),
  LoginCtrl: () => import('@/login/LoginCtrl').then((module) => module.LoginCtrl),
  OrderEntryCtrl: () => import('@/orders/OrderEntryCtrl').then((module) => module.OrderEntryCtrl),
  OrderResultCtrl: () => import('@/orders/OrderResultCtrl').then((module) => module.OrderResultCtrl),
  IndexCtrl: () => import('@/market/indices/IndexCtrl').then((module) => module.IndexCtrl),
  MarketStatusCtrl: () => import('@/market/MarketStatusCtrl').then((module) => module.MarketStatusCtrl),
  MarketMainCtrl: () => import('@/market/MarketMainCtrl').then((module) => module.MarketMainCtrl),
  GTDOrderBookCtrl: () => import('@/orders/books/GTDOrderBookCtrl').then((module) => module.GTDOrderBookCtrl),
  GTDSummaryCtrl: () => import('@/orders/books/GTDSummaryCtrl').then((module) => module.GTDSummaryCtrl),
  MultiLegOBCtrl: () => import('@/orders/books/MultiLegOBCtrl').then((module) => module.MultiLegOBCtrl),
  NetPositionCtrl: () => import('@/orders/books/NetPositionCtrl').then((module) => module.NetPositionCtrl),
  OrderBookCtrl: () => import('@/orders/books/OrderBookCtrl').then((module) => module.OrderBookCtrl),
  TradeBookCtrl: () => import('@/orders/books/TradeBookCtrl').then((module) => module.TradeBookCtrl),
  SysOrderBookCtrl: () => import('@/orders/plans/SysOrderBookCtrl').then((module) => module.SysOrderBookCtrl),
  SysOrderEntryCtrl: () =>
    import('@/orders/plans/SysOrderEntryCtrl').then((module) => module.SysOrderEntryCtrl),
  AlertLogCtrl: () => import('@/alerts/AlertLogCtrl').then((module) => module.AlertLogCtrl),
  CtrlNotification: () => import('@/alerts/CtrlNotification').then((module) => module.CtrlNotification),
  MessagesCtrl: () => import('@/alerts/MessagesCtrl').then((module) => module.MessagesCtrl),
  AppCtrl: () => import('./shell/AppCtrl').then((module) => module.AppCtrl),
  Aboutctrl: () => import('./screens/Aboutctrl').then((module) => module.Aboutctrl),
  iFrameCtrl: () => import('./screens/iFrameCtrl').then((module) => module.iFrameCtrl),
  MembershipDetailsCtrl: () =>
    import('./screens/MembershipDetailsCtrl').then((module) => module.MembershipDetailsCtrl),
  OtherlinksCtrl: () => import('./screens/OtherlinksCtrl').then((module) => module.OtherlinksCtrl),
  SSOCtrl: () => import('./screens/SSOCtrl').then((module) => module.SSOCtrl),
  WalkThroughCtrl: () => import('./screens/WalkThroughCtrl').then((module) => module.WalkThroughCtrl),
};
