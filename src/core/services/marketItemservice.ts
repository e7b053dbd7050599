import type { fn_WCFComm } from '@/channel/fn_WCFComm';
import {
  C_S_CHANNEL_WCF,
  C_S_TAG_PAGENO,
  C_V_TAG_SCRIPTOKEN,
  C_V_TAG_SERIES,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_SYMBOL,
} from '../constants';
import { Global } from '../Global';
import { logFailures } from '../logFailures';
import { type Field, tagValues } from '../records';
import { type OnReply, request, type Service, startUpRequest, type WebServiceResponse } from '../request';
import { ConvertFromMappedSegmentIdToNormal } from '../segmentTable';
import { ViewGlobal } from '../ViewGlobal';
import type { ModalDialog } from './dialogs';

interface PreLoginExchange {
  ExchName: string;
  ExchangeDesc: string;
  InstrName: string;
  MarketSegmentId: number;
  MappedMarketSegmentId: number;
}

type Handler = Extract<keyof fn_WCFComm, `Handle${string}Request`>;

/** Prices, exchanges, symbol search and content pages for those who are not logged in. */
export class marketItemservice {
  private exchanges: PreLoginExchange[] = [];
  private channel: Promise<fn_WCFComm> | undefined;
  private policy: ModalDialog | undefined;

  constructor(private createChannel: () => Promise<fn_WCFComm>) {}

  /**
   * Asks for the exchanges while the masters are on their way. Rejects when either can't be had; a channel that fails
   * leaves the rest of the app working.
   */
  async Init(masters: Promise<void>): Promise<void> {
    const template = tagValues([[C_V_TAG_SI_TEMPLATEID, Global.DefaultSITemplate]]);
    const [reply] = await Promise.all([startUpRequest('LoadKovaDefaultExchanges', `${template}|`), masters]);
    void this.InitializeWCFComm();
    if (!reply.ResponseString) return;
    this.exchanges = reply.ResponseString.split('|')
      .map(readExchange)
      .filter((exchange) => exchange.MappedMarketSegmentId > 0);
    ViewGlobal.LocalStorage.set('EXCHINFOVER', Global.ModuleVersion.EXCINFO ?? '');
  }

  getExchanges(): PreLoginExchange[] {
    return this.exchanges;
  }

  sendTouchLineRequest = this.passTo('HandleTouchLineRequest');
  sendLTPTouchLineRequest = this.passTo('HandleLTPTouchLineRequest');
  sendBestFiveRequest = this.passTo('HandleBestFiveRequest');
  sendIndexInfoRequest = this.passTo('HandleMoreIndicesInfoRequest');
  sendTopGainerLoserRequest = this.passTo('HandleTopGainerRequest');
  sendMostActiveRequest = this.passTo('HandleMostActiveRequest');

  /** Searches scrips. What is found begins with the request id; nothing comes when the search has failed. */
  async loadSmartSymbolSearchForKova(
    text: string,
    requestId: number,
    pageId: number,
    signal?: AbortSignal,
  ): Promise<string | undefined> {
    const fields: Field[] = [
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId || 'HTML5'],
      [C_V_TAG_SYMBOL, text.replaceAll('=', '')],
      [C_S_TAG_PAGENO, pageId],
      ...searchedSegments(),
      [C_V_TAG_SERIES, requestId],
    ];
    const answer = await request('trading', 'GetUniversalLookUpForKova', fields, {
      signal,
      withoutToken: true,
    });
    return answer?.reply?.ResponseStatus ? this.unpackSearch(answer.reply) : undefined;
  }

  /** Only who searches needs the means to expand an answer. */
  private async unpackSearch({ ByteData, ResponseString }: WebServiceResponse): Promise<string | undefined> {
    if (Number(Global.dConfigMaster.CHART_COMPRESS_LEVEL) !== 5) return ResponseString;
    const { inflateToText } = await import('../inflate');
    return inflateToText(ByteData ?? []);
  }

  /** Shows the password policy; it is fetched once a run. */
  loadPasswordPolicyForApps(): void {
    this.loadPasswordPolicyTemplate();
    if (ViewGlobal.RootScope.PasswordPolicyData !== undefined) return this.showPasswordPolicy();
    void request('main', 'GetPasswordPolicyForApps', '', { forAnyone: true }).then((answer) =>
      this.callbakPasswordPolicy(answer?.reply ?? {}),
    );
  }

  /** A refusal is shown as an empty policy but not kept, so that the next opening asks again. */
  callbakPasswordPolicy(reply: WebServiceResponse): void {
    if (reply.ResponseStatus) ViewGlobal.RootScope.PasswordPolicyData = reply.ResponseString ?? '';
    this.showPasswordPolicy();
  }

  loadPasswordPolicyTemplate(): void {
    this.policy ??= ViewGlobal.ModalDialog.fromTemplateUrl('PasswordPolicy', { scope: ViewGlobal.RootScope });
    ViewGlobal.RootScope.modalPasswordPolicy = this.policy;
  }

  loadMembershipDetails = content('GetBrokerInformationDetailsApps');
  loadExchangeTimeDetails = content('GetMarketTimingsDetailsApps');
  loadAboutUsDetails = content('GetAboutUsDetailsApps');
  loadTermsConditionDetails = content('GetTermsConditionApps');
  loadPolicyDetails = content('GetClientPolicyApps');
  loadBranchLocatorDetails = content('GetBranchDetailsForApp');
  loadExchangeLinksDetails = content('GetExchangeLinksForApp');
  loadEqSIPDisclaimer = content('GetEqSIPDisclaimer', 'plans');

  async InitializeWCFComm(): Promise<void> {
    this.channel = this.createChannel();
    (await this.channel).Initilize(C_S_CHANNEL_WCF);
  }

  /** Requests wait for the channel, which is still on its way when the first screen opens. */
  private passTo(handler: Handler): (request: unknown) => void {
    return (request) =>
      void this.channel?.then(
        (channel) => channel[handler](request as never, channel),
        () => undefined,
      );
  }

  private showPasswordPolicy(): void {
    this.policy?.show();
    ViewGlobal.Progress.hideLoader();
  }
}

logFailures(marketItemservice, 'marketItemservice', { Init: { throws: true } });

/** A page of content: asked for without a session, and handed over as it comes. */
function content(method: string, service: Service = 'main') {
  return async (callback: OnReply, onFailure?: () => void): Promise<void> => {
    const answer = await request(service, method, '', { forAnyone: true, read: callback });
    if (answer?.failure) onFailure?.();
  };
}

function readExchange(record: string): PreLoginExchange {
  const [ExchName = '', ExchangeDesc = '', mapped = '', InstrName = ''] = record.split('$');
  const MappedMarketSegmentId = Number.parseInt(mapped, 10);
  const MarketSegmentId = ConvertFromMappedSegmentIdToNormal(MappedMarketSegmentId);
  return { ExchName, ExchangeDesc, InstrName, MarketSegmentId, MappedMarketSegmentId };
}

/** A logged-in client searches in the segments that this kind of device may show. */
function searchedSegments(): Field[] {
  const { QCToken, ClientfacilityDic, ExchangeAllowedValDict } = Global.User;
  if (!QCToken || !ClientfacilityDic) return [];
  const device = ClientfacilityDic.getItem(Global.DeviceType);
  if (!device) return [[C_V_TAG_SCRIPTOKEN, ExchangeAllowedValDict]];
  return String(device.nBitValue) === '1' ? [[C_V_TAG_SCRIPTOKEN, device.nAllowedSegment]] : [];
}
