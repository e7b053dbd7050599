/*
 * Feeds the same prices to a row with a viewer and to one without, on fake timers, and records
 * what the viewer is shown.
 */
import { expect, it, vi } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { fn_Scrip } from '@/core/fn_Scrip';
import { drawNextFrame } from './drawing';
import { fn_MWData } from './fn_MWData';
import { takePrice } from './takePrice';

it('a row is drawn once however many prices come, and loses the mark of a change when its price rests', () => {
  vi.useFakeTimers();
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 16));
  const [seen, hidden] = [new fn_MWData(new fn_Scrip()), new fn_MWData(new fn_Scrip())];
  const drawn: string[] = [];
  seen.viewers.add(() => drawn.push(`${seen.LTP} ${seen.PriceChangeCss}`));
  const quote = (row: fn_MWData, LTP: string) => {
    takePrice(row, Object.assign(new fn_MultiTouchLineResponse(), { LTP, ClosePrice: '100.00' }));
    drawNextFrame(row);
  };

  for (const price of ['101.00', '103.00', '102.00']) [seen, hidden].forEach((row) => quote(row, price));
  expect([drawn, hidden.LTP]).toEqual([[], '102.00']);
  // Covers the first pause of at most 80 ms and the 16 ms frame, yet ends before the mark can go.
  vi.advanceTimersByTime(200);
  expect(drawn).toEqual(['102.00 price-downtrend']);
  // The look 400 ms after the drawing only moves the row to `resting`; the next one, 400 ms later,
  // resets it and draws again.
  vi.advanceTimersByTime(5000);
  expect(drawn).toEqual(['102.00 price-downtrend', '102.00 price-normal']);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
