export { AppColorPipe } from './app-color-pipe.ts';
export { FormColorPalette } from './form-color-palette.ts';
export { getAppColor } from './get-app-color.ts';
export { dominantColor } from './dominant-color.ts';
