/**
 * Screen names shared by the code that opens or compares them.
 */
export const planBook = 'Main.SystematicOrderBook';
export const planModification = 'Main.SysOBModification';
