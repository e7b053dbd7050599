import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { type BranchCity, type BranchRecord, citiesOf, keepBranches, placeOf } from './branches';

type Place = [latitude: number, longitude: number];

/** The broker's branches on a map, which the template draws and which looks at `centre`. */
export class BranchLocCtrl extends TitledScreen {
  protected readonly menuId = '1305';
  protected readonly ownTitle = 'Branch Locator';
  state: 'loading' | 'ready' | 'empty' | 'failed' = 'loading';
  BranchLocatorDetails: readonly BranchRecord[] = [];
  BranchCities: readonly BranchCity[] = [];
  Selected_City_Name = '';
  /** Where the map is to look, once that has been chosen; until then it shows every branch. */
  centre: Place | undefined;
  private isOnShow = false;

  override entering(): void {
    super.entering();
    this.isOnShow = true;
    if (this.state !== 'ready') this.load();
  }

  leaving(): void {
    this.isOnShow = false;
  }

  load(): void {
    if (Global.MapDetails?.length) return this.showBranches();
    this.state = 'loading';
    void ViewGlobal.MarketDataService.loadBranchLocatorDetails(
      (reply) => {
        keepBranches(reply);
        this.showBranches();
      },
      () => (this.state = 'failed'),
    );
  }

  private showBranches(): void {
    this.BranchLocatorDetails = Global.MapDetails ?? [];
    this.BranchCities = citiesOf(this.BranchLocatorDetails);
    this.Selected_City_Name = this.BranchCities[0]?.City ?? '';
    this.state = this.BranchCities.length > 0 ? 'ready' : 'empty';
  }

  ShowLocation(city: BranchCity | undefined): void {
    if (!city) return;
    this.Selected_City_Name = city.City;
    const place = city.items.map(placeOf).find((found) => found !== undefined);
    if (place) this.centre = place;
  }

  /** Looks at where the client is or, if nobody says so, at the first city. A city that he has chosen meanwhile stays. */
  async GetSetGeoLocation(): Promise<void> {
    if (!Device.geolocation.canBeAsked()) {
      const text = 'Unable to get Geolocation Info';
      logFailure(text, 'GetSetGeo', 'BranchLocCtrl');
      Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    }
    const position = await Device.geolocation.position().catch(() => undefined);
    ViewGlobal.UserGeoLocLatitude = String(position?.latitude ?? '');
    ViewGlobal.UserGeoLocLongitude = String(position?.longitude ?? '');
    if (!this.isOnShow || this.centre) return;
    if (position) this.centre = [position.latitude, position.longitude];
    else this.ShowLocation(this.BranchCities[0]);
  }
}
