/*
 * Names each question to the market-data vendor and gives the pieces of its address and the place
 * of its records in the reply. Nothing is sent from here: `vendor` makes a function of each entry,
 * under the entry's name and with the arguments of its `path`, and hands both parts to
 * `askVendor`. The pieces are told apart by position, so an omitted one is filled with `any` or a
 * usual count instead of being left out, and helpers such as `dated` and `paged` write the orders
 * that several questions share. Entries with `keptIn` are answered from `Global` once a list with
 * rows stands there.
 */
import { C_S_HALF_YEARLY, C_S_QUARTERLTY, C_S_YEARLY } from '@/core/constants';
import { pageSize } from './pageSize';
import {
  always,
  any,
  betweenDays,
  type Count,
  dated,
  issues,
  ofCompany,
  ofExchange,
  paged,
  query,
  statement,
  usualCount,
} from './query';

/**
 * Path and list belong together, since the vendor names the list differently for each period.
 * `getCompanyResults` looks up both with the same fallback, so an unknown kind asks for quarterly
 * results and also reads the quarterly list; the quarterly entry must therefore stay. For example,
 * ("Half-Yearly", "7", "6", "C") gives Half-Yearly-Results/7/6/C, read from
 * `HalfYearlylist?.HalfYearly`. The names are the vendor's own words, so correcting their spelling
 * here would ask for or read something else.
 */
const results: Record<string, { path: string; list: string } | undefined> = {
  [C_S_QUARTERLTY]: { path: 'Quarterly-Results', list: 'quarterlrsltlist?.quarterlrslt' },
  [C_S_HALF_YEARLY]: { path: 'Half-Yearly-Results', list: 'HalfYearlylist?.HalfYearly' },
  [C_S_YEARLY]: { path: 'Yearly-Results', list: 'Yearlylist?.YearlyResult' },
};

