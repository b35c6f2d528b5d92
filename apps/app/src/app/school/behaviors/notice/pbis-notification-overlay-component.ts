import { Component, computed, inject, resource } from '@angular/core';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { BehaviorService } from '../behavior-service.ts';
import { behaviorLook } from '../type-look.ts';

const Messages = {
  PRAISE_TITLE: 'Praise',
  GUIDANCE_TITLE: 'Guidance',
  LOAD_ERROR: 'Could not load the behavior',
  BLOCKS: ['Well done. Keep it up.', 'Here is something to work on.'],
};

/** Shows a recorded behavior with its note. */
@Component({
  selector: 'sl-pbis-notification-overlay',
  imports: [SlIconComponent, SlLoadStatusComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary
      size="small"
      titleIcon="sl-behavior-menu"
      [overlayTitle]="shown()?.title ?? ''"
      [titleIconColor]="shown()?.isPraise ? 'green' : 'pink'"
    >
      <sl-load-status [source]="behavior" [failed]="messages.LOAD_ERROR" />
      @if (shown(); as shown) {
        <div class="fields">
          <h2>
            <sl-icon
              [iconName]="shown.icon"
              [iconColor]="shown.color"
              [icon-namespace]="shown.iconNamespace"
            />
            {{ shown.name }}
          </h2>
          @if (shown.block) {
            <p>{{ shown.block }}</p>
          }
          @if (shown.note) {
            <blockquote>{{ shown.note }}</blockquote>
          }
        </div>
      }
    </sl-overlay-primary>
  `,
  styleUrl: '../editor.css',
})
export class PbisNotificationOverlayComponent {
  private readonly service = inject(BehaviorService);
  private readonly data = inject<{ behaviorId?: number }>(MODAL_OVERLAY_DATA);

  protected readonly messages = Messages;
  protected readonly behavior = resource({
    params: () => this.data.behaviorId,
    loader: ({ params }) => this.service.getBehavior(params),
  });
  protected readonly shown = computed(() => {
    const { type, message: note } = this.behavior.hasValue() ? this.behavior.value() : {};
    if (!type) return undefined;
    const isPraise = type.categoryId === BehaviorCategory.PRAISE;
    const title = isPraise ? Messages.PRAISE_TITLE : Messages.GUIDANCE_TITLE;
    const block = Messages.BLOCKS[type.categoryId];
    return { ...behaviorLook(type), name: type.name, note, isPraise, title, block };
  });
}
