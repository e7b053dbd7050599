/**
 * Lets only the newest reply to each kind of question through, once, and none once the form has moved on. Replies
 * come late and in any order; one for an earlier contract must never reach an order for this one.
 */
export class LatestReplies {
  private awaited = new Map<string, number>();
  private lastNumber = 0;

  only<Reply extends unknown[]>(
    question: string,
    take: (...reply: Reply) => void,
  ): (...reply: Reply) => void {
    const number = ++this.lastNumber;
    this.awaited.set(question, number);
    return (...reply) => {
      if (this.awaited.get(question) !== number) return;
      this.awaited.delete(question);
      take(...reply);
    };
  }

  isAwaited(question: string): boolean {
    return this.awaited.has(question);
  }

  /** Nothing that was asked so far is wanted any more, or nothing of these questions. */
  forget(...questions: string[]): void {
    if (questions.length === 0) this.awaited.clear();
    for (const question of questions) this.awaited.delete(question);
  }
}
