/*
 * Tests the person form's service against a local platform instead of a real backend. `openForm`
 * wires the service to that platform and waits until loading has ended. The tests then write to
 * the form's signals, submit, and look at the stored people or at the mocks for closing and
 * alerts. Most of the risk lies in saving: hidden fields, refused changes, a second try, and edits
 * by others since the form was loaded.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { submit } from '@angular/forms/signals';
import { provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { RoleFields } from '#domain/role-catalogue/user-role.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { personFiles } from '#local-platform/people/person-files.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { ErrorReporterService } from '#app/core/errors/error-reporter-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { RoleInfo } from '#app/session/roles/role-info.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PersonFormService } from './person-form-service.ts';

/**
 * Without a hash the service starts a new person. The caller decides whose permissions apply, both
 * on the platform and in `PermissionsService`. Each call configures `TestBed` and injects the
 * service anew.
 */
async function openForm(hash?: string, caller = 'helen-marchetti') {
  const { transport, school } = testPlatform([peopleManager], { caller });
  const [close, success, error] = [vi.fn(), vi.fn(), vi.fn()];
  // Sends the texts of `open` to the `success` mock, so a test can expect a message there
  // whichever of the two methods the service used.
  const open = ({ message }: { message: string }) => void success(message);
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      { provide: SorlaFacade, useValue: { sorlaInfo: () => ({ sorlaType: 'SORLA' }) } },
      {
        provide: PermissionsService,
        useValue: { sorlaRoleType: () => school.people.get(caller)!.role },
      },
      PersonFormService,
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: ActivatedRoute, useValue: { paramMap: of(convertToParamMap({ hash })) } },
      { provide: ModalOverlayRef, useValue: { close } },
      { provide: SystemAlertSnackBarService, useValue: { success, error, open } },
      { provide: ErrorReporterService, useValue: { sendErrorReport: vi.fn() } },
    ],
  });
  const draft = TestBed.inject(PersonFormService);
  // Loading is asynchronous. Typing before it ends would be lost, because the loaded person
  // replaces the form's value. For a new person nothing is loaded, and the wait ends at once.
  await vi.waitFor(() => expect(draft.loading()).toBe(false));
  return { draft, form: draft.form, school, close, success, error };
}

it.each([
  ["Zoë O'Neil-李 ☀", []],
  ['Cupcake \u{1F9C1}', []],
  ['Smile \u{1F600}', ['invalidFirstName']],
  ['Two\u2028lines', ['invalidFirstName']],
])('finds in the name %j the errors %j', async (name, kinds) => {
  const { form } = await openForm();
  // The value is not empty and shorter than 50 characters, so the character check alone decides
  // the result.
  form.firstname().value.set(name);
  expect(
    form
      .firstname()
      .errors()
      .map(({ kind }) => kind),
  ).toEqual(kinds);
});

it('neither checks nor saves what was typed under another role', async () => {
  const { form, school, success } = await openForm();
  form().value.update(fields => ({
    ...fields,
    firstname: 'Wilma',
    lastname: 'Zuckmayer',
    accountRoleType: 'STUDENT',
    grade: '7',
    studentId: '29999',
    parentEmail: ['carl'],
  }));
  // 'carl' is not an address, and the student role shows that field, so the form is invalid until
  // the role changes.
  expect(form().invalid()).toBe(true);
  // Hides the grade, the student ID and the parents' addresses. Their typed values stay in the
  // form, but the service saves the initial ones instead, which are empty here.
  form.accountRoleType().value.set('TEACHER');
  await submit(form);
  expect(success).toHaveBeenCalledWith('Person added successfully!');
  // A map keeps the order of insertion, so the person just added comes last.
  expect([...school.people.values()].at(-1)).toMatchObject({
    role: 'TEACHER',
    grade: '',
    studentId: '',
  });
});

