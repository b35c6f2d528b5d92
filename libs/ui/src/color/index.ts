export { AppColorPipe } from './app-color-pipe.ts';
export { FormColorPalette } from './form-color-palette.ts';
export { getAppColor } from './get-app-color.ts';
export { BLACK, dominantColor } from './dominant-color.ts';
