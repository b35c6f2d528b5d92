import { Component, computed, inject } from '@angular/core';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import type { ConsequenceType } from '#generated/pbis';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { BmService } from '../bm-service.ts';
import { injectActiveSwitch } from '#ui/toggle/inject-active-switch.ts';
import { injectConsequenceTypes } from '../inject-types.ts';
import { CONSEQUENCE_CATEGORY_STYLE } from '../type-look.ts';
import { BmTypesListComponent } from './bm-types-list-component.ts';
import { ConsequenceTypeEditComponent } from './consequence-type-edit-component.ts';
import { BmTypesListMessages, BmTypesConsequencesMessages as messages } from './type-messages.ts';

@Component({
  selector: 'sl-bm-types-consequences',
  imports: [
    BmTypesListComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SystemAlertComponent,
  ],
  template: `
    @if (sorla.getSetting('BM_CONSEQUENCE_ENABLE')) {
      <div class="toolbar">
        <p class="muted">{{ messages.TOOLTIP }}</p>
        <div class="page-actions">
          <sl-btn id="pbis-consequences-click-create" icon="sl-add" (pressed)="openEditModal()">
            {{ messages.BUTTON_CREATE }}
          </sl-btn>
        </div>
      </div>
      <sl-load-status [source]="types.source" [failed]="messages.LOAD_ERROR" />
      @for (type of withInactiveAction(); track type.id) {
        <sl-system-alert type="warning" [message]="messages.INACTIVE_OVERDUE_ACTION(type.name)" />
      }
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
    } @else {
      <sl-empty-state
        [title]="messages.EMPTY_DISABLED_TITLE"
        [subtitle]="messages.EMPTY_DISABLED_DESC"
      />
    }
  `,
  styleUrl: '../page.css',
})
export class BmTypesConsequencesComponent {
  private readonly bm = inject(BmService);
  private readonly overlays = inject(ModalOverlayService);
  protected readonly sorla = inject(SorlaFacade);
  protected readonly types = injectConsequenceTypes();
  private readonly switchActive = injectActiveSwitch<ConsequenceType>(
    this.types.source,
    {
      get: id => this.bm.getConsequenceType(id),
      save: type => this.bm.updateConsequenceType(type),
    },
    messages.STATUS_ERROR,
  );

  protected readonly messages = messages;
  protected readonly categoryStyle = CONSEQUENCE_CATEGORY_STYLE;
  protected readonly withInactiveAction = computed(() =>
    this.types
      .list()
      .filter(({ categoryId }) => categoryId === BehaviorCategory.GUIDANCE)
      .filter(({ overdueActionId, overdueAction }) => overdueActionId && !overdueAction?.active),
  );

  protected openEditModal(type?: ConsequenceType): void {
    this.overlays.open(ConsequenceTypeEditComponent, {
      data: { type },
      disposeOnNavigation: false,
    });
  }

  protected changeStatus(type: ConsequenceType, active: boolean): void {
    void this.switchActive(type, active, BmTypesListMessages.STATUS_CHANGED(type.name, active));
  }
}
