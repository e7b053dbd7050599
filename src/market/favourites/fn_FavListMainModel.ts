import { ScreenModel } from '@/core/ScreenModel';
import { fn_FavouriteListModel } from './fn_FavouriteListModel';

/** Where the favourites can be seen. */
type FavouritesPlace = 'drawer' | 'tab';

/** The favourites of the current user. Their prices are live while they are on show somewhere. */
export class fn_FavListMainModel extends ScreenModel {
  FavListModel = new fn_FavouriteListModel();
  private places = new Set<FavouritesPlace>();

  Activate(place: FavouritesPlace = 'drawer'): void {
    this.places.add(place);
    this.FavListModel.Activate();
  }

  Deactivate(place: FavouritesPlace = 'drawer'): void {
    this.places.delete(place);
    if (this.places.size === 0) this.FavListModel.Deactivate();
  }

  DestroyView(): void {
    this.places.clear();
    this.FavListModel.DestroyView();
  }
}
