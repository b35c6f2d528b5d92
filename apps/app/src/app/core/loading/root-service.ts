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

/** What opens at a position of the page, such as the menu of a post. */
export interface GlobalMenuRequest {
  readonly x: number;
  readonly y: number;
  readonly items: readonly { readonly name: string; readonly click: () => void }[];
}

/** What the frame of the pages shows and tells on behalf of the features. */
@Service()
export class RootService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly pending = signal(0);
  private readonly pullDown = new Subject<void>();
  private readonly pullDownSubscribers = signal(0);
  private loader: Promise<void> | undefined;

  /** The loader lies over the page meanwhile. */
  readonly isLoading = computed(() => this.pending() > 0);

  /** Emits when somebody pulls the page down. The lists on it start anew. */
  readonly onPullDown = new Observable<void>(subscriber => {
    this.pullDownSubscribers.update(count => count + 1);
    subscriber.add(() => this.pullDownSubscribers.update(count => count - 1));
    subscriber.add(this.pullDown.subscribe(subscriber));
  });
  /** Without one, the browser's own gesture remains. */
  readonly hasPullDownSubscribers = computed(() => this.pullDownSubscribers() > 0);

  /** The layout shows it. */
  readonly globalMenu = signal<GlobalMenuRequest | undefined>(undefined);

  /** Shows the loader until the work ends, and hands the work back. */
  addLoadingPromise<T>(work: Promise<T>): Promise<T> {
    // Without a connection the work goes on unseen.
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
