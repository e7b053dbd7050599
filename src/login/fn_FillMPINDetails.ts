import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';

/** Who logged in last on this device: what a login by MPIN or fingerprint sends in place of a typed id. */
export interface MPINLoginDetails {
  USERID: string;
  GROUPID: string;
  CLIENTIPADDR: string;
  INTPRODUCTCODE: number;
  MOBILENO: string;
  EMAILID: string;
}

/** Present when quick login is set up on this device. The MPIN itself is never stored. */
export interface MPINRecord {
  MPINEXPIRYDAYS?: string | number;
  MPINSKIPPED?: string | number;
  MPININVALIDATTEMPT?: string | number;
  /** Read back as a date. */
  LASTLOGGEDINTIME: Date | string;
  ISFINGERPRINT: 'ON' | 'OFF';
  USERID: string;
  GROUPID: string;
}

const fileTag = 'com_Login';

const first = <Entry>(key: string) => ViewGlobal.LocalStorage.getObject<Entry[]>(key, [])[0];

export const mpinLoginDetails = () => first<MPINLoginDetails>('LOGINDETAILSFORMPIN');
export const mpinRecord = () => first<MPINRecord>('MPIN');

/** Another client may have logged in since, on another page of this device: the record is his then. */
export function mpinRecordOf(client: MPINLoginDetails | undefined): MPINRecord | undefined {
  const record = mpinRecord();
  return record && record.USERID === client?.USERID ? record : undefined;
}

/** Quick login is for who logged in last on this device; of nobody else anything is kept. */
export function keepMPINRecord(record: MPINRecord): void {
  if (mpinLoginDetails()?.USERID === record.USERID) ViewGlobal.LocalStorage.setObject('MPIN', [record]);
}

/** Leaves on the device what the next quick login needs. Another client's record goes. */
export const fn_FillMPINDetails = logged(
  (): void => {
    Global.MPINClient = undefined;
    fn_CreateObjLoginDetails();
    const user = Global.User;
    const record = mpinRecord();
    if (!record) return fn_CreateObjMPIN();
    if (record.USERID !== user.UserId) {
      ViewGlobal.LocalStorage.remove('MPIN');
      return fn_CreateObjMPIN();
    }
    const { MPINEXPIRYDAYS, MPINSKIPPED, MPININVALIDATTEMPT } = user;
    const refreshed = { MPINEXPIRYDAYS, MPINSKIPPED, MPININVALIDATTEMPT, LASTLOGGEDINTIME: new Date() };
    keepMPINRecord({ ...record, ...refreshed });
  },
  'fn_FillMPINDetails',
  fileTag,
);

/** The client of this page's session. */
export const sessionDetails = (): MPINLoginDetails => ({
  USERID: Global.User.UserId,
  GROUPID: Global.User.GroupId,
  CLIENTIPADDR: Global.User.ClientIPAddress,
  INTPRODUCTCODE: Global.User.intProductCode,
  MOBILENO: Global.User.mobile,
  EMAILID: Global.User.email,
});

export const fn_CreateObjLoginDetails = logged(
  () => ViewGlobal.LocalStorage.setObject('LOGINDETAILSFORMPIN', [sessionDetails()]),
  'fn_CreateObjLoginDetails',
  fileTag,
);

/** The server counts invalid attempts only for clients who have an MPIN. */
export const fn_CreateObjMPIN = logged(
  (): void => {
    const user = Global.User;
    if (user.MPININVALIDATTEMPT === undefined) return;
    keepMPINRecord({
      MPINEXPIRYDAYS: Number(user.MPINEXPIRYDAYS) ? user.MPINEXPIRYDAYS : 0,
      MPINSKIPPED: user.MPINSKIPPED ?? 0,
      MPININVALIDATTEMPT: user.MPININVALIDATTEMPT,
      LASTLOGGEDINTIME: new Date(),
      ISFINGERPRINT: 'OFF',
      USERID: user.UserId,
      GROUPID: user.GroupId,
    });
  },
  'fn_CreateObjMPIN',
  fileTag,
);
