import { markRaw } from 'vue';
import type { Dictionary } from '@/core/Global';
import { Questions } from '@/core/Questions';
import type { Answer } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { vendor } from '../vendor/vendor';

/** A list of the market-data vendor's on the home screen. It is asked for with each visit, and stays as it was then. */
export abstract class VendorList extends ScreenModel {
  state: 'loading' | 'failed' | 'empty' | 'filled' = 'loading';
  rows: readonly Dictionary[] = [];
  private questions = new Questions();

  Activate(): void {
    void this.load();
  }

  Deactivate(): void {
    this.questions.drop();
  }

  DestroyView(): void {
    this.Deactivate();
  }

  async load(): Promise<void> {
    this.state = 'loading';
    const answer = await this.ask(vendor(this.questions.newest()));
    if (!answer) return;
    this.rows = markRaw(answer.reply ?? []);
    this.state = answer.failure ? 'failed' : this.rows.length > 0 ? 'filled' : 'empty';
  }

  protected abstract ask(asked: ReturnType<typeof vendor>): Promise<Answer<Dictionary[]> | undefined>;
}

/** The indices of the world. */
export class GlobalIndices extends VendorList {
  protected ask = (asked: ReturnType<typeof vendor>) => asked.getWorldIndices();
}
