import * as params from '@/core/constants/alerts';
import { C_V_MSX_FAO } from '@/core/constants/segments';
import { Global } from '@/core/Global';
import { GetExchangeName } from '@/trading/methods/segments';
import type { AlertTerms, PriceAlert } from './PriceAlert';

type AlertField = 'UseValue' | 'Remark' | 'InformAlertsVia' | 'Condition';
export type AlertErrors = Partial<Record<AlertField, string>>;

const text = (key: string): string => Global.dMsgMaster[key] ?? key;

const counted: number[] = [
  params.C_V_SETALERTS_LTQ,
  params.C_V_SETALERTS_BIDQTY,
  params.C_V_SETALERTS_OFFERQTY,
  params.C_V_SETALERTS_VOLUME,
  params.C_V_SETALERTS_VALUE,
  params.C_V_SETALERTS_OPENINTEREST,
];

const mseCurrency: string[] = ['FUTCUR', 'CUR', 'FUTINT', 'FUTIRF', 'OPTCUR'];

type Contract = Pick<PriceAlert, 'ScripData' | 'InstName' | 'Decimals'>;

/** The most decimals of its prices, and what is said of more. */
function decimalsRule({ ScripData, InstName, Decimals }: Contract): [most: number, text: string] {
  const segmentId = Number(ScripData.MktSegId);
  const exchange = GetExchangeName(segmentId);
  if (['NSECDS', 'BSECDS'].includes(exchange) || (exchange === 'MSE' && mseCurrency.includes(InstName))) {
    return [4, text('ZQML237')];
  }
  if (segmentId !== C_V_MSX_FAO) return [2, text('ZQML238')];
  const allowed = Decimals.length - 1;
  return [allowed, `Please enter price with ${allowed} decimal digits`];
}

/** Decimals of a value that is compared with a figure. */
export const decimalsOf = (firstParameter: number, contract: Contract): number =>
  counted.includes(firstParameter) ? 0 : decimalsRule(contract)[0];

function valueError(value: string, firstParameter: number, contract: Contract): string | undefined {
  // A number of another form, such as "1e3", the broker would read as something else.
  if (!/^-?[\d.]+$/.test(value) || !Number(value)) return 'Please Enter Valid User Value.';
  const [, decimals] = value.split('.');
  if (decimals !== undefined) {
    if (counted.includes(firstParameter)) return text('ZQML240');
    const [most, tooMany] = decimalsRule(contract);
    return decimals.length > most ? tooMany : undefined;
  }
  return value.length > (value.includes('-') ? 13 : 12) ? text('ZQML239') : undefined;
}

function remarkError(remark: string): string | undefined {
  if (remark === '') return text('ZQML225');
  if (remark.length > 15) return text('ZQML226');
  return /[$|:]/.test(remark) ? 'Characters [$ | :] not allowed in Remark' : undefined;
}

/** What the client has to change before the alert can be sent. */
export function findErrors(terms: AlertTerms, contract: Contract, isDuplicate: boolean): AlertErrors {
  const isTyped = terms.Param2 === params.C_V_SETALERTS_USEVALUE;
  return {
    UseValue: isTyped ? valueError(terms.UseValue, terms.Param1, contract) : undefined,
    Remark: remarkError(terms.Remark),
    Condition: isDuplicate ? text('ZQML258') : undefined,
    InformAlertsVia: terms.MsgMode === 0 ? text('ZQML242') : undefined,
  };
}

/** The figures of the day before that an alert can be compared with, and what is said where there is none. */
const previousFigures: Record<number, [figure: string, key: string] | undefined> = {
  [params.C_V_SETALERTS_PREVOPEN]: ['PrevOpen', 'ZQML227'],
  [params.C_V_SETALERTS_PREVHIGH]: ['PrevHigh', 'ZQML228'],
  [params.C_V_SETALERTS_PREVLOW]: ['PrevLow', 'ZQML229'],
  [params.C_V_SETALERTS_PREVCLOSE]: ['PrevClose', 'ZQML230'],
  [params.C_V_SETALERTS_PREVVOLUME]: ['PrevVolume', 'ZQML231'],
  [params.C_V_SETALERTS_PREVVALUE]: ['PrevValue', 'ZQML232'],
  [params.C_V_SETALERTS_52WEEKHIGH]: ['FiftyTwoWeekHigh', 'ZQML233'],
  [params.C_V_SETALERTS_52WEEKLOW]: ['FiftyTwoWeekLow', 'ZQML234'],
  [params.C_V_SETALERTS_PREVOI]: ['PrevOpenInterest', 'ZQML235'],
};

export type PreviousDay = Record<string, string | number | undefined>;

/** A comparison with a figure that the exchange doesn't have would never come true. */
export function missingFigure({ Param2 }: AlertTerms, figures: PreviousDay): string | undefined {
  const compared = previousFigures[Param2];
  if (!compared) return undefined;
  const value = Number(figures[compared[0]] ?? 0);
  return value === 0 || value === -1 ? text(compared[1]) : undefined;
}
