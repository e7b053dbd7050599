/*
 * Shows offers in three stages, each under its own tab. The list keeps the current stage and uses
 * it to pick one of the vendor questions it was built with; a concrete screen supplies these
 * questions and the kind that completes the tab titles. Entering the screen refreshes the list and
 * leaving releases it.
 */
import type { Dictionary } from '@/core/Global';
import type { Answer } from '@/core/request';
import { TitledScreen } from '@/core/TitledScreen';
import { pageSize } from '../../vendor/pageSize';
import { vendor } from '../../vendor/vendor';
import { InformationList } from '../InformationList';

export type Stage = 'open' | 'forthcoming' | 'closed';

type Questions = ReturnType<typeof vendor>;
type Ask = (questions: Questions, page: number, count: number) => Promise<Answer<Dictionary[]> | undefined>;

export class Issues extends InformationList {
  protected override readonly ending = 'short page';

  constructor(private asks: Record<Stage, Ask>) {
    super();
  }
  stage: Stage = 'open';

  protected override ask(page: number, signal: AbortSignal) {
    return this.asks[this.stage](vendor(signal), page, pageSize());
  }
}

/** Shares that companies offer to the public, by how far the offer has come. */
export abstract class IssueWatch extends TitledScreen {
  /** What an offer is called. */
  abstract readonly kind: 'IPO' | 'FPO';
  abstract readonly issues: Issues;

  get tabs(): { id: Stage; title: string }[] {
    return [
      { id: 'open', title: `Open ${this.kind}` },
      { id: 'forthcoming', title: `Forth Coming ${this.kind}` },
      { id: 'closed', title: `Closed ${this.kind}` },
    ];
  }

  override entering(): void {
    super.entering();
    void this.issues.doRefresh();
  }

  leaving(): void {
    this.issues.release();
  }

  onSlideMove(stage: Stage): void {
    // The stage has to be set before the restart, because ask reads it to pick the question.
    this.issues.stage = stage;
    void this.issues.restart();
  }
}
