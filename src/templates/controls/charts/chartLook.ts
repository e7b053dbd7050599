import { ColorType, type DeepPartial, LineStyle, type TimeChartOptions } from 'lightweight-charts';
import { colourOf } from '@/core/colourOf';

/** The look of every chart. The licence of the library that draws it asks for its mark to be seen. */
export function chartLook() {
  const [quiet, line] = [colourOf('--quiet'), colourOf('--line')];
  const guide = { color: quiet, style: LineStyle.Dashed, labelBackgroundColor: colourOf('--chosen') };
  return {
    layout: {
      background: { type: ColorType.Solid, color: colourOf('--ground') },
      textColor: quiet,
      fontFamily: "'Inter Variable', system-ui, sans-serif",
      fontSize: 12,
      attributionLogo: true,
      panes: { separatorColor: line, separatorHoverColor: colourOf('--raised') },
    },
    grid: { vertLines: { visible: false }, horzLines: { color: `${line}80` } },
    crosshair: { vertLine: guide, horzLine: guide },
    rightPriceScale: { borderVisible: false, entireTextOnly: true },
    timeScale: { borderColor: line },
  } satisfies DeepPartial<TimeChartOptions>;
}
