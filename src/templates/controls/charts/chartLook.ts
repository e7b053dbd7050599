import { ColorType, type DeepPartial, LineStyle, type TimeChartOptions } from 'lightweight-charts';

/** A canvas can't read the style sheet: these are the colours of the palette. */
const ground = '#050812';
const surface = '#151d2f';
const line = '#1f2940';
const quiet = '#93a0b8';
export const upColour = '#2fc98a';
export const downColour = '#ff6b62';

const guide = { color: quiet, style: LineStyle.Dashed, labelBackgroundColor: '#2a3855' };

/** The look of every chart. The licence of the library that draws it asks for its mark to be seen. */
export const chartLook = {
  layout: {
    background: { type: ColorType.Solid, color: ground },
    textColor: quiet,
    fontFamily: "'Inter Variable', system-ui, sans-serif",
    fontSize: 12,
    attributionLogo: true,
    panes: { separatorColor: line, separatorHoverColor: surface },
  },
  grid: { vertLines: { visible: false }, horzLines: { color: '#111829' } },
  crosshair: { vertLine: guide, horzLine: guide },
  rightPriceScale: { borderVisible: false, entireTextOnly: true },
  timeScale: { borderColor: line },
} satisfies DeepPartial<TimeChartOptions>;
