/*
 * Polls a news feed and merges each answer into the headlines that are already on show. follow
 * loads at once and starts a timer; on each tick the inherited list reads again, which leads to
 * load. Address, interval and switch come from the configuration, and release has to be called to
 * end the polling.
 */
import { readMoment } from '@/core/days';
import { Global } from '@/core/Global';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { sortedBy } from '@/core/lists/sortedBy';
import { type Answer, askAddress } from '@/core/request';
import { settings } from '@/core/settings';

export interface NewsRow {
  Guid: string | number | undefined;
  NewsHeadline: string;
  Description: string;
  /** Milliseconds; `NaN` for a date that can't be read. */
  at: number;
}

interface Feed {
  items?: { date?: string; title?: string; description?: string; guid?: string | number }[];
}

const usualSeconds = 5;

/** Headlines as they come in, the newest first. What has come stays, also when the service forgets it. */
export class LiveNews extends LoadedList<NewsRow> {
  override readonly isOpenToAll = true;
  private timer: ReturnType<typeof setInterval> | undefined;

  /** Asks at once and then again and again, each time when the last answer is there. */
  follow(): void {
    // Ends an earlier timer first; otherwise a second call would leave two of them running, with
    // only the later one within reach of clearInterval.
    this.release();
    void this.doRefresh();
    if (!isOn()) return;
    // A missing or unreadable setting gives NaN, and NaN > 0 is false, so the usual 5 seconds
    // apply, as they do for 0 or less.
    const seconds = Number.parseInt(Global.dConfigMaster.KOVA_LIVESQUAWKNEWS_STREAM_INTERVAL ?? '', 10);
    // A tick that falls into a running request is skipped, so slow answers don't pile up.
    const askAgain = () => void (this.isWCFReqInProgress || this.readAgain());
    this.timer = setInterval(askAgain, (seconds > 0 ? seconds : usualSeconds) * 1000);
  }

  override release(): void {
    super.release();
    clearInterval(this.timer);
  }

  override identityOf({ Guid }: NewsRow): string {
    // The type is part of the identity: the number 7 and the text '7' are two different headlines.
    return `${typeof Guid} ${Guid}`;
  }

  protected override async load(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<NewsRow>> | undefined> {
    const address = Global.dConfigMaster.KOVA_LIVESQUAWK_URL || settings().liveNewsAddress;
    // Without the switch or an address the list is empty, not failed.
    if (!isOn() || !address) return { reply: { rows: [] } };
    const known = this.rowsOnShow;
    const answer = await askAddress<Feed>(address, { signal, forAnyone: true });
    if (!answer?.reply) return answer;
    const { items } = answer.reply;
    if (!Array.isArray(items)) return { failure: 'unreadable' };
    const rows = new Map(known.map((row) => [this.identityOf(row), row]));
    for (const { date = '', title = '', description = '', guid } of items) {
      const row = { Guid: guid, NewsHeadline: title, Description: description, at: readMoment(date) };
      const identity = this.identityOf(row);
      // A headline that is known keeps its first wording, even if the feed sends it again with
      // another text.
      if (!rows.has(identity)) rows.set(identity, row);
    }
    return { reply: { rows: sortedBy([...rows.values()], ({ at }) => at, -1) } };
  }
}

/**
 * Only the exact text 'ON' counts; a missing setting means off.
 */
const isOn = () => Global.dConfigMaster.KOVA_LIVESQUAWKNEWS_STREAM_ONOFF === 'ON';
