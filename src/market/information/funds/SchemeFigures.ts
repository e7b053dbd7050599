import type { Dictionary } from '@/core/Global';
import type { Answer } from '@/core/request';
import { vendor } from '../../vendor/vendor';
import { InformationList } from '../InformationList';

export type FiguresTab = 'performance' | 'values' | 'dividends';

/** What the vendor knows of a scheme, and the schemes that there are. */
export class SchemeFigures extends InformationList {
  protected override readonly ending = 'whole';
  tab: FiguresTab = 'performance';

  MFHouse: Dictionary[] = [];
  MFScheme: Dictionary[] = [];
  MFCategoryList: Dictionary[] = [];
  /** The codes of what is chosen. */
  house = '';
  scheme = '';
  category = '';

  /** The schemes of another house are other ones. */
  MFHouseChange(house: string): void {
    Object.assign(this, { house, scheme: '', MFScheme: [] });
    void this.restart();
  }

  GetMFDetails(choice: { scheme: string } | { category: string } | { tab: FiguresTab }): void {
    Object.assign(this, choice);
    void this.restart();
  }

  /** What there is to choose from comes first, and the first of each is chosen. */
  protected override async ask(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Dictionary[]> | undefined> {
    const questions = vendor(signal);
    if (this.MFHouse.length === 0) {
      const [houses, categories] = await Promise.all([questions.getMFHouse(), questions.getMFCategory()]);
      if (signal.aborted || !houses?.reply?.length) return houses;
      this.MFHouse = houses.reply;
      this.house = this.MFHouse[0]!.MF_cocode ?? '';
      // Figures can be had without a category, too.
      this.MFCategoryList = categories?.reply ?? [];
      this.category = this.MFCategoryList[0]?.SchemeClassCode ?? '';
    }
    if (this.MFScheme.length === 0) {
      const schemes = await questions.getMFSchemeMaster(this.house);
      if (signal.aborted || !schemes?.reply?.length) return schemes;
      this.MFScheme = schemes.reply;
      this.scheme = this.MFScheme[0]!.MF_SchemeCode ?? '';
    }
    return this.askFor[this.tab](questions);
  }

  private readonly askFor: Record<
    FiguresTab,
    (questions: ReturnType<typeof vendor>) => Promise<Answer<Dictionary[]> | undefined>
  > = {
    performance: (questions) => questions.getMFSchemePerformance('', '', this.scheme),
    values: (questions) => questions.getMFSchemeNAVDetails(this.scheme),
    dividends: (questions) => questions.getMFDividendDetails(this.house, this.scheme, this.category),
  };
}
