import { Service } from '@angular/core';

/** Collects unexpected errors for the operators of the system. */
@Service({ factory: () => new ConsoleMonitoring() })
export abstract class Monitoring {
  /** Never fails. The contexts must hold no token and no opened URL. */
  abstract capture(error: unknown, contexts?: Readonly<Record<string, unknown>>): void;

  /** Sets the person to whom later events belong, or undefined after the sign-out. */
  abstract setUser(personHash: string | undefined): void;
}

class ConsoleMonitoring extends Monitoring {
  override capture(...event: [unknown, unknown?]): void {
    console.error(...event);
  }

  override setUser(): void {
    // Only the user reads this console, so there is nobody to identify.
  }
}
