/*
 * Lists, for each back office vendor, the choices that its clients get, one string per section. A
 * section is told only by its position, so inserting or dropping a string shifts the meaning of
 * those after it. Inside a string "|" separates the choices and "=" the parts of a choice.
 */
import * as constants from '@/core/constants/backOffice';

/** A financial year ends in March; this one and the two before it can be asked for. */
const years = '3|3';
/**
 * The word as text, not a boolean, since the sections are joined strings.
 */
const on = 'True';
/**
 * flags(3) gives "True|True|True".
 */
const flags = (count: number) => Array(count).fill(on).join('|');

/**
 * The numbers tie a firm to its segments in the next constant: MCX=3 goes with Commodity=3. The
 * first Torvane pair below numbers Commodity 2, so the pairs cannot be mixed.
 */
const torvaneFirms = 'Equity=1|Derivatives=2|Commodity=3|Currency=4';
const torvaneSegments = 'NSE=1|BSE=1|NFO=2|MCX=3|CDS=4';

/** What each back office lets the clients choose, section by section. */
export const configurations: Record<string, string[]> = {
  [constants.C_S_BACKOFFICE_VENDOR_NORVEX]: [
    years,
    'B=BSE|F=NFO|M=MCX|N=NSE',
    flags(3),
    flags(5),
    flags(2),
    on,
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TAMBER]: [
    'N=NSE=Shares|B=BSE=Shares|M=MCX=Commodities',
    'Shares=EQUITY|Commodities=COMMODITY',
    'Shares=NSE,BSE,NFO|Commodities=MCX',
  ],
  [constants.C_S_BACKOFFICE_VENDOR_WJ]: [
    years,
    'All firms=ALL|Shares=NSE,BSE|Derivatives=NFO,MCX',
    flags(5),
    flags(6),
    flags(4),
    flags(3),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_OSKA]: [
    years,
    'EQUITY=Equity|COMMODITY=Commodity|ALL=Combined',
    'NSE=NSE=EQUITY|BSE=BSE=EQUITY|MCX=MCX=COMMODITY|ALL=All=ALL',
    '1204470000441701=Depository 4417=EQUITY|0=None=COMMODITY|ALL=All=ALL',
    flags(4),
    flags(4),
    flags(2),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TORVANE]: [
    years,
    'Equity=1|Commodity=2|Currency=3',
    'NSE=1|BSE=1|NFO=1|MCX=2|CDS=3',
    torvaneFirms,
    torvaneSegments,
    torvaneFirms,
    torvaneSegments,
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TRESKO]: [
    years,
    'NSE=N|BSE=B|NFO=F|MCX=M',
    flags(3),
    'ALL=ALL|Equity=EQUITY|Derivatives=DERIVATIVE|Commodity=COMMODITY',
  ],
  [constants.C_S_BACKOFFICE_VENDOR_QUORLEY]: [years],
  [constants.C_S_BACKOFFICE_VENDOR_KIVREN]: [],
};
