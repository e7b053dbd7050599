import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';

/** The app on a phone or a tablet, as the chart page knows it. */
const productId = 21;

/** How the page shows a scrip: with all its tools, or small, as a quote has room for it. */
const modes = {
  adv: { name: 'ADVANCE', usual: '1$DAY', headsup: 'y' },
  basic: { name: 'BASIC', usual: '1$MIN', headsup: 'n' },
};

/** Where the outside chart page shows a scrip; nothing when the broker has configured no such page. */
export function chartPageAddress(
  { ScripDet }: fn_Scrip,
  mode: keyof typeof modes = 'adv',
): string | undefined {
  const { dConfigMaster: configured, User } = Global;
  if (!configured.APP_CHART_URL) return undefined;
  const { name, usual, headsup } = modes[mode];
  const [period, interval] = (configured[`CHART_IQ_${name}_PERIOD_INTERVAL`]?.toUpperCase() || usual).split(
    '$',
  );
  const parameters = {
    ver: 'v1',
    mode,
    pid: productId,
    mktsegid: ScripDet.MktSegId,
    tkn: ScripDet.Token,
    period,
    interval,
    style: configured[`APP_CHART_${name}_STYLE`],
    span: '',
    continuous: '',
    title: 'y',
    headsup,
    xaxis: 'y',
    yaxis: 'y',
    hdr: 'y',
    zoom: 'y',
    buysell: 'n',
    theme: configured.CHART_IQ_DISPLAY_THEME,
    group: 'g1',
    apikey: configured.APP_CHART_API_KEY,
    uid: User.QCToken && User.UserId,
  };
  const query = Object.entries(parameters).map(
    ([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`,
  );
  return configured.APP_CHART_URL + query.join('&');
}
