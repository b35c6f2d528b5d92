import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { RootService } from '#app/core/loading/root-service.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import {
  ASSIGN,
  type ActionWords,
  FlexRegistrationActionMessages as HomeroomMessages,
  FlexActionMessages as Messages,
  REGISTER,
} from './shared/flex-action-messages.ts';
import {
  type FlexPerson,
  existingRegistrationDialog,
  hashOf,
  homeroomSummary,
  isReplaceable,
  nameOf,
  refusalDialog,
  refusalSummary,
  validationSummary,
} from './shared/flex-action-views.ts';
import { FlexTimePermissionsService } from './flex-time-permissions-service.ts';
import {
  FlexTimeRegistrationService,
  type ValidationResult,
} from './flex-time-registration-service.ts';

export interface FlexActionRequest {
  /** The ID of the activity in its period. */
  readonly activityId: number;
  readonly periodId: number;
  /** These people are validated first, and the user is asked about every objection. */
  readonly selectedPeople?: readonly FlexPerson[] | undefined;
  /** These people are registered at once. */
  readonly hashes?: readonly string[] | undefined;
  /** Registers `hashes` despite restrictions and other registrations. */
  readonly bypassRestrictions?: boolean;
}

/** The state of one interaction with the user, which may consist of several actions. */
interface Conversation extends FlexActionRequest {
  readonly words: ActionWords;
  readonly names: Map<string, string>;
  readonly placed: Set<string>;
}

const { CLOSE, CONFIRM } = SystemAlertCloseEventType;

/**
 * Registers people for an activity, with all questions and messages that this needs. Each action
 * resolves to the hashes of the people who were registered. Failures are shown here.
 */
