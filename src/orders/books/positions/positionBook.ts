/*
 * Builds the request for net positions and turns the reply into rows. A caller sends the fields of
 * positionsRequest under positionsMethod and hands the reply to readPositions, as quantityLeft
 * does for both position types at once.
 */
import * as constants from '@/core/constants';
import { readRows } from '@/core/lists/readRows';
import type { Field } from '@/core/records';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { fieldOf } from '../common/bookRequest';
import { fieldsOfPosition, type NetPositionRow, netPositionRow } from './NetPositionRow';

export const fileTag = 'tr_rpt_NetPosition';
export const positionsMethod = 'GetNetPositionEmberonApp';

/** "0" what was traded today, "1" what has been carried forward until its expiry too. */
export type PositionType = '0' | '1';

/**
 * The user is read from Global at each call, so build the fields when they are sent; a kept list
 * would still name the user of that earlier moment.
 */
export function positionsRequest(type: PositionType): Field[] {
  const { User } = Global;
  return [
    [constants.C_V_TAG_MSGCODE, 'NetPosition'],
    [constants.C_V_TAG_POSITIONTYPE, type],
    [constants.C_V_TAG_PRODUCTTYPE, 'A'],
    [constants.C_V_TAG_USERID, User.UserId],
    [constants.C_V_TAG_GROUPID, User.GroupId],
    fieldOf.userCode(),
    [constants.C_V_TAG_GROUPCODE, User.GroupCode],
    fieldOf.segment(),
    fieldOf.token(),
    fieldOf.manager(),
    fieldOf.device(),
    fieldOf.template(),
  ];
}

export const readPositions = ({ ResponseString }: WebServiceResponse): NetPositionRow[] =>
  readRows(ResponseString, { fewest: fieldsOfPosition, fileTag }, netPositionRow);