it('adds a student without direct messages, also if only a second try saves that', async () => {
  const { form, school, close } = await openForm();
  form().value.update(fields => ({
    ...fields,
    firstname: 'Wilma',
    lastname: 'Zuckmayer',
    accountRoleType: 'STUDENT',
    grade: '7',
    studentId: '29999',
    disabledDM: true,
    asbMember: true,
  }));
  // The spies must be in place before submitting, because the follow-up update for the two
  // switches runs within it.
  const show = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'open');
  const update = vi.spyOn(TestBed.inject(PeopleManagerService), 'updatePerson');
  // Fails one call. The next one reaches the real method, which lets the second try succeed.
  update.mockRejectedValueOnce(new Error('offline'));
  await submit(form);
  // The form closes although the switches were not saved, since the person exists by then and
  // submitting again would add another.
  expect(close).toHaveBeenCalled();
  const [{ message, action }] = show.mock.calls.at(-1)!;
  expect(message).toContain('could not be saved');
  action!.onClick();
  const wilma = [...school.people.values()].at(-1)!;
  // `onClick` gives no promise to wait for, so the stored record is polled until both switches
  // have arrived.
  await expect
    .poll(() => personFiles(school).fileOf(wilma))
    .toMatchObject({ disabledDm: true, asb: true });
});

it('saves pasted texts without the blanks around them', async () => {
  const { form, school } = await openForm('theo-lindqvist');
  form.studentId().value.set(' 29999\t');
  await submit(form);
  expect(school.people.get('theo-lindqvist')!.studentId).toBe('29999');
});

it('hides the fields that the role does not have in this Sorla', async () => {
  const { form } = await openForm();
  const role = { roleFields: RoleFields.GRAD } as RoleInfo;
  // Stands for a Sorla that gives this role a grade but no student fields. As a role is returned,
  // the built-in one is not consulted.
  vi.spyOn(TestBed.inject(RolesService), 'getRoleByType').mockReturnValue(role);
  form.accountRoleType().value.set('PARENT');
  expect([form.grade().hidden(), form.studentId().hidden()]).toEqual([false, true]);
});

it('stays open with what was typed when a change is refused', async () => {
  const { draft, form, close, success, error } = await openForm('theo-lindqvist');
  // This number is already taken, so the platform refuses the update after the form's own checks
  // have passed.
  form.studentId().value.set('19931');
  await submit(form);
  expect(error).toHaveBeenCalledWith(
    'Unable to update person. This ID number belongs to another person',
  );
  expect([success.mock.calls, close.mock.calls]).toEqual([[], []]);
  // The refused value still differs from the loaded one, and the form is not leaving, so the
  // typing counts as unsaved.
  expect(draft.hasUnsavedChanges()).toBe(true);
});

it("leaves the switches and parents' addresses as a colleague has set them meanwhile", async () => {
  const { form, school } = await openForm('theo-lindqvist');
  const { change, fileOf } = personFiles(school);
  const theo = school.people.get('theo-lindqvist')!;
  const parents = fileOf(theo).parentEmail;
  const [uncle, aunt] = ['uncle@home.example', 'aunt@home.example'];
  // Changes the stored record behind the open form, which still holds the values loaded before.
  change(theo, { disabledDm: true, sisInclude: false, parentEmail: [...parents, uncle] });
  form.enableParentNotification().value.set(false);
  form.parentEmail().value.set([...parents, aunt]);
  await submit(form);
  const switches = { disabledDm: true, sisInclude: false, disableParentNotification: true };
  // The first two switches come from the colleague and the third from this form. The list keeps
  // both additions, the colleague's uncle before the aunt typed here.
  expect(fileOf(theo)).toMatchObject({ ...switches, parentEmail: [...parents, uncle, aunt] });
});

it('moves a person to another school of the district', async () => {
  const { form, school } = await openForm('vincent-amari', 'harriet-doyle');
  // Replaces the whole list, so saving has to remove the old school as well as add the new one.
  form.parentGroups().value.set(['ridgeline-high']);
  await submit(form);
  expect(school.people.get('vincent-amari')!.parentGroup).toEqual(['ridgeline-high']);
});

it('closes if the person does not exist', async () => {
  const { close, error } = await openForm('nobody');
  // The service reports the failed load in an effect, which may run after loading has already
  // ended.
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  expect(error).toHaveBeenCalledWith('Error occurred while loading person (id: nobody)');
});

it.each([
  ['theo-lindqvist', false],
  ['helen-marchetti', true],
])('shows a manager the form of %s as read-only: %s', async (hash, isReadOnly) => {
  const { form } = await openForm(hash, 'ravi-menon');
  // The whole form is disabled at its root, so one field is enough to show it.
  expect(form.firstname().disabled()).toBe(isReadOnly);
});
