/*
 * Creates the given editor component dynamically and connects it with the parent. After rendering,
 * it hands out the instance and passes on its changes until the editor is replaced or destroyed.
 * Without a type, nothing is shown or emitted.
 */
import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  type Type,
  afterRenderEffect,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import type {
  PublishInfo,
  PublishInfoEditComponent,
} from '#app/community/publishing/publish-info.ts';

/** Shows the editor of a content manager, and forwards its events. */
@Component({
  selector: 'sl-content-manager-publish-info-editor',
  imports: [NgComponentOutlet],
  template: '<ng-container *ngComponentOutlet="publishInfoEditorComponentType() ?? null" />',
})
export class SlContentManagerPublishInfoEditorComponent {
  readonly publishInfoEditorComponentType = input<Type<PublishInfoEditComponent>>();
  readonly publishInfoEditComponentReady = output<PublishInfoEditComponent>();
  readonly publishInfoChange = output<PublishInfo>();

  private readonly outlet =
    viewChild<NgComponentOutlet<PublishInfoEditComponent>>(NgComponentOutlet);

  constructor() {
    // Waits for the rendering because the outlet has no instance before.
    afterRenderEffect(onCleanup => {
      if (!this.publishInfoEditorComponentType()) return;
      const editor = this.outlet()?.componentInstance;
      if (!editor) return;
      const changes = editor.publishInfoChange$.subscribe(info =>
        this.publishInfoChange.emit(info),
      );
      onCleanup(() => changes.unsubscribe());
      // Comes after the subscription, so that changes caused by filling the editor are forwarded
      // too. Without `untracked`, signals read by the parent's handler would run this effect
      // again.
      untracked(() => this.publishInfoEditComponentReady.emit(editor));
    });
  }
}
