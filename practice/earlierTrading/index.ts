import type { Broker } from '../broker';
import { busyDay } from './busyDay';
import { usualDay } from './usualDay';

/** What the clients have done before they log in: orders of today, and what earlier days left them. */
export function placeEarlierOrders(broker: Broker): void {
  const clientOf = (userId: string) => broker.clients.find((client) => client.userId === userId)!;
  usualDay(broker, clientOf('AB1234'));
  busyDay(broker, clientOf('MN2468'));
}
