/** Digits in Indian groups, and otherwise as the broker writes them: "182310.00" as "1,82,310.00". */
export function grouped(text: number | string): string {
  const [number = '', ...rest] = String(text).split('.');
  if (!/^-?\d+$/.test(number)) return String(text);
  return [number.replace(/\B(?=(\d\d)+\d$)/g, ','), ...rest].join('.');
}
