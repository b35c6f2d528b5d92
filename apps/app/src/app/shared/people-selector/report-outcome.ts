/*
 * Turns the outcome of a submission into what the user sees, and into the list of people to submit
 * again. Without refusals it shows a success message and returns nobody. If a single person was
 * refused and nobody was done, it asks about each reason in a dialog; any other mix goes into one
 * summary. Both ways yield hashes, which are mapped back to the people of the submission at the
 * end.
 */
import { SystemAlertCloseTimeout } from '#ui/alert-modal/system-alert-modal-data.ts';
import type {
  PeopleSelectorOutcome,
  PeopleSelectorPage,
  PeopleSelectorRefusal,
} from './people-selector-form.ts';
import type { PeopleSelectorPerson } from './people-selector-person.ts';
import type { PeopleSelectorSummaryEntry } from './outcome-data.ts';
import { OutcomeMessages } from './outcome/outcome-messages.ts';
import type { OutcomeViews } from './outcome-views.ts';

interface Report {
  readonly page: PeopleSelectorPage;
  readonly people: readonly PeopleSelectorPerson[];
  readonly outcome: PeopleSelectorOutcome;
  /** False after an override, which is offered only once. */
  readonly mayOverride: boolean;
}

/** Shows the result, and returns the refused people for whom the user wants to override it. */
export async function reportOutcome(
  views: OutcomeViews,
  { page, people, outcome, mayOverride }: Report,
): Promise<readonly PeopleSelectorPerson[]> {
  const { submit: action, done = OutcomeMessages.DONE } = page.text;
  const { showProfilePicture, refusalTimeout, ...look } = page.dialog ?? {};
  const byHash = new Map(people.map(person => [person.personHash, person]));
  const nameOf = (hash: string) => byHash.get(hash)?.displayName ?? '';
  const about = (hash: string) => ({
    title: nameOf(hash),
    profilePicture: showProfilePicture ? byHash.get(hash)?.profilePicture : undefined,
  });
  // The refusal's own fields replace the page's text for its code, so "TWICE" gets the title
  // "Already here" unless the refusal brings one. `canOverride` comes last, so that after an
  // override no refusal can be overridden again.
  const refusals = (outcome.refused ?? []).map((refusal): PeopleSelectorRefusal => ({
    ...page.refusalTexts?.[refusal.code],
    ...refusal,
    canOverride: mayOverride && refusal.canOverride,
  }));

  async function showSuccess(hashes: readonly string[]): Promise<void> {
    if (outcome.snackbar) {
      views.showSnackbar(outcome.snackbar);
      return;
    }
    const one = hashes.length === 1 ? about(hashes[0]!) : undefined;
    // Users who scan one card after another hear the result and only glance at the screen.
    const hasPicture = one?.profilePicture ?? outcome.success?.profilePicture;
    // With sound and no picture there is little to look at, so the dialog closes after the short
    // time.
    const isBrief = look.audioAlerts && !hasPicture;
    // Later spreads win: one person's name and picture replace the general look, and
    // `outcome.success` can replace everything before it, including the timeout.
    await views.openDialog({
      ...look,
      ...one,
      subTitle: one
        ? OutcomeMessages.ONE_DONE(done)
        : OutcomeMessages.SEVERAL_DONE(hashes.length, done),
      closeTimeout: isBrief ? SystemAlertCloseTimeout.SHORT : SystemAlertCloseTimeout.MEDIUM,
      ...outcome.success,
    });
  }

  /** Each reason has to be overridden. If one can't be, the others don't matter. */
  async function askAboutOne(hash: string): Promise<string[]> {
    // With an overridable "TWICE" and a final "BLOCKED", only "BLOCKED" is shown, without a way to
    // continue.
    const final = refusals.find(({ canOverride }) => !canOverride);
    for (const refusal of final ? [final] : refusals) {
      const { title, message, details, canOverride } = refusal;
      const answer = await views.openDialog({
        ...look,
        ...about(hash),
        type: 'error',
        subTitle: title ?? OutcomeMessages.DENIED(action),
        extendedMessage: message ?? (title ? undefined : OutcomeMessages.UNKNOWN),
        detailedMessage: details,
        closeTimeout: refusalTimeout,
        canContinue: canOverride,
        continueText: refusal.continueText ?? OutcomeMessages.ANYWAY(action),
        ...(refusal.closeText && { closeText: refusal.closeText }),
      });
      // Only "continue" leads to the next reason. Any other answer, or none, stops here and
      // overrides nothing.
      if (answer?.action === 'continue') continue;
      if (outcome.declined) views.showError(outcome.declined);
      return [];
    }
    return [hash];
  }

  function askAboutSeveral(): Promise<readonly string[]> {
    // One final refusal makes all error entries of that person read-only. The summary offers a
    // submission only if at least one refused person has no final refusal.
    const final = new Set(refusals.filter(one => !one.canOverride).map(one => one.personHash));
    const displayOnly = refusals.every(({ personHash }) => final.has(personHash));
    return views.openSummary({
      title: OutcomeMessages.SUMMARY(action),
      message: OutcomeMessages.NOT_DONE(done),
      ...(!displayOnly && { subMessage: OutcomeMessages.PICK(action), submitLabel: action }),
      displayOnly,
      disableCloseConfirmDialog: displayOnly,
      errorsData: [
        ...outcome.done.map((hash): PeopleSelectorSummaryEntry => ({
          hash,
          name: nameOf(hash),
          status: 'success',
          reasons: [OutcomeMessages.ONE_DONE(done)],
        })),
        ...refusals.map(({ personHash, title, message, details }): PeopleSelectorSummaryEntry => ({
          hash: personHash,
          name: nameOf(personHash),
          status: 'error',
          reasons: [title ?? message ?? OutcomeMessages.DENIED(action)],
          readonly: final.has(personHash),
          advancedTooltip: details,
          reasonDescriptions: title && message,
        })),
      ],
    });
  }

  // An outcome with neither refusals nor people done shows nothing, not even its snackbar.
  if (!refusals.length) {
    if (outcome.done.length) await showSuccess(outcome.done);
    return [];
  }
  const { personHash } = refusals[0]!;
  // Several refusals of the same person still count as one. If Ada was done and only Ben refused,
  // the summary is used, because it has to show both.
  const isOne = !outcome.done.length && refusals.every(one => one.personHash === personHash);
  const hashes = await (isOne ? askAboutOne(personHash) : askAboutSeveral());
  // Hashes that don't belong to the submitted people are dropped.
  return hashes.flatMap(hash => byHash.get(hash) ?? []);
}
