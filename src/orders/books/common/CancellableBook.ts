import { shallowReactive } from 'vue';
import { isUnanswered } from '@/channel/givenOrders';
import type { OrderRequest } from '@/channel/orderIdentity';
import { whenSessionEnds } from '@/core/session';
import { Book } from './Book';

interface Cancellation {
  /** The class of the book: each numbers its orders by itself. */
  book: unknown;
  order: string;
  request: OrderRequest;
}

/** What the client has cancelled, until a book has been read after the broker's answer. It outlives his visit there. */
const underWay = shallowReactive(new Set<Cancellation>());
whenSessionEnds(() => underWay.clear());

/** A book whose orders can be cancelled, each by one cancellation at a time. */
export abstract class CancellableBook<Row extends object> extends Book<Row> {
  protected abstract isCancellable(row: Row): boolean;

  isCancelling(row: Row): boolean {
    const isOf = ({ book, order }: Cancellation) =>
      book === this.constructor && order === this.identityOf(row);
    return this.isCancellable(row) && [...underWay].some(isOf);
  }

  /** `send` gives back what it has sent. */
  protected cancel(row: Row, send: () => OrderRequest | undefined): void {
    if (this.isCancelling(row)) return;
    const request = send();
    if (request) underWay.add({ book: this.constructor, order: this.identityOf(row), request });
  }

  /** One that began before the answer may show the order as it was. If it fails, the client can at least try again. */
  override async readAgain(): Promise<void> {
    const answered = [...underWay].filter(({ request }) => !isUnanswered(request));
    await super.readAgain();
    const isOvertaken = !this.isCurrent && !this.hasFailed;
    if (!isOvertaken) answered.forEach((cancellation) => underWay.delete(cancellation));
  }
}
