import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { SystemAlertComponent } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { FormTextInputComponent } from '#ui/form';
import { MyClassMessages } from '../my-class-messages.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import { noteKindOf } from './assignment-fields.ts';
import { MyClassAssignerService } from './my-class-assigner-service.ts';

/** What the chosen action needs besides the students, and the button that assigns it. */
@Component({
  selector: 'sl-tt-assignment-footer',
  imports: [FormField, FormTextInputComponent, SlBtnComponent, SystemAlertComponent],
  templateUrl: './assignment-footer-component.html',
  styleUrl: './assignment-footer-component.css',
})
export class AssignmentFooterComponent {
  protected readonly assigner = inject(MyClassAssignerService);
  protected readonly store = inject(MyClassStore);
  protected readonly messages = MyClassMessages;

  protected readonly fields = this.assigner.details.fields;
  protected readonly noteKind = computed(() => noteKindOf(this.store.selectedAction()));
}
