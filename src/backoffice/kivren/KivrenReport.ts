import type { Page } from '@/core/lists/LoadedList';
import { logFailure } from '@/core/logFailures';
import type { Answer } from '@/core/request';
import { IsJSONStr } from '@/core/texts';
import { backOfficeConfiguration } from '../configuration/GetBackOfficeConfig';
import { ReportList } from '../report/ReportList';
import { KivrenBOService } from './KivrenBOService';

/** One element of an answer; every value is a text. */
export type Element = Record<string, string | undefined>;

export interface KivrenDescription<Row> {
  fileTag: string;
  report: Parameters<typeof KivrenBOService.ask>[1];
  /** What follows the client's id. */
  terms?: () => string[];
  note?: () => string;
  read(elements: Element[]): Row[];
}

/** A report that the app itself fetches from the vendor. */
export class KivrenReport<Row extends object> extends ReportList<Row> {
  constructor(private description: KivrenDescription<Row>) {
    super(description.fileTag);
  }

  override get note(): string {
    return this.description.note?.() ?? '';
  }

  protected async load(_page: number, signal: AbortSignal): Promise<Answer<Page<Row>> | undefined> {
    const { report, terms, read } = this.description;
    const [params] = (await backOfficeConfiguration()).KivrenBOParams;
    if (!params?.KivrenURL) return { failure: 'not sent' };
    try {
      const text = await KivrenBOService.ask(params, report, terms?.() ?? [], signal);
      if (text === undefined) return undefined;
      // Over HTTP/2 a status line has no words: what the vendor said is lost.
      if (text === '') return { failure: 'unreadable' };
      // He says in plain words that he has nothing.
      if (!IsJSONStr(text)) return { reply: { rows: [] } };
      return this.readAnswer(report, () => read((JSON.parse(text) as { result: Element[] }).result));
    } catch (error) {
      if (!signal.aborted) logFailure(error, report, this.fileTag);
      return { failure: 'unanswered' };
    }
  }
}
