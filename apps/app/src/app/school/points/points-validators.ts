import { type SchemaPath, validate } from '@angular/forms/signals';
import { isPointAmount } from '#domain/points/point-amount.ts';
import { PmMessages } from './points-messages.ts';

export function pointAmount(field: SchemaPath<number | null>): void {
  validate(field, ({ value }) =>
    isPointAmount(value() ?? 0) ? undefined : { kind: 'amount', message: PmMessages.AMOUNT_ERROR },
  );
}
