import {
  Component,
  ElementRef,
  type TemplateRef,
  computed,
  inject,
  viewChild,
} from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { startOfToday } from 'date-fns';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlAvatarClusterComponent } from '#ui/avatar/sl-avatar-cluster-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { isFlexCheckInAction } from '../actions/my-class-actions.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import {
  type MyClassAction,
  type MyClassAssignmentType,
  MyClassAssignmentType as Type,
} from '../state/my-class-types.ts';
import { noteKindOf } from './assignment-fields.ts';
import { HallpassFieldsComponent } from './hallpass-fields-component.ts';
import { MyClassAssignerService } from './my-class-assigner-service.ts';

const BUTTON_TEXTS: Readonly<Partial<Record<MyClassAssignmentType, string>>> = {
  [Type.CHECK_IN]: Messages.CONTINUE_CHECK_IN,
  [Type.COMMUNICATION]: Messages.NEXT_BTN,
  [Type.FLEX_TIME]: Messages.CONTINUE_BTN,
};

function getAssignLabel(action: MyClassAction | null): string {
  if (isFlexCheckInAction(action)) return Messages.CONTINUE_CHECK_IN;
  return (action && BUTTON_TEXTS[action.assignmentType]) ?? Messages.ASSIGN_BTN;
}

/** The fields that the chosen action needs besides the students, and the button that assigns it. */
@Component({
  selector: 'sl-tt-assignment-footer',
  imports: [
    FormDateComponent,
    FormField,
    FormTextInputComponent,
    HallpassFieldsComponent,
    SlAvatarClusterComponent,
    SlBtnComponent,
    SlChipComponent,
    SystemAlertComponent,
  ],
  templateUrl: './assignment-footer-component.html',
  styleUrl: './assignment-footer-component.css',
})
export class AssignmentFooterComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly layers = inject(OverlayHost);
  private readonly sorla = inject(SorlaFacade);
  protected readonly assigner = inject(MyClassAssignerService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly store = inject(MyClassStore);

  protected readonly messages = Messages;
  protected readonly fields = this.assigner.details.fields;
  protected readonly today = startOfToday();

  private readonly action = this.store.selectedAction;
  private readonly type = computed(() => this.action()?.assignmentType);
  protected readonly isPass = computed(() => this.type() === Type.HALLPASS);
  protected readonly noteKind = computed(() => {
    const isHidden = this.isPass() && !this.sorla.getSetting(SorlaSettingKey.PASS_ALLOW_NOTE);
    return isHidden ? undefined : noteKindOf(this.action());
  });
  protected readonly hasDueDate = computed(() => {
    const action = this.action();
    return action?.assignmentType === Type.CONSEQUENCE && action.data.enableDueDate;
  });
  protected readonly faces = computed(() =>
    this.store.selectedStudents().map(({ firstName, lastName, profileImageUrl }) => ({
      src: profileImageUrl,
      name: `${firstName} ${lastName}`,
    })),
  );
  /** The "Advanced" button leaves no room for the number of the other faces. */
  protected readonly shownFaces = computed(() =>
    this.isPass() && this.faces().length > 3 ? this.faces().slice(0, 2) : this.faces(),
  );

  protected readonly label = computed(() => getAssignLabel(this.action()));
  protected readonly analyticsId = computed(() =>
    this.type() === Type.COMMUNICATION
      ? 'tools-myclass-click-next'
      : `tools-myclass-click-assign-${this.type() ?? 'action'}`,
  );
  protected readonly canBeTardy = computed(
    () => isFlexCheckInAction(this.action()) && this.sorla.getSetting('FTM_ENABLE_TARDY_CHECK_IN'),
  );

  /** The pressed button keeps the focus while the action runs, and regains it after a dialog. */
  protected readonly working = computed(() => {
    if (this.store.formState() !== 'submitting') return undefined;
    return this.assigner.isTardyCheckIn() ? 'tardy' : 'assign';
  });

  private readonly advanced = viewChild<TemplateRef<unknown>>('advanced');

  protected openAdvanced(): void {
    this.layers.openPopover(this.element.querySelector('sl-chip')!, this.advanced()!, {
      ariaLabel: Messages.ARIA_LABEL_ADVANCED_SETTINGS,
    });
  }
}
