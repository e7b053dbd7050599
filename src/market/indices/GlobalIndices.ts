import { markRaw } from 'vue';
import type { Dictionary } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { vendor } from '../vendor/vendor';

/** The indices of the world, as the market-data vendor has them. */
export class GlobalIndices extends ScreenModel {
  state: 'loading' | 'failed' | 'empty' | 'filled' = 'loading';
  CMOTGlobalIndices: readonly Dictionary[] = [];
  private questions = new Questions();

  Activate(): void {
    void this.GetCMOTGlobalIndices();
  }

  Deactivate(): void {
    this.questions.drop();
  }

  DestroyView(): void {
    this.Deactivate();
  }

  async GetCMOTGlobalIndices(): Promise<void> {
    const signal = this.questions.newest();
    if (this.state !== 'filled') this.state = 'loading';
    const answer = await vendor(signal).getWorldIndices();
    if (!answer) return;
    this.CMOTGlobalIndices = markRaw(answer.reply ?? []);
    this.state = answer.failure ? 'failed' : this.CMOTGlobalIndices.length > 0 ? 'filled' : 'empty';
  }
}

logFailures(GlobalIndices, 'tr_MarketMain');
