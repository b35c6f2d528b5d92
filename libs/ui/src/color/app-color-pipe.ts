import { Pipe, type PipeTransform } from '@angular/core';
import { getAppColor } from './get-app-color.ts';

/** A colour that may be given by name or as "#" and digits. */
@Pipe({ name: 'appColor' })
export class AppColorPipe implements PipeTransform {
  transform(color: string | undefined): string {
    if (!color || color.startsWith('#')) return color ?? '';
    return getAppColor(color);
  }
}
