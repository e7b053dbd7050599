/*
 * Turns a vendor's flat record of a fund scheme into what the screens show. The gains come out as
 * one entry for each period, found through a table of field names whose order carries the meaning.
 * The prices and dividends come out as pairs of caption and text, in the order in which their
 * fields are listed.
 */
import type { Dictionary } from '@/core/Global';
import { rewriteDay } from '@/core/days';
import type { Figure } from '../Figures.vue';

/** What a scheme has gained over a period, beside the best and the worst of its class. */
export interface PeriodGain {
  period: string;
  /**
   * The figures stay the vendor's texts, neither rounded nor grouped; a missing one is empty.
   */
  scheme: string;
  average: string;
  max: string;
  min: string;
  /**
   * Name and code of the scheme with the highest gain, parted by a space.
   */
  best: string;
  worst: string;
}

/** The vendor's names of each: scheme, average, maximum with its name and code, minimum with its name and code. */
const periods: [period: string, ...names: string[]][] = [
  ['1 week', 'Oneweek', 'WeekAverage', 'WeekMax', 'WeekMaxname', 'WeekMaxCode', 'WeekMin', 'WeekMinname', 'WeekMinCode'],
  ['1 month', 'OneMonth', 'OneMonthAverage', 'OneMonthMax', 'OneMonthMaxname', 'OneMonthMaxCode', 'OneMonthMin', 'OneMonthMinname', 'OneMonthMinCode'],
  ['3 months', 'ThreeMonth', 'ThreeMonthAverage', 'ThreeMonthMax', 'ThreeMonthMaxname', 'ThreeMonthMaxCODE', 'ThreeMonthMin', 'ThreeMonthMinname', 'ThreeMonthMinCODE'],
  ['6 months', 'SixMonth', 'SixMonthAverage', 'SixMonthMax', 'SixMonthMaxname', 'SixMonthMaxCODE', 'SixMonthin', 'SixMonthinname', 'SixMonthMinCODE'],
  ['1 year', 'OneYear', 'OneYearAverage', 'OneYearMax', 'OneYearMaxname', 'OneYearMaxCode', 'OneYearMin', 'OneYearMinname', 'OneYearMinCode'],
  ['3 years', 'ThreeYear', 'ThreeYearAverage', 'ThreeYearMax', 'ThreeYearMaxname', 'ThreeYearMaxCode', 'ThreeYearMin', 'ThreeYearrMinname', 'ThreeYearMinCode'],
  ['5 years', 'FiveYear', 'FiveYearAverage', 'FiveYearMax', 'FiveYearMaxname', 'FiveYearMaxCode', 'FiveYearMin', 'FiveYearMinname', 'FiveYearMinCode'],
  ['Inception', 'Inception', 'INCAverage', 'INCMax', 'InceptionMaxName', 'INCMaxCODE', 'INCMin', 'InceptionMinName', 'INCMinCODE'],
]; // prettier-ignore

export const gainsOf = (record: Dictionary): PeriodGain[] =>
  periods.map(([period, ...names]) => {
    // The names are told apart by position alone, and the compiler does not check how many there
    // are. A new period needs all eight in this order; one left out would shift those after it, so
    // that a code is read as the minimum.
    const [scheme, average, max, bestName, bestCode, min, worstName, worstCode] = names.map(
      (name) => record[name] ?? '',
    );
    // Each row of the table has eight names and a missing field has become an empty text, so none
    // of these can be undefined. For "1 week", `best` joins WeekMaxname and WeekMaxCode.
    return {
      period,
      scheme: scheme!,
      average: average!,
      max: max!,
      min: min!,
      best: `${bestName} ${bestCode}`,
      worst: `${worstName} ${worstCode}`,
    };
  });

/**
 * The fields are given once and the record later, so one function serves every record. Each value
 * goes through rewriteDay, so a date needs no mark of its own among the prices.
 */
const reader =
  (fields: [caption: string, name: string][]) =>
  (record: Dictionary): Figure[] =>
    fields.map(([caption, name]) => [caption, rewriteDay(record[name])]);

export const valueFigures = reader([
  ['Repurchase price', 'NavRepurchasePrice'],
  ['Sale price', 'NavSalePrice'],
  ['Sale load', 'SaleLoad'],
  ['Purchase load', 'PurchaseLoad'],
  ['Entry load', 'Entry'],
  ['Exit load', 'Exit'],
  ['52 W high', 'FiftyTwoWeekHigh'],
  ['High on', 'FiftyTwoWHightDate'],
  ['52 W low', 'FiftyTwoWeekLow'],
  ['Low on', 'FiftyTwoWLowDate'],
  ['Launched', 'LaunchDate'],
  ['Size', 'Size'],
]);

/**
 * Keys tell capitals apart: the week is "OneWeek" in this list but "Oneweek" in the table of
 * periods.
 */
export const dividendFigures = reader([
  ['Amount', 'DividendAmount'],
  ['Per unit', 'DividendPercentagePU'],
  ['Type', 'DividendType'],
  ['Paid', 'DividendDate'],
  ['Record', 'RecordDate'],
  ['Class code', 'VClassCode'],
  ['Type code', 'DividendTypeCode'],
  ['Class', 'VClass'],
  ['Type name', 'TypeName'],
  ['NAV price', 'NavPrice'],
  ['NAV date', 'NavDate'],
  ['1 week', 'OneWeek'],
  ['1 month', 'OneMonth'],
  ['3 months', 'ThreeMonth'],
  ['6 months', 'SixMonth'],
  ['1 year', 'OneYear'],
  ['3 years', 'ThreeYear'],
  ['5 years', 'FiveYear'],
]);
