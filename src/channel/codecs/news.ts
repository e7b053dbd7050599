/*
 * Reads a news message into a record, but only if the client may see it. The flag, vendors and
 * categories are read first and checked against the user's settings; the remaining fields are read
 * once the item has passed.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_NewsResponse } from '../records/fn_NewsResponse';

/** Reads a news item; nothing when it was withdrawn, or is not of the client's vendors and categories. */
export function readNews(message: string): fn_NewsResponse | undefined {
  const { NewsVendorId, NewsCategories } = Global.User;
  const value = (tag: string) => WWTradingMethods.FindValue(message, tag);
  const record = new fn_NewsResponse();
  record.Active = value(constants.C_S_TAG_NEWS_ACTIVEFLAG);
  record.VendorCodes = listOf(value(constants.C_S_TAG_NEWS_VENDORCODE));
  record.Categories = listOf(value(constants.C_S_TAG_NEWS_CATEGORIES));
  // A user without vendors or without categories gets no news at all, rather than all of it.
  if (!NewsVendorId || !NewsCategories || record.Active === 'N') return undefined;
  if (!haveCommon(record.VendorCodes, NewsVendorId) || !haveCommon(record.Categories, NewsCategories)) {
    return undefined;
  }
  record.NewsId = value(constants.C_S_TAG_NEWSID);
  record.OldToken = value(constants.C_S_TAG_NEWS_OLDTOKEN);
  record.ISINs = listOf(value(constants.C_S_TAG_ISIN_NO));
  record.Headline = value(constants.C_S_TAG_NEWS_HEADLINE);
  record.Type = value(constants.C_S_TAG_NEWSTYPE);
  record.Mode = value(constants.C_S_TAG_NEWS_ERRORCODE);
  record.MsgCategory = 'NEWS';
  return record;
}

/**
 * An empty text gives a list with one empty entry, not an empty list.
 */
const listOf = (text: string): string[] => text.split(constants.C_S_COMMA_DELIMITER);

/**
 * One shared code is enough, and codes are compared whole: "7,3" matches a wanted "3", but not
 * "33".
 */
function haveCommon(codes: string[], wanted: string): boolean {
  const ofClient = listOf(wanted);
  return codes.some((code) => ofClient.includes(code));
}
