/*
 * Feeds `readConfiguration` short texts in the form of several vendors and checks the lists, flags
 * and joined firms that come out. The clock is set by hand, since the financial year depends on
 * the day.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { readConfiguration } from './readConfiguration';

// Months count from 0, so this is the last hour of 31 March 2024, in local time. Only `Date` is
// replaced; timers stay real.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 31, 23), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

it('reads the lists and flags of a vendor, and the financial year that goes on', () => {
  // The "|" after NSE adds no entry. Only the exact word "True" switches a flag on, so "true" and
  // "TRUE" are read as false.
  const text = '3|3$BSE=BSE|NSE=NSE|$True|False|true$True|True|True|False|True$True|TRUE$False';
  const read = readConfiguration('NORVEX', text);
  expect(read.VendorConfig).toEqual([{ FinancialMonth: '3', YearsAllowed: '3', CurrentFinancialYear: 2023 }]);
  expect(read.NorvexPLExchanges.map(({ KovaExchange }) => KovaExchange)).toEqual(['BSE', 'NSE']);
  expect(read.NorvexPLColumns).toEqual([{ ToDate: true, Exchange: false, FinancialYear: false }]);
  expect(read.NorvexHSColumns).toEqual([{ ToDate: true, FinancialYear: false }]);
  // The same object is asked again after the clock has moved, which shows that the year is not
  // fixed at reading.
  vi.setSystemTime(new Date(2024, 3, 1));
  expect(read.VendorConfig[0]!.CurrentFinancialYear).toBe(2024);
});

it('takes value and name in the order of the vendor', () => {
  const oska = readConfiguration('OSKA', '3|1$EQ=Equity').OSKAFirmFilters[0];
  const weltaJorva = readConfiguration('WELTA-JORVA', '3|1$Equity=EQ').WJFirmFilters[0];
  expect(oska).toEqual({ OSKAFirmFilterValue: 'EQ', OSKAFirmFilterName: 'Equity' });
  expect(weltaJorva).toEqual({ WJFirmFilterValue: 'EQ', WJFirmFilterName: 'Equity' });
});

it('gives each firm its segments', () => {
  // No firm has index 9, so "Lost" must not turn up.
  const text = '3|1$Equity=1|Derivative=2|Currency=3$NSE=1|BSE=1|NFO=2|Lost=9';
  expect(readConfiguration('TORVANE', text).TorvaneLSDropDown).toEqual([
    { Firm: 'Equity', items: ['NSE', 'BSE'] },
    { Firm: 'Derivative', items: ['NFO'] },
    { Firm: 'Currency', items: [] },
  ]);
});

it('reads the address of a vendor who answers himself', () => {
  const [params] = readConfiguration('KIVREN', 'https://a.example/x|F|M|L|O|D|R1').KivrenBOParams;
  expect([params!.KivrenURL, params!.KivrenDemat, params!.KivrenRequestID]).toEqual([
    'https://a.example/x',
    'D',
    'R1',
  ]);
});
