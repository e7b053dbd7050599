import type { Pages } from '..';

const size = 256;

/** Streets that go on from one picture to the next: each picture has the same. */
const streets = [32, 96, 160, 224].map((at) => `M0 ${at}H${size}M${at} 0V${size}`).join('');

const drawn = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">
  <rect width="${size}" height="${size}" fill="#0b1120"/>
  <rect x="104" y="40" width="48" height="48" rx="4" fill="#0f2320"/>
  <path d="${streets}" stroke="#1b2540" stroke-width="2"/>
  <path d="M0 128H${size}M128 0V${size}" stroke="#2a385c" stroke-width="5"/>
</svg>`;

/** A plain city without end, whichever place and scale is asked for. */
export const pages: Pages = { '*': () => ({ type: 'image/svg+xml', content: drawn }) };
