import { Component, inject } from '@angular/core';
import type { PbisType } from '#generated/pbis';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { BmService } from '../bm-service.ts';
import { injectActiveSwitch } from '#ui/toggle/inject-active-switch.ts';
import { injectBehaviorTypes } from '../inject-types.ts';
import { BEHAVIOR_CATEGORY_STYLE } from '../type-look.ts';
import { BehaviorTypeEditComponent } from './behavior-type-edit-component.ts';
import { BmTypesListComponent } from './bm-types-list-component.ts';
import { BmTypesListMessages, BmTypesBehaviorsMessages as messages } from './type-messages.ts';

@Component({
  selector: 'sl-bm-types-behaviors',
  imports: [BmTypesListComponent, SlBtnComponent, SlLoadStatusComponent],
  template: `
    <div class="toolbar">
      <p class="muted">{{ messages.TOOLTIP }}</p>
      <div class="page-actions">
        <sl-btn id="pbis-behaviors-click-create" icon="sl-add" (pressed)="openEditModal()">
          {{ messages.BUTTON_CREATE }}
        </sl-btn>
      </div>
    </div>
    <sl-load-status [source]="types.source" [failed]="messages.LOAD_ERROR" />
    @if (types.source.hasValue()) {
      <div class="columns">
        @for (texts of messages.COLUMNS; track $index) {
          <sl-bm-types-list
            [items]="types.list()"
            [category]="$index"
            [categoryStyle]="categoryStyle"
            [texts]="texts"
            (edit)="openEditModal($event)"
            (toggleActive)="changeStatus($event.item, $event.active)"
          />
        }
      </div>
    }
  `,
  styleUrl: '../page.css',
})
export class BmTypesBehaviorsComponent {
  private readonly bm = inject(BmService);
  private readonly overlays = inject(ModalOverlayService);
  protected readonly types = injectBehaviorTypes();
  private readonly switchActive = injectActiveSwitch<PbisType>(
    this.types.source,
    {
      get: id => this.bm.getType(id),
      save: type => this.bm.updateType({ ...type, restriction: undefined }),
    },
    messages.STATUS_ERROR,
  );

  protected readonly messages = messages;
  protected readonly categoryStyle = BEHAVIOR_CATEGORY_STYLE;

  protected openEditModal(type?: PbisType): void {
    this.overlays.open(BehaviorTypeEditComponent, { data: { type }, disposeOnNavigation: false });
  }

  protected changeStatus(type: PbisType, active: boolean): void {
    void this.switchActive(type, active, BmTypesListMessages.STATUS_CHANGED(type.name, active));
  }
}
