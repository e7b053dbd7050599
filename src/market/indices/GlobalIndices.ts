import { markRaw } from 'vue';
import type { WorldIndex } from '@/channel/vendorFeed';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';

/** The indices of the world, as the market-data vendor has them. */
export class GlobalIndices extends ScreenModel {
  state: 'loading' | 'failed' | 'empty' | 'filled' = 'loading';
  CMOTGlobalIndices: readonly WorldIndex[] = [];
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
    const reply = await Global.CMOTSService?.getWorldIndices().catch(() => undefined);
    if (signal.aborted) return;
    this.CMOTGlobalIndices = markRaw([reply?.worldindiceslist?.worldindices ?? []].flat());
    this.state = !reply ? 'failed' : this.CMOTGlobalIndices.length > 0 ? 'filled' : 'empty';
  }
}

logFailures(GlobalIndices, 'tr_MarketMain');
