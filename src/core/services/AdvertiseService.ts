import { Global } from '../Global';
import { logFailures } from '../logFailures';
import { request, type WebServiceResponse } from '../request';
import { ViewGlobal } from '../ViewGlobal';
import type { ModalDialog } from './dialogs';

interface Showings {
  Time: string;
  Count: number;
}

const storageKey = 'Advertise';
const defaultPage = 'Ad1.html';

const wholeNumber = (key: string) => Number.parseInt(Global.dConfigMaster[key] ?? '', 10) || 0;

/** Shows the broker's advertisement once a run, at most so many times a day as the server says. */
export class AdvertiseService {
  private requested = false;
  private due = false;
  private modal: ModalDialog | undefined;

  /** No advertisement has been asked for in this run. */
  ShowAdvertise(): boolean {
    return !this.requested;
  }

  displayAdvertise(): void {
    const times = wholeNumber('KOVA_ADVERTISE_TIMES');
    const delay = wholeNumber('KOVA_ADVERTISE_DELAY');
    const showing = this.countShowing(times);
    if (showing === undefined || times === 0 || delay === 0) return;
    this.loadAdvertiseTemplate();
    void this.getAdvertise(pageOf(showing));
    setTimeout(() => this.openAdvertise(), delay * 1000);
  }

  async getAdvertise(page: string): Promise<void> {
    this.requested = true;
    const answer = await request('main', 'GetAdvertiseForApps', page, { forAnyone: true });
    if (answer?.reply) this.advertiseCallBack(answer.reply);
  }

  advertiseCallBack(reply: WebServiceResponse): void {
    ViewGlobal.RootScope.AdvertiseData = reply.ResponseString ?? '';
    if (this.due) this.openAdvertise();
  }

  loadAdvertiseTemplate(): void {
    this.modal ??= ViewGlobal.ModalDialog.fromTemplateUrl('Advertise', { scope: ViewGlobal.RootScope });
    ViewGlobal.RootScope.modalAdvertise = this.modal;
  }

  /** Opens as soon as there is something to show, if the client is still there to see it. */
  openAdvertise(): void {
    this.due = true;
    if (ViewGlobal.RootScope.AdvertiseData && Global.User.QCToken) this.modal?.show();
  }

  /** Which showing of the day this would be; nothing once the day's showings are used up. */
  private countShowing(times: number): number | undefined {
    const stored = ViewGlobal.LocalStorage.getObject<Showings>(storageKey);
    const sameDay = !!stored && new Date(stored.Time).toDateString() === new Date().toDateString();
    const count = sameDay && stored.Count > 0 ? stored.Count + 1 : 1;
    if (count > 1 && count > times) return undefined;
    const Time = count > 1 ? stored!.Time : new Date().toISOString();
    ViewGlobal.LocalStorage.setObject(storageKey, { Time, Count: count });
    return count;
  }
}

logFailures(AdvertiseService, '', { displayAdvertise: { name: 'AdvertiseService' } });

function pageOf(showing: number): string {
  const pairs = (Global.dConfigMaster.KOVA_ADVERTISE_PAGES ?? '').split(',').map((pair) => pair.split('='));
  return pairs.find(([number]) => Number(number) === showing)?.[1] ?? defaultPage;
}
