import { markRaw, reactive } from 'vue';
import { givenFor } from '@/channel/givenOrders';
import { changesExits, identityOf, isAbout } from '@/channel/orderIdentity';
import { refusalIn, refusalMark } from '@/channel/orderNotices';
import { fn_OnlineResponse, type OrderTerms } from '@/channel/records/fn_OnlineResponse';
import { C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST as answerToOrder } from '@/core/constants/messageCodes';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { keepUpToDate } from '@/core/lists/accountChanges';
import { brokerDay } from '@/core/newDay';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { whenSessionEnds } from '@/core/session';
import { newsInBook } from './newsInBook';
import { contractsOf } from './books/multiLeg/findMultiLegOrder';
import { signsOfChange } from './changedTerms';
import { learn } from './learn';
import { newsIn } from './newsInMessage';
import { takesOutcome, tellOfOrder } from './orderNews';
import { awaitsNews, isDone, type SentLine, type SentOrder } from './orderState';
import { doubtOf } from './resultTexts';

/**
 * The order sent last, as the result screen follows it. It outlives the form. While its screen is on show, or about
 * to be, nobody else tells what becomes of it.
 */
export const lastOrder = reactive<{ order: SentOrder | undefined; isOnShow: boolean }>({
  order: undefined,
  isOnShow: false,
});

/** Messages that take longer may have been missed: the order book is asked, and a few times again. */
const patience = 5_000;
const mostQuestions = 12;
/** So often is the book asked for an order in doubt once its result was left. */
const mostQuestionsAfterwards = 4;

interface Following {
  askBook(): Promise<void>;
  leave(): void;
}

/** The last one, and those before it that were in doubt. */
const followed = new Map<SentOrder, Following>();

/** `before` is the order that is changed, as it stood. */
export function followOrder(
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest,
  lines: readonly SentLine[],
  before?: OrderTerms,
): void {
  const identity = identityOf(request);
  for (const [earlier, { leave }] of followed) {
    // Who changes an order has seen what became of it.
    const isSame = earlier.clientOrderNumber === identity.clientOrderNumber;
    if (isSame || !awaitsNews(earlier)) leave();
  }
  const isChange = request.ModifyFlag === true;
  const hasRow = !('Leg1' in request) && !changesExits(identity);
  lastOrder.isOnShow = true;
  lastOrder.order = {
    ...identity,
    contracts: contractsOf(request),
    request: markRaw(request),
    isChange,
    signs: before && hasRow ? signsOfChange(request, before) : undefined,
    isToldChanged: false,
    lines,
    outcome: 'sending',
    failure: '',
    denial: '',
    refusal: '',
    trades: [],
    // What had traded before a change is not known here.
    leastTraded: isChange && 'Qty' in request ? numberOf(request.Qty) : 0,
    hasTradedInPart: false,
    messages: [],
    isOverdue: false,
    day: brokerDay(),
    isOfEarlierDay: false,
  };
  follow(lastOrder.order);
}

function follow(order: SentOrder): void {
  const questions = new Questions();
  let timesLeftAfterwards = mostQuestionsAfterwards;
  const askBook = inTurn(async () => {
    if (!followed.has(order) || isDone(order)) return;
    if (isOnShow(order)) timesLeftAfterwards = mostQuestionsAfterwards;
    else if (!awaitsNews(order) || timesLeftAfterwards-- <= 0) return;
    const news = await newsInBook(order, questions.newest());
    if (!news) return;
    const { outcome } = order;
    learn(order, news);
    const given = givenFor(order.request);
    if (given && order.isInBook) given.isHeardOf = true;
    if (order.outcome !== outcome && !isOnShow(order)) tellFailure(order);
  });
  const tokens = [
    Global.pubsub.subscribe('OLRES', (_topic, message) => {
      if (!concerns(order, message)) return;
      const news = newsIn(order, message);
      learn(order, news);
      if (!news.outcome) void askBook();
    }),
    Global.pubsub.subscribe('NewDay', () => {
      if (isDone(order) || order.outcome === 'notSent') return;
      learn(order, { isOfEarlierDay: order.day !== brokerDay() });
      void askBook();
    }),
  ];
  const stopRereading = keepUpToDate('AccountChanged', async () => {
    await askBook();
    // Most of what changes is about other orders.
    await new Promise((resolve) => setTimeout(resolve, patience));
  });
  let timesLeft = mostQuestions;
  const nextQuestion = setInterval(() => {
    if (!awaitsNews(order) || timesLeft-- === 0) return clearInterval(nextQuestion);
    order.isOverdue = true;
    void askBook();
  }, patience);
  const leave = () => {
    questions.drop();
    tokens.forEach((token) => Global.pubsub.unsubscribe(token));
    stopRereading();
    clearInterval(nextQuestion);
    followed.delete(order);
  };
  followed.set(order, { askBook, leave });
}

/** Does something once at a time. Whoever asks meanwhile gets it once more: the first may have begun too early. */
function inTurn(work: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | undefined;
  let next: Promise<void> | undefined;
  const start = () => {
    next = undefined;
    return (running = work().finally(() => (running = undefined)));
  };
  const startUnlessRunning = () => running ?? start();
  return () => (running ? (next ??= running.then(startUnlessRunning, startUnlessRunning)) : start());
}

/** Nothing became of the last one. */
export function forgetOrder(): void {
  if (lastOrder.order) followed.get(lastOrder.order)?.leave();
  lastOrder.order = undefined;
  lastOrder.isOnShow = false;
}

whenSessionEnds(() => {
  forgetOrder();
  followed.forEach(({ leave }) => leave());
});

const isOnShow = (order: SentOrder): boolean => lastOrder.isOnShow && lastOrder.order === order;

takesOutcome((message) => {
  const { order } = lastOrder;
  return !!order && isOnShow(order) && concerns(order, message);
});

/** The result is on show, perhaps again after a while. */
export function enterResult(): void {
  lastOrder.isOnShow = true;
  const { order } = lastOrder;
  if (order?.isOfEarlierDay) void followed.get(order)?.askBook();
}

/** The result screen does not open after all: what it was to tell is told where the client is. */
export function missResult(): void {
  lastOrder.isOnShow = false;
  const { order } = lastOrder;
  const given = order && givenFor(order.request);
  if (given) given.isRefusalTold = false;
  if (order) tellFailure(order);
}

function tellFailure(order: SentOrder): void {
  const { request, outcome, refusal, messages } = order;
  if (!['refused', 'notSent', 'unknown'].includes(outcome)) return;
  const reason = refusal || messages.at(-1) || 'the broker gave no reason';
  const message = {
    MsgCode: answerToOrder,
    MsgData: outcome === 'refused' ? refusalMark + reason : doubtOf(order),
    SubMsgCategory: outcome.toUpperCase(),
    Given: givenFor(request),
  };
  tellOfOrder(Object.assign(new fn_OnlineResponse(), message));
}

/** An order, its changes and its cancellation have one number, but each its own answer, update and refusal. */
function concerns(order: SentOrder, message: fn_OnlineResponse): boolean {
  const { MsgCode, Given, RequestType } = message;
  const isOwnKind = MsgCode === answerToOrder || RequestType === order.requestType;
  if (isOwnKind && Given) return Given.request === order.request;
  const isOfAnother = !!RequestType && RequestType !== order.requestType && !!refusalIn(message);
  return !isOfAnother && isAbout(order, message);
}
