/*
 * Wraps the projected content in a template and hands that template to the modal service. The
 * `modal` signal holds the open modal, and both `opened` and `closed` derive from it.
 */
import {
  Component,
  DestroyRef,
  type TemplateRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { type SlModal, SlModalService } from '../modal/sl-modal-service.ts';

/** Shows its content in a modal on a black screen. Only one modal can be open. */
@Component({
  selector: 'sl-lightbox',
  template: `<ng-template #content
    ><div class="scheme-dark"><ng-content /></div
  ></ng-template>`,
  styles: `
    div {
      width: 100vw;
      height: 100dvh;
      color: #fff;
    }
  `,
})
export class SlLightboxComponent {
  private readonly modals = inject(SlModalService);
  private readonly content = viewChild.required<TemplateRef<unknown>>('content');
  private readonly modal = signal<SlModal | undefined>(undefined);

  readonly opened = computed(() => !!this.modal());
  readonly closed = computed(() => !this.modal());

  constructor() {
    // The modal service shows the content, so the modal has to be closed when this component is
    // destroyed.
    inject(DestroyRef).onDestroy(() => this.close());
  }

  open(): void {
    const modal = this.modals.open(this.content(), { backgroundColor: '#000000', full: true });
    // Resets the state however the modal was closed, not just through `close`.
    modal.onClosed.subscribe(() => this.modal.set(undefined));
    this.modal.set(modal);
  }

  close(): void {
    // Does nothing if no modal is open.
    this.modal()?.close();
  }
}
