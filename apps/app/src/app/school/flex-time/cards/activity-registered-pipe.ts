import { Pipe, type PipeTransform } from '@angular/core';
import type { FlexTimeActivityInstance } from '#generated/flex_time';

const UNLIMITED = 'Unlimited';

/** The seats of an instance: "3/10" taken, or "7/10" left. Without a limit, "3" or "Unlimited". */
@Pipe({ name: 'activityRegistered' })
export class ActivityRegisteredPipe implements PipeTransform {
  transform(
    { registered, spaces }: Pick<FlexTimeActivityInstance, 'registered' | 'spaces'>,
    showRemaining = false,
  ): string {
    if (!spaces) return showRemaining ? UNLIMITED : String(registered);
    return `${Math.max(0, showRemaining ? spaces - registered : registered)}/${spaces}`;
  }
}
