import { Pipe, type PipeTransform } from '@angular/core';
import { getAppColor } from './get-app-color.ts';

/** Converts a color name to a CSS color. Hexadecimal colors stay as they are. */
@Pipe({ name: 'appColor' })
export class AppColorPipe implements PipeTransform {
  transform(color: string | undefined): string {
    if (!color || color.startsWith('#')) return color ?? '';
    return getAppColor(color);
  }
}
