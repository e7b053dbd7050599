import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { ParamsRecord } from './indicatorRecords';

/** Indicators under a name, which a client can put onto any chart. */
export interface IndicatorTemplate {
  /** In capitals. */
  Name: string;
  IndicatorList: ParamsRecord[];
}

const expiry = 'Thu, 31 Dec 2050 12:00:00 UTC';
const entryName = () => `${Global.User.UserId}_IndicatorTemplates`;

function readCookie(name: string): string | undefined {
  const entry = document.cookie.split(';').find((text) => text.trimStart().startsWith(`${name}=`));
  return entry?.trimStart().slice(name.length + 1);
}

const createCookie = (name: string, value: string, expires = expiry) =>
  (document.cookie = `${name}=${value}; expires=${expires}; path=/`);

function isTemplate(value: unknown): value is IndicatorTemplate {
  const { Name, IndicatorList } = (value ?? {}) as Partial<IndicatorTemplate>;
  return typeof Name === 'string' && Array.isArray(IndicatorList);
}

/** An entry of an earlier version is plain text; one that holds a "%" of its own is not encoded either. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The client's own templates; what can't be read is passed over. */
export function readTemplates(): IndicatorTemplate[] {
  const name = entryName();
  const text = ViewGlobal.LocalStorage.get(name) || readCookie(name);
  if (!text) return [];
  try {
    const list = JSON.parse(decoded(text)) as unknown;
    if (!Array.isArray(list)) throw new Error('The indicator templates are no list');
    return list.filter(isTemplate);
  } catch (error) {
    logFailure(error, 'readTemplates', 'hchart_c_ChartViews');
    return [];
  }
}

/** A browser drops a cookie that is large, or that stands in a page of another site: then the device keeps them. */
export function keepTemplates(templates: readonly IndicatorTemplate[]): void {
  const name = entryName();
  const text = encodeURIComponent(JSON.stringify(templates));
  createCookie(name, text);
  if (readCookie(name) === text) return ViewGlobal.LocalStorage.remove(name);
  createCookie(name, '', 'Thu, 01 Jan 1970 00:00:00 UTC');
  ViewGlobal.LocalStorage.set(name, text);
}
