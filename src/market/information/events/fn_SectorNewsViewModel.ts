/*
 * Lists the news of one sector and loads the story of a headline when it is opened. The news need
 * a sector code, so the sectors are fetched before the first page and the first of them is
 * selected; later pages and other choices reuse them. Stories are asked for apart from the list,
 * under a key of their own.
 */
import type { Dictionary } from '@/core/Global';
import type { Answer } from '@/core/request';
import { pageSize } from '../../vendor/pageSize';
import { vendor } from '../../vendor/vendor';
import { InformationList } from '../InformationList';

type Story = { state: 'loading' | 'failed' | 'empty' } | { state: 'filled'; record: Dictionary };

export class fn_SectorNewsViewModel extends InformationList {
  Sectors: Dictionary[] = [];
  /** The code of the sector whose news are on show. */
  SelSector = '';
  /** What the open headline is about. */
  SectorNewsDetails: Story = { state: 'loading' };

  override enter(): Promise<void> {
    // An empty list makes ask fetch the sectors again and select the first, whatever was selected
    // before.
    this.Sectors = [];
    return super.enter();
  }

  SectorChange(code: string): void {
    this.SelSector = code;
    void this.restart();
  }

  /** The sectors come first; without them there is nothing to ask for. */
  protected override async ask(page: number, signal: AbortSignal): Promise<Answer<Dictionary[]> | undefined> {
    if (this.Sectors.length === 0) {
      const sectors = await vendor(signal).getSectorList();
      // Sectors stays empty here, so the next attempt begins with the sectors again.
      if (signal.aborted || !sectors?.reply || sectors.reply.length === 0) return sectors;
      this.Sectors = sectors.reply;
      this.SelSector = this.Sectors[0]!.sect_code ?? '';
    }
    return vendor(signal).getSectorWiseNews(this.SelSector, page, pageSize());
  }

  ViewNewsDetails(row: Dictionary): void {
    this.details.toggle(row);
    if (this.details.row) void this.loadDetails(row);
  }

  async loadDetails(row: Dictionary): Promise<void> {
    this.SectorNewsDetails = { state: 'loading' };
    const signal = this.questions.newest('details');
    const answer = await vendor(signal).getSectorWiseNewsDetails(row.sno ?? '');
    // Without an answer the state is left alone, as a newer question may already own it.
    if (!answer) return;
    const [record] = answer.reply ?? [];
    this.SectorNewsDetails = record
      ? { state: 'filled', record }
      : { state: answer.failure ? 'failed' : 'empty' };
  }
}
