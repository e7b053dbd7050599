export const ViewTypes = Object.freeze({ Basic: 1, Advance: 2 });
export const ChartDataTypes = Object.freeze({ Intraday: 1, Historical: 2, Continuous: 3 });
export const DefaultDataPeriods = Object.freeze({ Intraday: 5, Historical: 1, Continuous: 1 });
export const DataPeriodTypes = Object.freeze({ Daily: 1, Weekly: 2, Monthly: 3, Quarterly: 4, Yearly: 5 });
/** How the values under the cursor are shown: beside the chart, as a strip to open them, or not at all. */
export const PointerGuideViewTypes = Object.freeze({ None: 0, Normal: 1, Collapsed: 2, Ditached: 3 });

/** By kind of device: how many graphs stand below each other on a panel, price and volume included. */
export const MaxIndicatorPanelsDesktop = 10;
export const MaxIndicatorPanelsTablet = 4;
export const MaxIndicatorPanelsMobile = 2;
export const MaxIndicatorsDesktop = 25;
export const MaxIndicatorsTablet = 10;
export const MaxIndicatorsMobile = 5;

/** Lengths of an intraday bar, in seconds. */
export const MaxIntraDayPeriod = 86_400;
export const defaultIntraDayPeriod = 300;

export const DateFormatHistoricalChart = 'mm/dd/yyyy';
export const DateFormatIntraDayChart = 'mm/dd/yyyy HH:MM:ss';
export const XAxisDateFormatHistoricalChart = 'mmm dd HH:MM:ss';
export const XAxisDateFormatIntraDayChart = 'mmm dd HH:MM:ss';

/** The series of a scrip that an indicator can read. */
export const IndicatorSources = Object.freeze({ Open: 1, High: 2, Low: 3, Close: 4, Volume: 5 });

/** What a price graph is drawn as, and in which form. */
export const GraphTypes = Object.freeze({ Bar: 'Bar', Candle: 'Candle', Line: 'Line', Area: 'Area' });
export type GraphType = keyof typeof GraphTypes;
