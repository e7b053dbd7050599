import { fn_TradingMethods } from './fn_TradingMethods';

export const TradingGlobal = { TradingMethods: new fn_TradingMethods() };
