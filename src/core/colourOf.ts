let canvas: CanvasRenderingContext2D | undefined;

/** A colour of the palette, however it is written there, as "#5b9dff": for what can't read the style sheet itself. */
export function colourOf(name: `--${string}`): string {
  canvas ??= document.createElement('canvas').getContext('2d')!;
  canvas.fillStyle = getComputedStyle(document.documentElement).getPropertyValue(name);
  return canvas.fillStyle;
}
