import { fn_MembershipDetailsModel } from '@/login/fn_MembershipDetailsModel';
import { TitledScreen } from '@/core/TitledScreen';

/** The exchanges that the broker is a member of. */
export class MembershipDetailsCtrl extends TitledScreen {
  protected readonly menuId = '1307';
  protected readonly ownTitle = 'Memberships';
  MembershipDetails = new fn_MembershipDetailsModel();

  override entering(): void {
    super.entering();
    this.MembershipDetails.load();
  }
}
