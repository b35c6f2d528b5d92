import { Pipe, type PipeTransform } from '@angular/core';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { formatCount } from '#ui/text/format-count.ts';

const UNLIMITED = 'Unlimited';

/**
 * Returns the taken seats of an activity ("3/10") or the free ones ("7/10"). Without a limit,
 * returns "3" or "Unlimited".
 */
@Pipe({ name: 'activityRegistered' })
export class ActivityRegisteredPipe implements PipeTransform {
  transform(
    { registered, spaces }: Pick<FlexTimeActivityInstance, 'registered' | 'spaces'>,
    showRemaining = false,
  ): string {
    if (!spaces) return showRemaining ? UNLIMITED : formatCount(registered);
    return `${formatCount(Math.max(0, showRemaining ? spaces - registered : registered))}/${formatCount(spaces)}`;
  }
}
