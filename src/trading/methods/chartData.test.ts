/*
 * Checks the expansion of compact charts against the real table of marks, the inflating of replies
 * against streams packed on the spot, and the two conditions for advanced charts. The last two
 * start on fake services, which also record what is logged.
 */
import { zlibSync } from 'fflate';
import { expect, it } from 'vitest';
import { chartMarks } from '@/core/chartMarks';
import { dictionary, Global } from '@/core/Global';
import { fn_HashTable } from '@/core/fn_HashTable';
import { startWithFakeServices } from '@/testing/fakeServices';
import { DecryptChartData, IsAdvancedChartAllowed, UnCompressData } from './chartData';

it('writes out what the chart service has made compact', () => {
  const rows = '1253178900=26500,+105,-20,50,12000000\r\n1253265300=26605,0,0,0,0\r\n1253351700=9,0,5,90,0';
  const compact = chartMarks.reduce((text, [mark, run]) => text.replaceAll(run, mark), rows);
  expect(compact.length).toBeLessThan(rows.length * 0.85);
  expect(DecryptChartData(compact)).toBe(rows);
  // Expanding all marks side by side shows that no run brings in a mark that a later pass would
  // expand again.
  const all = chartMarks.map(([mark]) => mark).join('');
  expect(DecryptChartData(all)).toBe(chartMarks.map(([, run]) => run).join(''));
  expect(new Set(all).size).toBe(28);
  // A mark that was a digit or a separator of the rows would also be replaced where it stands for
  // itself.
  expect(all).not.toMatch(/[\d+,=\r\n-]/);
});

it('inflates replies byte by byte and refuses damaged ones', () => {
  const services = startWithFakeServices();
  // 233 alone is not valid UTF-8, so "é" comes out only if each byte becomes one character.
  const packed = [...zlibSync(Uint8Array.from([97, 233, 99]))];
  expect(UnCompressData(packed)).toBe('aéc');
  // Flips one bit of the checksum that closes a zlib stream; the packed data itself stays intact.
  const damaged = [...packed.slice(0, -1), packed.at(-1)! ^ 1];
  for (const bytes of [damaged, packed.slice(0, 5), [], undefined, [...zlibSync(new Uint8Array())]]) {
    expect(UnCompressData(bytes)).toBeUndefined();
  }
  const lines = services.sent('LogError');
  expect(lines).toContain(
    'MESSAGE=A compressed reply without data|FUNCTIONNAME=DeCompressData|FILENAME=trTradingMethods|INFOFLAG=',
  );
});

it('allows advanced charts where both the broker and the client’s rights do', () => {
  startWithFakeServices();
  expect(IsAdvancedChartAllowed()).toBe(false);
  Global.dConfigMaster = Object.assign(dictionary(), { ADVANCE_CHART: 'Y' });
  expect(IsAdvancedChartAllowed()).toBe(true);
  // The configuration still says "Y" here, so it is the client's right with bit value "0" that
  // turns the charts off.
  const right = { Type: 'ADVCHARTS', nBitValue: '0', nAllowedSegment: '' };
  Global.User.ClientfacilityDic = new fn_HashTable({ ADVCHARTS: right });
  expect(IsAdvancedChartAllowed()).toBe(false);
});
