/*
 * Holds the slides of the tour in the order they are shown, each with its words and the component
 * that draws its picture. Several slides share one component for rows and differ only in the rows
 * they give it; the other pictures get none from here. The list itself stays as it is, and callers
 * get a filtered copy of it.
 */
import type { Component } from 'vue';
import TourBack from './TourBack.vue';
import TourDepth from './TourDepth.vue';
import TourIdea from './TourIdea.vue';
import TourOrder from './TourOrder.vue';
import TourRows, { type TourRow } from './TourRows.vue';

interface Slide {
  title: string;
  text: string;
  picture: Component;
  /**
   * Goes with the picture that draws rows; slides with a picture of another kind leave it out.
   */
  rows?: TourRow[];
  /**
   * Left out, it means that the slide suits every device.
   */
  needsBackKey?: boolean;
}

/**
 * The examples agree with each other across slides, so a price changed in one place must be
 * changed in the others. ASTERA stands at 1,842.60 on the first slide; 100 bought at 1,820.40 gain
 * 22.20 each, which is the +2,220.00 of the positions. BRIGHTWAY at 412.05 against 415.55 loses
 * 3.50 on each of 10, hence −35.00.
 */
const everySlide: Slide[] = [
  {
    title: 'Prices that move with the market',
    text: 'Keep the shares you follow in lists of your own.',
    picture: TourRows,
    rows: [
      { title: 'ASTERA', tag: 'NSE', note: 'EQ', value: '1,842.60', change: '▲ 24.15 (1.33%)', way: 'up' },
      { title: 'BRIGHTWAY', tag: 'NSE', note: 'EQ', value: '412.05', change: '▼ 3.95 (0.95%)', way: 'down' },
      { title: 'GOLDM', tag: 'MCX', note: 'FUT', value: '78,214.00', change: '▲ 312.00 (0.40%)', way: 'up' },
    ],
  },
  {
    title: 'The whole picture of a share',
    text: 'Its price, and the best bids and offers behind it.',
    picture: TourDepth,
  },
  {
    title: 'Orders in a few taps',
    text: 'Each order is checked as you type, and shown to you once more before it goes out.',
    picture: TourOrder,
  },
  {
    title: 'Follow every order',
    text: 'See what is traded and what still waits. Change or cancel it while it does.',
    picture: TourRows,
    rows: [
      { title: 'ASTERA', side: 'BUY', note: '40 of 100 traded', value: '1,840.00', change: 'Open' },
      { title: 'GOLDM', side: 'SELL', note: '1 of 1 traded', value: '77,950.00', change: 'Traded' },
    ],
  },
  {
    title: 'Know where you stand',
    text: 'Your positions with their profit or loss, live.',
    picture: TourRows,
    rows: [
      { title: 'ASTERA', note: '+100 at 1,820.40', value: '+2,220.00', change: '1,842.60', way: 'up' },
      { title: 'BRIGHTWAY', note: '+10 at 415.55', value: '−35.00', change: '412.05', way: 'down' },
    ],
  },
  {
    title: 'Every market in one search',
    text: 'Type two letters to find a share, a future, an option, a commodity or a currency.',
    picture: TourRows,
    rows: [
      { title: 'NIFTY', tag: 'NFAO', note: "28 JAN'27 FUT", value: '24,850.00', change: '' },
      { title: 'BANKNIFTY', tag: 'NFAO', note: "28 JAN'27 51000.00 CALL", value: '186.30', change: '' },
      { title: 'USDINR', tag: 'NCDS', note: "27 JAN'27 FUT", value: '86.4250', change: '' },
    ],
  },
  {
    title: 'Back is always back',
    text: 'The back key leads to the screen you came from. On the market screen it asks before it closes the app.',
    picture: TourBack,
    needsBackKey: true,
  },
  {
    title: 'Told in time',
    text: 'An idea of your broker comes as a notification. One tap opens the order for it.',
    picture: TourIdea,
  },
];

/**
 * With a back key all eight slides are given, without one seven, in the same order. The array is
 * new with each call, but the slides in it are shared.
 */
export const slidesFor = (withBackKey: boolean) =>
  everySlide.filter((slide) => withBackKey || !slide.needsBackKey);
