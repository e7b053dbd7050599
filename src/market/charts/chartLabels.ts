const weekdays = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];
const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

const twoDigits = (value: number) => String(value).padStart(2, '0');

const parts: Record<string, (date: Date) => string> = {
  a: (date) => weekdays[date.getDay()]!,
  d: (date) => twoDigits(date.getDate()),
  b: (date) => months[date.getMonth()]!,
  y: (date) => twoDigits(date.getFullYear() % 100),
  Y: (date) => String(date.getFullYear()),
  H: (date) => twoDigits(date.getHours()),
  M: (date) => twoDigits(date.getMinutes()),
  S: (date) => twoDigits(date.getSeconds()),
};

/** Writes a time as a mask such as "%d %b %y" says, on the device's clock. */
export const timeLabel = (date: Date, mask: string): string =>
  mask.replace(/%([adbyYHMS])/g, (_part, name: string) => parts[name]!(date));

/** Writes a price as ",.2f" says: with so many decimals, and commas between groups of three digits. */
export function priceLabel(price: number, mask: string): string {
  const decimals = Number(/\.(\d)f/.exec(mask)?.[1] ?? 2);
  const [whole = '', fraction] = price.toFixed(decimals).split('.');
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
  return fraction ? `${grouped}.${fraction}` : grouped;
}
