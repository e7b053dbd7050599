export const C_S_INVALIDPROFILEID = '-1'; // no watch list, or one not saved yet
export const C_S_SYSTEM_PROFILEID = '100'; // the default watch list
export const C_S_MYSTOCK_PROFILEID = '300'; // the user's holdings
export const C_S_MYSTOCK_EXISTS = 'MYSTOCKEXISTS'; // field of the login reply

export const C_S_TAG_GRIDVIEW = 'Grid';
export const C_S_TAG_BLOCKVIEW = 'Block';
export const C_S_TAG_HEATMAP = 'Heat Map';
export const C_S_TAG_PP = 'Pivot Point';

export const C_V_TAG_GRIDVIEW = 1; // bits that switch these views on
export const C_V_TAG_BLOCKVIEW = 2;
export const C_V_TAG_HEATMAP = 4;
export const C_V_TAG_PIVOTPOINT = 8;
