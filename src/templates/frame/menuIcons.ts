import * as icons from 'ionicons/icons';

const known: Record<string, string | undefined> = {
  market: icons.trendingUpOutline,
  orders: icons.receiptOutline,
  positions: icons.layersOutline,
  trades: icons.checkmarkDoneOutline,
  holdings: icons.briefcaseOutline,
  funds: icons.walletOutline,
  transfer: icons.swapHorizontalOutline,
  plans: icons.repeatOutline,
  tools: icons.calculatorOutline,
  reports: icons.documentTextOutline,
  alerts: icons.notificationsOutline,
  settings: icons.settingsOutline,
  help: icons.helpCircleOutline,
  chat: icons.chatbubblesOutline,
  link: icons.openOutline,
};

/** The picture of a menu entry: a known name, or the address of the broker's own. */
export function menuIcon(name: string): { icon?: string; src?: string } {
  return /[/.]/.test(name) ? { src: name } : { icon: known[name] ?? icons.ellipseOutline };
}
