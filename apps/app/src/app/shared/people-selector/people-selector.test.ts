/*
 * Runs the selector through a real router, session storage and rendered dialogs, with a local
 * platform in place of the server. `setUp` registers a small test form and the standalone form,
 * then opens a page beneath the selector. The tests press buttons by their label, wait for text in
 * the document and check which student IDs reached `submitFn`. Scanner, permissions and runtime
 * are replaced by stubs, so a test decides what the camera reads and whether the app counts as
 * native.
 */
import { ApplicationRef, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, RouterOutlet, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Store, provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { peopleCollection } from '#local-platform/people/people-collection.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { BarcodeScanner } from '#app/core/barcode-scanner/barcode-scanner.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SlOverlayComponent } from '#app/shell/overlay/sl-overlay-component.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import type { PeopleSelectorOutcome, PeopleSelectorPage } from './people-selector-form.ts';
import type { PeopleSelectorHandle } from './people-selector-handle.ts';
import { peopleSelectorRouting } from './people-selector-routing.ts';
import { PeopleSelectorService } from './people-selector-service.ts';
import {
  PEOPLE_SELECTOR_FORMS,
  type PeopleSelectorForms,
  providePeopleSelector,
} from './provide-people-selector.ts';
import { StandaloneSelectorForm } from './standalone-selector-form.ts';

/**
 * At run time this is just the string "Test", the key of the form in `setUp`. The cast supplies
 * the types that `open` needs to accept the page "add".
 */
const TestSelector = 'Test' as PeopleSelectorHandle<'Test', 'add'>;

@Component({
  imports: [RouterOutlet, SlOverlayComponent],
  template: '<router-outlet /><sl-overlay outlet="modal" />',
})
class LayoutComponent {}

@Component({ template: 'The page' })
class PageComponent {}

/**
 * Gives Ada the ID 100, Ben 101 and Cy 102. The hash equals the name, so outcomes below can refer
 * to people as "Ada" or "Ben".
 */
const [ada, ben, cy] = ['Ada', 'Ben', 'Cy'].map((name, index) => ({
  personHash: name,
  displayName: name,
  studentId: `10${index}`,
})) as [Person, Person, Person];
type Person = Record<'personHash' | 'displayName' | 'studentId', string>;

async function shown(text: string): Promise<void> {
  // Dialogs load their code on first use, which can outlast `waitFor` on a busy machine.
  await vi.dynamicImportSettled();
  await vi.waitFor(() => expect(document.body.textContent).toContain(text));
}

/** Presses a button in the uppermost layer, once it exists. */
async function press(name: string): Promise<void> {
  await TestBed.inject(ApplicationRef).whenStable();
  // While the layer or an enabled control with this name is missing, the access to undefined
  // throws and `waitFor` tries again. An `aria-label` takes precedence over the text, and the
  // match is exact, so "Check in" doesn't press "Check in anyway".
  await vi.waitFor(() => {
    const layer = [...document.querySelectorAll('sl-layer')].at(-1)!;
    const controls = [...layer.querySelectorAll<HTMLElement>('button:enabled, input:enabled')];
    controls
      .find(one => (one.getAttribute('aria-label') ?? one.textContent.trim()) === name)!
      .click();
  });
}

/**
 * By default the submission returns nothing and the scan is cancelled. Values in `page` replace
 * the defaults as a whole, so a test that passes `text` must give all the text it needs.
 */
async function setUp(page: Partial<PeopleSelectorPage> = {}, isNativeApp = false) {
  const submitFn = vi.fn<NonNullable<PeopleSelectorPage['submitFn']>>();
  const scan = vi.fn<BarcodeScanner['scan']>().mockResolvedValue({ cancelled: true, text: '' });
  const add: PeopleSelectorPage = {
    text: { title: 'In', submit: 'Check in', done: 'checked in' },
    filters: [],
    refusalTexts: { TWICE: { title: 'Already here' }, BLOCKED: { title: 'Blocked' } },
    submitFn,
    ...page,
  };
  const forms: PeopleSelectorForms = {
    Test: {
      path: 'test',
      accessRestrictions: {},
      load: () => Promise.resolve(() => ({ pages: { add } })),
    },
    Standalone: {
      path: 'standalone',
      accessRestrictions: {},
      // This is the form that `openStandAlone` uses in the app, changed only in that its filters
      // are empty.
      load: () =>
        Promise.resolve(opening => ({
          pages: { select: { ...StandaloneSelectorForm(opening).pages['select']!, filters: [] } },
        })),
    },
  };
  const { transport } = testPlatform([peopleCollection], { caller: 'grace-thornbury' });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      providePeopleSelector(),
      { provide: PEOPLE_SELECTOR_FORMS, useValue: signal(forms) },
      provideRouter([
        {
          path: '',
          component: LayoutComponent,
          children: [
            { path: 'people-selector', outlet: 'modal', children: peopleSelectorRouting(forms) },
            { path: ':any', component: PageComponent },
          ],
        },
      ]),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: NavigationAccessChecker, useValue: { canAccess: () => true } },
      { provide: PermissionsService, useValue: { hasPermission: () => true } },
      { provide: SorlaFacade, useValue: {} },
      { provide: StudentIdImageService, useValue: {} },
      { provide: BarcodeScanner, useValue: { scan } },
      {
        provide: AppRuntimeService,
        useValue: { isNativeApp: (on?: string) => isNativeApp && !on },
      },
    ],
  });
  // Page data is kept in session storage, so entries of an earlier test would otherwise let the
  // guard pass or spoil the check that storage is empty.
  sessionStorage.clear();
  await RouterTestingHarness.create('/page?grade=7');
  const selector = TestBed.inject(PeopleSelectorService);
  return {
    selector,
    submitFn,
    scan,
    router: TestBed.inject(Router),
    open: (...preSelection: Person[]) =>
      selector.open(TestSelector, 'add', { data: { preSelection } }),
    // One string for each call, with the IDs joined by commas: submitting all three people gives
    // "100,101,102".
    submitted: () => submitFn.mock.calls.map(([people]) => people.map(one => one.studentId).join()),
  };
}