@Service()
export class FlexTimeActionsService {
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly people = inject(PeopleFacade);
  private readonly permissions = inject(FlexTimePermissionsService);
  private readonly registrations = inject(FlexTimeRegistrationService);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly selector = inject(PeopleSelectorService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly userLists = inject(UserListService);

  /** Registers people so that they can't leave the activity themselves. */
  assign(request: FlexActionRequest): Promise<readonly string[]> {
    return this.converse(ASSIGN, request);
  }

  register(request: FlexActionRequest): Promise<readonly string[]> {
    return this.converse(REGISTER, request);
  }

  /** Rejects if the user lists can't be loaded or the call fails. */
  async registerToHomeroom(request: {
    readonly periodId: number;
    readonly hashes: readonly string[];
  }): Promise<{ successHashes: string[] }> {
    const lists = await this.root.addLoadingPromise(this.userLists.fetchAll());
    const isReady = lists.some(({ isHomeroom, active }) => isHomeroom && active)
      ? await this.confirmHomerooms(request.hashes.length)
      : await this.explainHomerooms();
    if (!isReady) return { successHashes: [] };

    const call = this.registrations.registerToHomeroom(request);
    const { errors } = await this.root.addLoadingPromise(call);
    if (errors.length) await this.selector.openSummary(homeroomSummary(errors));
    else this.snackBar.success(HomeroomMessages.SUCCESS_SNACKBAR_MESSAGE);
    const refused = new Set(errors.map(({ personHash }) => personHash));
    return { successHashes: request.hashes.filter(hash => !refused.has(hash)) };
  }

  private async converse(words: ActionWords, request: FlexActionRequest) {
    const { selectedPeople = [], hashes, bypassRestrictions = false } = request;
    const names = new Map(selectedPeople.map(person => [hashOf(person), nameOf(person)]));
    names.delete('');
    const conversation: Conversation = { ...request, words, names, placed: new Set() };
    await this.showFailure(async () => {
      if (hashes) await this.place(conversation, hashes, bypassRestrictions);
      else if (!bypassRestrictions) await this.validateAndPlace(conversation);
    });
    return [...conversation.placed];
  }

  private async validateAndPlace(conversation: Conversation): Promise<void> {
    const { activityId, periodId, names } = conversation;
    const asked = [...names.keys()];
    const call = this.registrations.validate(periodId, asked, activityId);
    const result = await this.root.addLoadingPromise(call);
    const { success } = result;

    if (success.length === asked.length) await this.place(conversation, asked, true);
    else if (asked.length === 1) {
      if (await this.askAboutOne(conversation, result)) await this.place(conversation, asked, true);
    } else {
      if (success.length) await this.showFailure(() => this.place(conversation, success, true));
      const summary = validationSummary(this.viewOf(conversation), result, conversation.placed);
      await this.place(conversation, await this.selector.openSummary(summary), true);
    }
  }

  /**
   * The user has to accept every objection. The first one that they don't accept ends the
   * questions.
   */
  private async askAboutOne(
    { words }: Conversation,
    { existingRegistrations: [existing], restrictionsErrors }: ValidationResult,
  ): Promise<boolean> {
    for (const refusal of restrictionsErrors) {
      if ((await this.ask(refusalDialog(words, refusal))) !== CLOSE) return false;
    }
    if (!existing) return restrictionsErrors.length > 0;
    const isAdmin = this.permissions.isFlexTimeAdmin();
    const answer = await this.ask(existingRegistrationDialog(words, existing, isAdmin));
    return answer === CONFIRM && isReplaceable(existing, isAdmin);
  }

  private async place(
    conversation: Conversation,
    hashes: readonly string[],
    bypass: boolean,
  ): Promise<void> {
    if (!hashes.length) return;
    const { activityId, words, placed } = conversation;
    const call = this.registrations.assign(activityId, hashes, words === REGISTER, bypass);
    const { assignments, errors } = await this.root.addLoadingPromise(call);
    const newHashes = assignments.map(({ personHash }) => personHash);
    for (const hash of newHashes) placed.add(hash);

    if (errors.length) {
      const again = await this.tellRefusals(conversation, newHashes, errors);
      await this.place(conversation, again, true);
    } else if (newHashes.length) this.snackBar.success(Messages.SUCCESS(words.verb));
  }

  /** Resolves to the people whom the user wants to register anyway. */
  private async tellRefusals(
    conversation: Conversation,
    placed: readonly string[],
    refusals: Awaited<ReturnType<FlexTimeRegistrationService['assign']>>['errors'],
  ): Promise<readonly string[]> {
    const [refusal] = refusals;
    if (refusals.length === 1 && !placed.length) {
      const answer = await this.ask(refusalDialog(conversation.words, refusal!));
      return answer === CLOSE ? [refusal!.personHash] : [];
    }
    const { names } = conversation;
    const unnamed = placed.filter(hash => !names.has(hash));
    for (const person of unnamed.length ? await this.people.getPeopleDetails(unnamed) : []) {
      names.set(person.personHash, person.displayName);
    }
    return this.selector.openSummary(refusalSummary(this.viewOf(conversation), placed, refusals));
  }

  private viewOf({ words, names }: Conversation) {
    const isAdmin = this.permissions.isFlexTimeAdmin();
    return { words, isAdmin, nameOf: (hash: string) => names.get(hash) ?? '' };
  }

  private async ask(data: SystemAlertModalData): Promise<SystemAlertCloseEventType | undefined> {
    const { closed } = await this.modals.open(data);
    return (await firstValueFrom(closed, { defaultValue: undefined }))?.type;
  }

  private confirmHomerooms(count: number): Promise<boolean> {
    return this.modals.confirm({
      icon: 'sl-flextime-menu-o',
      heading: HomeroomMessages.UNREGISTERED_MODAL_HEADING,
      message: HomeroomMessages.UNREGISTERED_MODAL_MESSAGE(count),
      closeBtn: HomeroomMessages.UNREGISTERED_MODAL_CLOSE,
      confirmActionBtn: HomeroomMessages.UNREGISTERED_MODAL_CONFIRM,
    });
  }

  private async explainHomerooms(): Promise<false> {
    const wantsToCreate = await this.modals.confirm({
      modalType: SystemAlertModalType.ERROR,
      heading: HomeroomMessages.USERLIST_MODAL_HEADING,
      message: HomeroomMessages.USERLIST_MODAL_MESSAGE,
      confirmActionBtn: HomeroomMessages.USERLIST_MODAL_CONFIRM,
    });
    if (wantsToCreate) await this.router.navigate(['/people', 'user-lists']);
    return false;
  }

  /** Shows the backend's message if it is meant for users. */
  private async showFailure(work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (error) {
      const said = error instanceof Error && !failureReason(error) ? error.message : '';
      this.failures.show(said || Messages.UNKNOWN_ERROR, error);
    }
  }
}
