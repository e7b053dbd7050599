export { fn_TradingMethods as TradingMethods } from './fn_TradingMethods';
export * as TradingGlobal from './TradingGlobal';
