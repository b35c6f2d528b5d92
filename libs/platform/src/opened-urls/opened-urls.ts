import { Service } from '@angular/core';
import { type Observable, ReplaySubject } from 'rxjs';

/** Long enough for the application to start. A page that asks later must not get an old URL. */
const KEPT_FOR = 10_000;
const opened$ = new ReplaySubject<string>(1, KEPT_FOR);

// Installed when the module loads, because the shell may call before the application has started.
Object.assign(globalThis, { handleOpenURL: (url: string) => opened$.next(url) });

/** The URLs with which the phone shell opens the application. They may carry tokens: never log them. */
@Service()
export class OpenedUrls {
  readonly opened$: Observable<string> = opened$;
}
