import { keyOf, type ScripId, ScripMap } from '@/channel/ScripMap';
import { C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERCODE, C_V_TAG_USERID } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import type { Field } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { scripsOf } from '@/trading/scripDetails';
import { type PriceAlert, priceAlert, readCells } from './PriceAlert';

/** The alerts of one scrip. */
export interface ScripAlert {
  ScripData: ScripId;
  AlertDataList: PriceAlert[];
  /** The scrip, once its terms are known. */
  ScripObj?: fn_Scrip;
  /** "AlertClass-orange": waiting; "AlertClass-green": triggered. */
  AlertColor: string;
}

export const colours = {
  waiting: 'AlertClass-orange',
  triggered: 'AlertClass-green',
  none: 'AlertClass-black',
};

export const colourOf = (alerts: readonly PriceAlert[]): string =>
  alerts.some(({ Triggered }) => Triggered) ? colours.triggered : colours.waiting;

function byScrip(alerts: readonly PriceAlert[]): ScripAlert[] {
  const entries = new ScripMap<ScripAlert>();
  for (const alert of alerts) {
    const { ScripData } = alert;
    const entry =
      entries.get(ScripData) ?? entries.set(ScripData, { ScripData, AlertDataList: [], AlertColor: '' });
    entry.AlertDataList.push(alert);
    entry.AlertColor = colourOf(entry.AlertDataList);
  }
  return entries.values();
}

const requests = {
  pending: {
    method: 'GetAlertData',
    // This method goes by the user id where others want the code.
    fields: (): Field[] => [[C_V_TAG_USERCODE, Global.User.UserId]],
  },
  triggered: {
    method: 'GetAlertsLog',
    fields: (): Field[] => [
      [C_V_TAG_USERID, Global.User.UserId],
      [C_V_TAG_USERCODE, Global.User.UserCode],
    ],
  },
};

/** The client's price alerts by scrip: those that wait, or those that have triggered. They last as long as the session. */
export class AlertList extends LoadedList<ScripAlert> {
  constructor(private kind: keyof typeof requests) {
    super();
  }

  protected override async load(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<ScripAlert>> | undefined> {
    const { method, fields } = requests[this.kind];
    const template: Field = [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId];
    const answer = await request('trading', method, [...fields(), template], {
      signal,
      read: (reply) => byScrip(readCells(reply).map((cells) => priceAlert(cells, this.kind === 'triggered'))),
    });
    if (!answer?.reply) return answer;
    const rows = answer.reply;
    for (const row of rows) row.ScripObj = this.entryOf(row.ScripData)?.ScripObj;
    void this.nameScrips(rows, signal);
    return { reply: { rows } };
  }

  /** Until their terms are there the alerts show by symbol. An alert may outlive its contract. */
  private async nameScrips(entries: ScripAlert[], signal: AbortSignal): Promise<void> {
    const unnamed = entries.filter(({ ScripObj }) => !ScripObj).map(({ ScripData }) => ScripData);
    if (unnamed.length === 0) return;
    const answer = await scripsOf(unnamed, signal, { orExpired: true });
    for (const scrip of answer?.reply ?? []) {
      const entry = this.entryOf(scrip.ScripDet);
      if (entry) entry.ScripObj = scrip;
    }
  }

  /** The alerts are read together, wherever the client is. */
  protected override readByItself(): void {}

  override identityOf({ ScripData }: ScripAlert): string {
    return keyOf(ScripData);
  }

  /** Also while the alerts are read again. */
  entryOf(scrip: ScripId): ScripAlert | undefined {
    return this.rowsOnShow.find(({ ScripData }) => keyOf(ScripData) === keyOf(scrip));
  }

  /** Puts other entries in place of those on show. What is being read may be older: it is dropped. */
  replaceRows(rows: ScripAlert[]): void {
    this.clear();
    this.rows = rows;
    this.rearrange();
  }
}
