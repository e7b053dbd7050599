import { keyOf, type ScripId } from '@/channel/ScripMap';
import { C_S_MSGCAT_SCRIPALERT, C_V_TAG_SI_TEMPLATEID, C_V_TAG_USERCODE } from '@/core/constants';
import { Global } from '@/core/Global';
import type { LockName } from '@/core/instruct';
import { numberOf } from '@/core/numbers';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { whenSessionEnds } from '@/core/session';
import { AlertList, colourOf, colours, type ScripAlert } from './AlertList';
import { type AlertTerms, inQueue, type PriceAlert, readCells } from './PriceAlert';

/** Published on "ALERTRES" for each scrip whose alerts have changed. */
export interface AlertResponse {
  ScripDet?: ScripId;
  AlertColor?: string;
}

declare module '@/core/TopicBus' {
  interface Topics {
    ALERTRES: AlertResponse;
  }
}

/** The broker's number of a kind of condition. */
interface AlertCondition {
  PredefinedId: number;
  Param1: number;
  Operator: number;
  Param2: number;
}

type Condition = Pick<AlertTerms, 'Param1' | 'Operator' | 'Param2'>;

const isSameCondition = (one: Condition, other: Condition): boolean =>
  one.Param1 === other.Param1 && one.Operator === other.Operator && one.Param2 === other.Param2;

const menuId = '1020';

export const alertsTitle = (): string => Global.objMenuDisplayNames[menuId] || 'Alerts';

/** A scrip's alerts are changed one at a time. */
export const alertLock = (scrip: ScripId): LockName => `alert ${keyOf(scrip)}`;

/** The client's price alerts, kept for as long as the session lasts. The broker watches the market for them. */
class AlertStore {
  readonly pending = new AlertList('pending');
  readonly triggered = new AlertList('triggered');
  private conditions: Promise<readonly AlertCondition[] | undefined> | undefined;
  private listening: string[] = [];

  get ScripAlertList(): readonly ScripAlert[] {
    return this.pending.rowsOnShow;
  }

  get ScripAlertLogList(): readonly ScripAlert[] {
    return this.triggered.rowsOnShow;
  }

  /** Where the client finds them, as a message says it. */
  get place(): string {
    return `under “${alertsTitle()}”`;
  }

  /** Loads both lists, and again whenever an alert triggers, may have done so unheard or has expired overnight. */
  async InitializeAlertData(): Promise<void> {
    this.listen();
    const before = this.colourByScrip();
    await Promise.all([this.pending.readAgain(), this.triggered.readAgain()]);
    this.tellChanges(before);
  }

  /** The same; true once the alerts that wait are those of now. */
  async isReadAgain(): Promise<boolean> {
    await this.InitializeAlertData();
    return this.pending.isCurrent;
  }

  private listen(): void {
    if (this.listening.length > 0) return;
    const reload = () => void this.InitializeAlertData();
    this.listening = [
      Global.pubsub.subscribe('OLRES', (_topic, { SubMsgCategory }) => {
        if (SubMsgCategory === C_S_MSGCAT_SCRIPALERT) reload();
      }),
      Global.pubsub.subscribe('OrderUpdatesOn', reload),
      Global.pubsub.subscribe('NewDay', reload),
    ];
  }

  /** Forgets everything, as for the next client. */
  DestroyAlertData(): void {
    this.pending.clear();
    this.triggered.clear();
    this.conditions = undefined;
    this.listening.forEach((token) => Global.pubsub?.unsubscribe(token));
    this.listening = [];
  }

  /** What a scrip's alerts look like in a list: one that waits counts more than one that has triggered. */
  colourOf(scrip: ScripId): string | undefined {
    return (this.pending.entryOf(scrip) ?? this.triggered.entryOf(scrip))?.AlertColor;
  }

  /** The number under which the broker knows a condition; nothing when it has none, or did not answer. */
  async predefinedId(condition: Condition): Promise<number | undefined> {
    this.conditions ??= this.GetAlertConditions();
    const known = await this.conditions;
    if (!known) this.conditions = undefined;
    return known?.find((one) => isSameCondition(one, condition))?.PredefinedId;
  }

  private async GetAlertConditions(): Promise<readonly AlertCondition[] | undefined> {
    const fields: Field[] = [
      [C_V_TAG_USERCODE, Global.User.UserId],
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ];
    const answer = await request('trading', 'GetAlertConditions', fields, {
      read: (reply) =>
        readCells(reply).map(({ nPredefinedId, bParam1, bOperator, bParam2 }) => ({
          PredefinedId: Number(nPredefinedId),
          Param1: Number(bParam1),
          Operator: Number(bOperator),
          Param2: Number(bParam2),
        })),
    });
    return answer?.reply;
  }

  /** A second alert on the same would only say everything twice. */
  CheckDuplicateAlert(scrip: ScripId, terms: AlertTerms): boolean {
    const alerts = this.pending.entryOf(scrip)?.AlertDataList ?? [];
    return alerts.some(
      (alert) =>
        !alert.Triggered &&
        isSameCondition(alert, terms) &&
        numberOf(alert.UseValue) === numberOf(terms.UseValue),
    );
  }

  /** The broker has taken a new alert. */
  AddAlert(alert: PriceAlert): void {
    const { ScripData } = alert;
    const entry = this.pending.entryOf(ScripData);
    this.keep(ScripData, [...(entry?.AlertDataList ?? []), { ...alert, ...inQueue }]);
  }

  /** The broker has changed or removed an alert. */
  UpdateAlert(alert: PriceAlert, terms: Partial<PriceAlert>): void {
    this.replace(alert, [{ ...alert, ...terms, ...inQueue }]);
  }

  DeleteAlert(alert: PriceAlert): void {
    this.replace(alert, []);
  }

  private replace({ ScripData, QueryStampId }: PriceAlert, by: PriceAlert[]): void {
    const alerts = this.pending.entryOf(ScripData)?.AlertDataList ?? [];
    const isIt = (other: PriceAlert) => other.QueryStampId === QueryStampId;
    this.keep(
      ScripData,
      alerts.flatMap((other) => (isIt(other) ? by : other)),
    );
  }

  private keep(ScripData: ScripId, AlertDataList: PriceAlert[]): void {
    const { pending } = this;
    const entry = pending.entryOf(ScripData);
    const others = pending.rowsOnShow.filter((row) => row !== entry);
    const AlertColor = AlertDataList.length > 0 ? colourOf(AlertDataList) : colours.none;
    if (AlertDataList.length === 0) pending.replaceRows(others);
    else if (entry) Object.assign(entry, { AlertDataList, AlertColor });
    else pending.replaceRows([...others, { ScripData, AlertDataList, AlertColor }]);
    Global.pubsub.publish('ALERTRES', { ScripDet: ScripData, AlertColor } satisfies AlertResponse);
  }

  private colourByScrip(): Map<string, { scrip: ScripId; colour: string }> {
    const entries = [...this.ScripAlertLogList, ...this.ScripAlertList];
    return new Map(
      entries.map(({ ScripData, AlertColor }) => [
        keyOf(ScripData),
        { scrip: ScripData, colour: AlertColor },
      ]),
    );
  }

  private tellChanges(before: ReturnType<AlertStore['colourByScrip']>): void {
    const now = this.colourByScrip();
    for (const [key, { scrip, colour }] of now) {
      if (before.get(key)?.colour === colour) continue;
      Global.pubsub.publish('ALERTRES', { ScripDet: scrip, AlertColor: colour } satisfies AlertResponse);
    }
  }
}

export const Alerts = new AlertStore();

whenSessionEnds(() => Alerts.DestroyAlertData());
