import { Service } from '@angular/core';

/** Collects what should not happen, for those who run the system. */
@Service({ factory: () => new ConsoleMonitoring() })
export abstract class Monitoring {
  /** Never fails. The contexts must hold no token and no opened URL. */
  abstract capture(error: unknown, contexts?: Readonly<Record<string, unknown>>): void;

  /** Whom later events belong to; undefined after the sign-out. */
  abstract setUser(personHash: string | undefined): void;
}

class ConsoleMonitoring extends Monitoring {
  override capture(...event: [unknown, unknown?]): void {
    console.error(...event);
  }

  override setUser(): void {
    // The console belongs to the one who looks at it.
  }
}
