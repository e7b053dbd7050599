import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';

/** The app on a phone or a tablet, as the chart page knows it. */
const productId = 21;

/** Where the outside chart page shows a scrip; nothing when the broker has configured no such page. */
export function chartPageAddress({ ScripDet }: fn_Scrip): string | undefined {
  const { dConfigMaster: configured, User } = Global;
  if (!configured.APP_CHART_URL) return undefined;
  const [period = '1', interval = 'DAY'] = (
    configured.CHART_IQ_ADVANCE_PERIOD_INTERVAL?.toUpperCase() || '1$DAY'
  ).split('$');
  const parameters = {
    ver: 'v1',
    mode: 'adv',
    pid: productId,
    mktsegid: ScripDet.MktSegId,
    tkn: ScripDet.Token,
    period,
    interval,
    style: configured.APP_CHART_ADVANCE_STYLE,
    span: '',
    continuous: '',
    title: 'y',
    headsup: 'y',
    xaxis: 'y',
    yaxis: 'y',
    hdr: 'y',
    zoom: 'y',
    buysell: 'n',
    theme: configured.CHART_IQ_DISPLAY_THEME,
    group: 'g1',
    apikey: configured.APP_CHART_API_KEY,
    uid: User.UserId,
  };
  const query = Object.entries(parameters).map(
    ([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`,
  );
  return configured.APP_CHART_URL + query.join('&');
}
