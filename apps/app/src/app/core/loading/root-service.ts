import {
  ApplicationRef,
  EnvironmentInjector,
  Service,
  computed,
  createComponent,
  inject,
  inputBinding,
  signal,
} from '@angular/core';
import { Observable, Subject } from 'rxjs';

/** Something that opens at a position on the page, such as the menu of a post. */
export interface GlobalMenuRequest {
  readonly x: number;
  readonly y: number;
  readonly items: readonly { readonly name: string; readonly click: () => void }[];
}

/** State of the layout that features change, such as the loader and the global menu. */
@Service()
export class RootService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly pending = signal(0);
  private readonly pullDown = new Subject<void>();
  private readonly pullDownSubscribers = signal(0);
  private loader: Promise<void> | undefined;

  /** The loader covers the page while this is true. */
  readonly isLoading = computed(() => this.pending() > 0);

  /** Emits when the user pulls the page down. The lists on the page then reload. */
  readonly onPullDown = new Observable<void>(subscriber => {
    this.pullDownSubscribers.update(count => count + 1);
    subscriber.add(() => this.pullDownSubscribers.update(count => count - 1));
    subscriber.add(this.pullDown.subscribe(subscriber));
  });
  /** Without subscribers, the browser's own gesture stays active. */
  readonly hasPullDownSubscribers = computed(() => this.pullDownSubscribers() > 0);

  /** The layout shows it. */
  readonly globalMenu = signal<GlobalMenuRequest | undefined>(undefined);

  /** Shows the loader until the work ends, and hands the work back. */
  addLoadingPromise<T>(work: Promise<T>): Promise<T> {
    // If the loader's code can't be loaded, the work continues without it.
    this.loader ??= this.createLoader().catch(() => (this.loader = undefined));
    this.pending.update(count => count + 1);
    return work.finally(() => this.pending.update(count => count - 1));
  }

  emitPullDown(): void {
    this.pullDown.next();
  }

  openGlobalMenu(request: GlobalMenuRequest): void {
    this.globalMenu.set(request);
  }

  private async createLoader(): Promise<void> {
    const { LoaderOverlayComponent } = await import('./loader-overlay-component.ts');
    const overlay = createComponent(LoaderOverlayComponent, {
      environmentInjector: this.environmentInjector,
      bindings: [inputBinding('isLoading', this.isLoading)],
    });
    document.body.append(overlay.location.nativeElement as HTMLElement);
    this.application.attachView(overlay.hostView);
  }
}
