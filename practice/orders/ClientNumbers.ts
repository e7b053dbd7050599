import type { Client } from '../accounts/clients';
import type { Order } from './orders';

/** The numbers that clients give their instructions. Each stands for one, however often a network brings it. */
export class ClientNumbers {
  private instructions = new Map<string, Order | undefined>();
  private highest = new Map<Client, number>();

  isNew(client: Client, number: string): boolean {
    return !this.instructions.has(keyOf(client, number));
  }

  orderOf(client: Client, number: string): Order | undefined {
    return this.instructions.get(keyOf(client, number));
  }

  note(client: Client, number: string, order?: Order): void {
    this.instructions.set(keyOf(client, number), order);
    this.highest.set(client, Math.max(Number(number) || 0, this.last(client)));
  }

  /** The app goes on from here at the next login. */
  last(client: Client): number {
    return this.highest.get(client) ?? 0;
  }
}

const keyOf = ({ userId }: Client, number: string): string => `${userId}:${number}`;
