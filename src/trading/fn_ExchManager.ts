import { fn_HashTable } from '@/core/fn_HashTable';

/** What the client may do on each exchange; exists from login to logout. */
export class fn_ExchManager {
  /** By normal segment id, "ON" or "OFF": market data may be seen. */
  ExchangeAllowed = new fn_HashTable<string>();
  /** By normal segment id, "ON" or "OFF": orders may be placed. */
  LoginAllowed = new fn_HashTable<string>();
}
