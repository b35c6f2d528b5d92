/** Smaller differences are left alone. In milliseconds, like the others. */
const SMALLEST_DIFFERENCE = 5000;
/**
 * Times travel without a zone. So a device in the wrong time zone works if its clock was set by hand,
 * which makes it wrong by half an hour or more.
 */
const LARGEST_DIFFERENCE = 29 * 60_000;
/** The backend tells its time to the second. Countdowns would jump if they followed every answer. */
const ROUNDING = 2000;

/** How much the backend's clock is ahead of this device's. */
let difference = 0;

/**
 * The time at which the page started, by the device's clock. It changes when that clock is set. It
 * can also rise while the device sleeps.
 */
const pageStart = () => Date.now() - performance.now();
let measuredStart = 0;

export function keepClockDifference(measured: number): void {
  measuredStart = pageStart();
  // Checked first, or a difference near the smallest one would come and go.
  if (Math.abs(measured - difference) < ROUNDING) return;
  const size = Math.abs(measured);
  difference = size < SMALLEST_DIFFERENCE || size > LARGEST_DIFFERENCE ? 0 : measured;
}

/** Whether the device's clock was set right, or set back, since it was compared. */
function isClockSet(): boolean {
  const change = pageStart() - measuredStart;
  return change < -SMALLEST_DIFFERENCE || Math.abs(change - difference) < ROUNDING;
}

/**
 * The time by the backend's clock, for a time that was read from this device's clock. After that
 * clock was set right, the difference doesn't apply any more.
 */
export const correctedTime = (time: Date | number = Date.now()): Date =>
  new Date(Number(time) + (isClockSet() ? 0 : difference));