/**
 * Only the code "TWICE" can be overridden here. "BLOCKED" stands for a final refusal.
 */
const refusal = ({ personHash }: Person, code: string) => ({
  personHash,
  code,
  canOverride: code === 'TWICE',
});

it('leaves the page and its dialogs unchanged, and clears its own data', async () => {
  const { selector, router, open } = await setUp();
  const closed = vi.fn();
  selector.eventWhen('after-closed').subscribe(closed);
  const host = TestBed.inject(OverlayHost);
  const beneath = host.openDialog(PageComponent);
  await open(ada);
  await shown('1 selected');
  // One dialog was opened before the selector and one after it. Closing the selector must destroy
  // only the later one.
  const above = host.openDialog(PageComponent);
  expect(sessionStorage.getItem('people-selector-test-add')).toContain('Ada');

  await selector.close();
  expect(router.url).toBe('/page?grade=7');
  expect([!!beneath.componentInstance, !!above.componentInstance]).toEqual([true, false]);
  expect(closed).toHaveBeenCalledOnce();
  expect(sessionStorage).toHaveLength(0);

  // Here the caller names an `originUrl`, so closing must lead there and not to the page beneath.
  await selector.open(TestSelector, 'add', { navigationBehaviors: { originUrl: '/tools' } });
  await press('Close');
  await vi.waitFor(() => expect(router.url).toBe('/tools'));
});

it('forgets its page data at sign-out, and does not open without any', async () => {
  const { router } = await setUp();
  // Even an empty object counts as page data, so without the removal at sign-out the guard would
  // let the selector open.
  sessionStorage.setItem('people-selector-test-add', '{}');
  TestBed.inject(Store).dispatch(AuthActions.cleared());
  await router.navigateByUrl('/other(modal:people-selector/test/add)');
  await shown('Missing required page data');
  expect(router.url).toBe('/other');
});

it('returns the chosen people, or the previous ones if the user leaves', async () => {
  const { selector } = await setUp();
  // The selection is emptied but never submitted, so the promise must resolve to the people passed
  // in, not to an empty list.
  const left = selector.openStandAlone('Who?', {}, [ada, ben]);
  await press('Clear selection');
  await press('Back');
  expect(await left).toEqual([ada, ben]);

  // Ben is disabled and must be missing from the result, while Cy and Ada keep the order in which
  // they were passed.
  const preSelection = [cy, { ...ben, disabled: true }, ada];
  const chosen = selector.openStandAlone('Who?', { submitLabel: 'Next' }, preSelection);
  await press('Next');
  expect(await chosen).toEqual([cy, ada]);
});

it('offers to override a refusal once, and shows if that is refused too', async () => {
  const { submitFn, open } = await setUp();
  // Both submissions get the same refusal, which still says that it can be overridden. The second
  // time the button must be absent anyway, because the user has already used the override.
  submitFn.mockResolvedValue({ done: [], refused: [refusal(ada, 'TWICE')] });
  await open(ada);
  await press('Check in');
  await press('Check in anyway');
  await vi.waitFor(() => expect(submitFn.mock.lastCall?.[1].override).toBe(true));
  await shown('Already here');
  expect(document.body.textContent).not.toMatch(/anyway|Checked in/);
});