/** All that can be asked of the market-data vendor besides prices. */
export const queries = {
  getIndexInfo: query(undefined, (exchange: string) => ['indices-info', exchange.toLowerCase()]),
  getIndexConstituents: query('stocklist?.stock', (exchange: string, group: string) => [
    'Index-Constituents',
    exchange.toLowerCase(),
    group,
    100,
  ]),

  getAnnouncements: query(
    (exchange: string, _page: number) => `${exchange}annoucementlist?.${exchange}annoucement`,
    (exchange, page) => ['Announcement', exchange || any, page, pageSize()],
  ),
  getBoardMeetings: query('BoardMeetingList?.boardmeeting', (exchange: string, page: number) => [
    'Board-Meetings',
    exchange,
    page,
    pageSize(),
  ]),
  getForthComingResults: query('ForthcomingResultlist?.ForthcomingResult', paged('Forthcoming-results')),
  getChangeOfName: query('changeofnamelist?.changeofname', always('Change-of-Name', '')),
  getDelistedShares: query('delistedsharelist?.delistedshare', paged('De-Listed-Shares')),
  /** `period` is "today", "week" or "month"; `kind` "Dividend", "Bonus", "Split" or "Rights". */
  getCACalendar: query(
    'CorporateActionCalanderList?.CorporateActionCalander',
    (period: string, kind: string, page: number, count?: Count) => [
      'Corporate-Action-Calander',
      period,
      kind,
      page,
      count || usualCount,
    ],
  ),
  getBulkDeals: query('stocklist.stock', ofExchange('Bulk-Deals')),
  getBlockDeals: query('stocklist.stock', ofExchange('Block-Deals')),

  getCompanyListingInformation: query('compbackgroundlist?.compbackground', ofCompany('compbackground', 4)),
  getCompanyAddress: query('compbackgroundlist?.compbackground', ofCompany('compbackground', 2)),
  /** `kind` "1" is who the company is, "2" its addresses, "3" its registered name, "4" where it is listed. */
  getCompanyBackground: query('compbackgroundlist?.compbackground', (company: string, kind: Count) => [
    'compbackground',
    company,
    kind,
  ]),
  getKeyPersonalInfo: query(
    'boardOfdirectorslist?.boardOfdirectors',
    ofCompany('Board-Of-Directors', any, any),
  ),
  getCompanyBoardOfDirectors: query(
    'boardOfdirectorslist?.boardOfdirectors',
    ofCompany('Board-Of-Directors'),
  ),
  getCompanyChangeOfName: query(undefined, ofCompany('Change-of-Name-Companywise')),
  getCompanySectorInfo: query(
    'ListingInformationlist2?.ListingInformation2',
    ofCompany('company-listing-information'),
  ),
  /** One row a line of the statement, with a value for each period, as "Year202612". */
  getCompanyResults: query(
    (kind: string, _company: string, _count: Count, _type: string) =>
      (results[kind] ?? results[C_S_QUARTERLTY]!).list,
    (kind, company, count, type) => [(results[kind] ?? results[C_S_QUARTERLTY]!).path, company, count, type],
    { logName: 'getCompanyQuaterlyResults' },
  ),
  /** One row a line, with a value for each year, as "y202603". */
  getCompanyBalanceSheet: query('BalanceSheetlist?.balancesheet', statement('BalanceSheet')),
  getCompanyProfitLoss: query('proftandlosslist?.proftandloss', statement('proftandloss')),
  /** One row a year, named by `yrc`. */
  getCompanyFinancialRatio: query('FinancialRatiolist?.FinancialRatio', statement('FinancialRatio')),
  getFinancialRatio: query('FinancialRatiolist?.FinancialRatio', ofCompany('FinancialRatio')),
  getShareHoldingPattern: query('shareholdinglist?.shareholding', ofCompany('shareholdingpattern-brief')),
  getCompanyMFHolding: query(
    'CompanyWiseHoldingList?.CompanyWiseHolding',
    (company: string, count: Count) => ['company-wise-mf-holdings', company, count],
  ),

  getBookCloser: query(
    'BookCloserList.BookCloser',
    (company: string, from: string, to: string, page: number, count?: Count) => [
      ...betweenDays('Book-Closer')(company, from, to),
      page,
      count || any,
    ],
  ),
  getAGM: query(undefined, (company: string, from: string, to: string, page: number, count?: Count) => [
    ...betweenDays('AGM')(company, from, to),
    page,
    count || usualCount,
  ]),
  getEGM: query(undefined, (company: string, from: string, to: string, _page: number, count?: Count) =>
    dated('EGM')(company, from, to, count),
  ),
  getBoardMeeting: query(undefined, dated('BoardMeeting')),
  getMergerDemergers: query('MergerDemergerslist.MergerDemergers', betweenDays('Merger-Demergers')),
  getDividend: query(undefined, dated('Dividend')),
  getBonus: query(undefined, dated('Bonus')),
  getSplits: query(undefined, dated('Splits')),
  getRights: query(undefined, dated('rights')),
  getResults: query(undefined, dated('Results')),
  getBuyBack: query(undefined, betweenDays('Buy-Back')),
  getAdvanceBonus: query(undefined, always('Advance-Bonus')),

  getOIvsVolume: query(undefined, (instrument?: string, symbol?: string, order?: string, count?: Count) => [
    'OI-Volume',
    instrument || any,
    order || any,
    symbol || any,
    any,
    count || usualCount,
  ]),
  /** `kind` is "premium" or "discount". */
  getPremiumDiscount: query(
    'premiumdiscountList?.premiumdiscount',
    (kind?: string, instrument?: string, count?: Count) => [
      'premium-discount',
      kind || any,
      instrument || any,
      count || usualCount,
    ],
  ),
  getPutCallRatio: query('putcallratioList.putcallratio', (symbol: string, expiry: string) => [
    'Pull-Call-Ratio',
    symbol,
    expiry,
    '',
  ]),

  getSectorList: query('SectorList.Sector', always('Sector-List', any, any), { keptIn: 'CMOTSectorList' }),
  getSectorWiseNews: query('SectorNewsList.SectorNews', (sector: string, page: number, count?: Count) => [
    'Sector-Wise-News',
    sector || any,
    page,
    count || usualCount,
  ]),
  /** One record at most. */
  getSectorWiseNewsDetails: query(
    'SectorNewsDetailsList.SectorNewsDetails',
    ofCompany('Sector-Wise-News-details'),
  ),
  getMFInvestment: query('mfinvestmentlist.mfinvestment', always('MF-Investment')),
  getFIIInvestment: query('fiiinvestmentlist.fiiinvestment', always('FII-Investment')),
  getDIIInvestment: query('Diiinvestmentlist.Diiinvestment', always('DII-Investment')),

  getMFHouse: query('amclist.amc', always('Fund-House', any, any), { keptIn: 'CMOTMFHouseList' }),
  getMFCategory: query('schemescategorylist.category', always('Category', any, any), {
    keptIn: 'CMOTMFCategoryList',
  }),
  /** All schemes of the house, unless a page of them is asked for. */
  getMFSchemeMaster: query(
    'schemelist.scheme',
    (house: string, scheme?: string, page?: number, size?: Count) => [
      'Scheme-Master',
      house,
      scheme || any,
      page || 1,
      size || 1000,
    ],
  ),
  getMFSchemeHolding: query(undefined, ofCompany('MF-Scheme-Holding')),
  getMFSchemeNAVDetails: query(
    'schemelist.scheme',
    (scheme: string, house?: string, category?: string, count?: Count) => [
      'Scheme-NAV-Details',
      house || any,
      category || any,
      scheme,
      count || usualCount,
    ],
  ),
  getMFSchemePerformance: query(
    'schemelist.scheme',
    (house?: string, category?: string, scheme?: string, count?: Count, period?: string, order?: string) => [
      'Scheme-Performance',
      house || any,
      category || any,
      scheme || any,
      period || 'Oneweek',
      order || 'desc',
      count || usualCount,
    ],
  ),
  getMFDividendDetails: query(
    'schemelist.scheme',
    (house?: string, scheme?: string, category?: string, count?: Count) => [
      'Dividend-Details',
      house || any,
      scheme || any,
      category || any,
      count || usualCount,
    ],
  ),

  getForex: query(undefined, always('Forex')),
  getOtherMarketsData: query(undefined, always('Other-markets-data')),
  getWorldIndices: query('worldindiceslist?.worldindices', always('World-Indices')),

  getOpenIPO: query('companylist?.company', issues('Open-IPOs')),
  getForthComingIPO: query('companylist?.company', issues('ForthComing-IPOs')),
  getClosedIPO: query('companylist?.company', issues('Closed-IPO')),
  getOpenFPO: query('companylist?.company', issues('Open-FPO')),
  getForthComingFPO: query('companylist?.company', issues('ForthComing-FPO')),
  getClosedFPO: query('companylist?.company', issues('Closed-FPO')),
  /** `kind` is "open", "close" or "forth". */
  getOFS: query(undefined, (kind: string, count?: Count) => ['OFS', kind, count || usualCount]),
};
