import { Component, input, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { peopleCollection } from '#local-platform/people/people-collection.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { TeacherSearchDirective } from './teacher-search-directive.ts';

@Component({
  imports: [FormSelectComponent, TeacherSearchDirective],
  template: `
    <sl-form-select
      slTeacherSearch
      [canGrantHallPass]="isForApproval()"
      [excludeCurrentUser]="isForApproval()"
      [staffValue]="isForApproval() ? 'personHash' : 'email'"
    />
  `,
})
class FormComponent {
  readonly isForApproval = input(false);
  readonly select = viewChild.required(FormSelectComponent);
}

function render(interceptors: Interceptor[] = []) {
  const { school, transport } = testPlatform([peopleCollection], { interceptors });
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: AuthInfoService, useValue: { authPersonHash: signal('clara-whitlock') } },
      { provide: SorlaFacade, useValue: { sorlaInfo: signal(undefined) } },
    ],
  });
  const fixture = TestBed.createComponent(FormComponent);
  const values = async () => {
    await fixture.whenStable();
    return fixture.componentInstance
      .select()
      .options()
      .map(({ value }) => value);
  };
  return { school, fixture, values };
}

it('offers as approvers only the other staff who may grant passes', async () => {
  const { school, fixture, values } = render();
  const barred = school.people.get('helen-marchetti')!;
  school.people.set(barred.hash, {
    ...barred,
    permissionOverrides: { [Permission.HALL_PASS_MANAGE]: false },
  });
  expect(await values()).toEqual(
    expect.arrayContaining([barred.email, 'clara.whitlock@mapleridge.example']),
  );

  fixture.componentRef.setInput('isForApproval', true);
  const approvers = await values();
  expect(approvers).toContain('marcus-oyelaran');
  for (const hash of [barred.hash, 'clara-whitlock', 'theo-lindqvist'])
    expect(approvers).not.toContain(hash);
});

it('says when the staff cannot be loaded, and tries again', async () => {
  const failure = vi.fn().mockRejectedValueOnce(new ConnectError('', Code.Unavailable));
  const { values } = render([
    next => async request => {
      await failure();
      return next(request);
    },
  ]);
  expect(await values()).toEqual([]);
  const snackBar = document.querySelector('.system-alert-region')!;
  expect(snackBar.textContent).toContain('The staff could not be loaded');
  [...snackBar.querySelectorAll('button')]
    .find(button => button.textContent.includes('Try again'))
    ?.click();
  expect(await values()).not.toEqual([]);
});
