import { Component, inject } from '@angular/core';
import { PrimaryNavigationService } from '#app/shell/navigation';
import { SlChipComponent } from '#ui/chip';
import { FormTextInputComponent } from '#ui/form';
import { SlLoadStatusComponent } from '#ui/load-status';
import { UserListFilterComponent } from '#ui/user-list';
import { SaTileComponent } from '#app/shared/selection-assigner/components';
import { MyClassActionsService } from './actions/my-class-actions-service.ts';
import { AssignmentFooterComponent } from './assign/assignment-footer-component.ts';
import { MyClassAssignerService } from './assign/my-class-assigner-service.ts';
import { MyClassMessages } from './my-class-messages.ts';
import { MyClassHallPassService } from './state/my-class-hall-pass-service.ts';
import { MyClassListMembersService } from './state/my-class-list-members-service.ts';
import { MyClassPreferencesService } from './state/my-class-preferences-service.ts';
import { MyClassStore } from './state/my-class-store.ts';
import type { MyClassAction, MyClassList } from './state/my-class-types.ts';
import { StudentCardComponent } from './students/student-card-component.ts';

/** Where a teacher gives something to several students of a class at once. */
@Component({
  selector: 'sl-my-class-page',
  imports: [
    AssignmentFooterComponent,
    FormTextInputComponent,
    SaTileComponent,
    SlChipComponent,
    SlLoadStatusComponent,
    StudentCardComponent,
    UserListFilterComponent,
  ],
  templateUrl: './my-class-page-component.html',
  styleUrl: './my-class-page-component.css',
  providers: [
    MyClassActionsService,
    MyClassAssignerService,
    MyClassHallPassService,
    MyClassListMembersService,
    MyClassPreferencesService,
    MyClassStore,
  ],
})
export class MyClassPageComponent {
  protected readonly messages = MyClassMessages;
  protected readonly store = inject(MyClassStore);
  protected readonly types = inject(MyClassActionsService).types;

  constructor() {
    inject(PrimaryNavigationService).collapsePrimaryNavigation();
  }

  protected chooseLists(lists: unknown): void {
    this.store.setPreferences({ listFilter: lists as MyClassList[] });
  }

  protected tileOf(action: MyClassAction) {
    return { ...action, name: action.label, action };
  }
}
