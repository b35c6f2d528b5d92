/** Keeps a school's totals within the 32 bits that the messages have for them. */
export const MAX_POINT_AMOUNT = 100_000;

/** Whether points can be given, taken or charged in this amount. Removing -5 would add 5. */
export const isPointAmount = (value: number): boolean =>
  Number.isInteger(value) && value >= 1 && value <= MAX_POINT_AMOUNT;

export const MAX_REWARD_UUID_LENGTH = 10;