it('sums up several outcomes, and tries again only for those who may be overridden', async () => {
  const { submitFn, submitted, open } = await setUp();
  // Cy has one refusal that can be overridden and one that can't, so only Ben may be tried again.
  // The summary counts people, not refusals: three refusals give "2 people could not be checked
  // in".
  const first: PeopleSelectorOutcome = {
    done: ['Ada'],
    refused: [refusal(ben, 'TWICE'), refusal(cy, 'TWICE'), refusal(cy, 'BLOCKED')],
  };
  submitFn.mockResolvedValueOnce(first).mockResolvedValueOnce({ done: ['Ben'] });
  await open(ada, ben, cy);
  await press('Check in');
  await shown('2 people could not be checked in');
  await press('Close');
  await shown('1 person was not assigned');
  await press('Back');
  await press('Select all');
  await press('Check in');
  await vi.waitFor(() =>
    expect(document.querySelector('sl-ps-result-dialog')?.textContent).toMatch(/Ben.*Checked in/),
  );
  // "Select all" in the summary must leave out Cy, so the second submission contains only Ben's
  // 101.
  expect(submitted()).toEqual(['100,101,102', '101']);
});

it('says when a list failed, and lets no more be chosen than the page allows', async () => {
  // The first search fails, which brings up "Try again", and later ones succeed.
  const searchFn = vi.fn().mockRejectedValueOnce(new Error()).mockResolvedValue([ada, ben, cy]);
  const { submitted, open } = await setUp({ type: 'list', maxSelection: 1, searchFn });
  await open();
  await press('Try again');
  await press('Select Ben');
  await shown('1 selected');
  // Clicks the first row after Ben has filled the limit of one. The submission must still contain
  // only Ben.
  document.querySelector<HTMLElement>('tbody tr')!.click();
  await press('Check in');
  await vi.waitFor(() => expect(submitted()).toEqual(['101']));
});

// Plain digits keep their leading zeros, and a number inside the JSON form becomes a string. Ada
// is selected in each case, but her ID 100 must not be submitted.
it.each([
  ['1234', '1234'],
  ['00123', '00123'],
  ['{"type":"ID","data":{"id":12345}}', '12345'],
])('acts on the one whose card the camera reads as %s, not on the selection', async (text, id) => {
  const { scan, submitted, open } = await setUp();
  scan.mockResolvedValueOnce({ cancelled: false, text });
  await open(ada);
  await press('Scan with camera');
  await vi.waitFor(() => expect(submitted()).toEqual([id]));
});

// Text that isn't a known ID is reported as "no person found", whereas JSON of the right type
// without an ID is reported as unreadable.
it.each([
  ['123', 'No person found for ID: 123'],
  ['sofia', 'No person found for ID: sofia'],
  ['{"type":"ID","data":{}}', 'Failed to read QR string'],
])('acts on nobody when the camera reads %s', async (text, complaint) => {
  const { scan, submitted, open } = await setUp();
  scan.mockResolvedValueOnce({ cancelled: false, text });
  await open();
  await press('Scan with camera');
  await shown(complaint);
  expect(submitted()).toEqual([]);
});

it('lets a phone that stays above a card read it once', async () => {
  const { selector, scan, submitFn, submitted, open } = await setUp({}, true);
  // Each scan reads the same card, and each submission asks for the camera again. The second read
  // must end in the message and not in a second submission.
  scan.mockResolvedValue({ cancelled: false, text: '1234' });
  submitFn.mockImplementation(() => {
    selector.emitEvent('open-camera');
    return Promise.resolve(undefined);
  });
  await open();
  await press('Scan with camera');
  await shown('Please wait before scanning the same id again');
  expect(submitted()).toEqual(['1234']);
});

it('finds people again once the connection is back', async () => {
  // The list fails to load at first. The scan has to search again rather than rely on the failed
  // result, or Ada wouldn't be found.
  const searchFn = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue([ada]);
  const { scan, submitted, open } = await setUp({ type: 'list', searchFn });
  scan.mockResolvedValueOnce({ cancelled: false, text: ada.studentId });
  await open();
  await press('Scan with camera');
  await vi.waitFor(() => expect(submitted()).toEqual([ada.studentId]));
});

// The first case fails in the submission, the second already in the lookup. Both must show their
// message before the next scan.
it.each<[string, Partial<PeopleSelectorPage>]>([
  ['The check-in failed', { text: { title: 'In', submit: 'In', failed: 'The check-in failed' } }],
  [
    'Could not look up ID 1234',
    { scansBeyondList: true, findByStudentId: () => Promise.reject(new Error('offline')) },
  ],
])('leaves time to read "%s" before the camera opens again', async (message, page) => {
  const { selector, scan, submitFn, open } = await setUp(page);
  scan.mockResolvedValueOnce({ cancelled: false, text: '1234' });
  submitFn.mockImplementation(() => {
    selector.emitEvent('open-camera');
    return Promise.reject(new Error('offline'));
  });
  await open();
  await press('Scan with camera');
  await shown(message);
  // The message is visible and the camera has still been opened only once, which shows that there
  // is a pause. The second scan gets up to five seconds, since the default of `waitFor` is one
  // second.
  expect(scan).toHaveBeenCalledTimes(1);
  await vi.waitFor(() => expect(scan).toHaveBeenCalledTimes(2), 5000);
});
