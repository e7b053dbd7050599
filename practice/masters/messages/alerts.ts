/*
 * Maps message codes to the texts shown when an alert can't be saved as entered, with one template
 * for figures that are lacking.
 */
import type { Messages } from '.';

/**
 * Puts the figure's name into a fixed sentence: "previous open" gives "The exchange has no
 * previous open for this scrip."
 */
const missing = (figure: string) =>
  `The exchange has no ${figure} for this scrip. Compare with something else.`;

export const messages: Messages = {
  ZQML225: 'Enter a remark, so that you know the alert again.',
  ZQML226: 'A remark has 15 characters at most.',
  ZQML227: missing('previous open'),
  ZQML228: missing('previous high'),
  ZQML229: missing('previous low'),
  ZQML230: missing('previous close'),
  ZQML231: missing('previous volume'),
  ZQML232: missing('previous value'),
  ZQML233: missing('52 week high'),
  ZQML234: missing('52 week low'),
  ZQML235: missing('previous open interest'),
  ZQML237: 'Enter a price with 4 decimals at most.',
  ZQML238: 'Enter a price with 2 decimals at most.',
  ZQML239: 'The value is too long.',
  ZQML240: 'Enter a whole number.',
  ZQML242: 'Choose how you want to hear of it.',
  ZQML258: 'You have this alert already.',
};
