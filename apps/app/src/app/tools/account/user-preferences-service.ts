import { Service, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthActions } from '#app/session/auth-store.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { UserPreferences } from '#generated/services/user_preferences';
import type { UserPreferencesInfo, UserPreferencesMetadata } from '#generated/user_preferences';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectReloadAfterLoss } from '#ui/stream-manager/inject-reload-after-loss.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

export type PreferenceValue = boolean | string;

export interface UserPreference {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly category: string;
  readonly value: PreferenceValue;
}

type Values = Readonly<Record<string, PreferenceValue>>;

/** The preference that switches direct messages to the person on and off. It applies at once. */
export const DIRECT_MESSAGING = 'directMessaging';

/** Each person has their own state, so that a late answer never reaches the next user. */
const createState = () => ({
  descriptions: signal<readonly UserPreferencesMetadata[]>([]),
  saved: signal<Values>({}),
  /** Values that the person has chosen and the backend hasn't confirmed yet. */
  chosen: signal<Readonly<Record<string, { readonly value: PreferenceValue }>>>({}),
  lastUpdate: Promise.resolve() as Promise<unknown>,
});
type State = ReturnType<typeof createState>;

/** The preferences of the signed-in person. The backend decides which ones exist. */
@Service()
export class UserPreferencesService {
  private readonly client = grpcClient(UserPreferences);
  private readonly failures = inject(FailureService);
  private readonly store = inject(Store);

  private readonly noticeLoss = injectReloadAfterLoss(() => {
    const state = this.state();
    const load = async () => this.apply(state, (await this.client.get({})).userPreferences);
    // In turn with the updates, so that a late answer can't undo a later one.
    return (state.lastUpdate = state.lastUpdate.then(load, load));
  });
  private readonly state = sessionSignal(createState);

  /** The preferences in the backend's order. Those without a value are left out. */
  readonly userPreferences = computed((): readonly UserPreference[] =>
    this.state()
      .descriptions()
      .flatMap(({ id, name, description, category }) => {
        const value = this.getPreferencesValue(id);
        return value === undefined ? [] : [{ id, name, description, category, value }];
      }),
  );

  getPreferencesValue(id: string): PreferenceValue | undefined {
    const { chosen, saved } = this.state();
    return chosen()[id]?.value ?? saved()[id];
  }

  /** Always reads the descriptions again. */
  async fetch(): Promise<void> {
    const state = this.state();
    await Promise.all([this.fetchDescriptions(state), this.fetchValues(state)]);
  }

  async fetchIfNeeded(): Promise<void> {
    const state = this.state();
    const isDescribed = state.descriptions().length > 0;
    await Promise.all([!isDescribed && this.fetchDescriptions(state), this.fetchValues(state)]);
  }

  /** Shows the new value at once. If it can't be saved, the old one returns and the promise rejects. */
  async updatePreference(id: string, value: PreferenceValue): Promise<void> {
    const state = this.state();
    const choice = { value };
    state.chosen.update(chosen => ({ ...chosen, [id]: choice }));
    const wireValue =
      typeof value === 'string'
        ? { case: 'stringValue' as const, value }
        : { case: 'boolValue' as const, value };
    const send = () => this.client.update({ id, value: { value: wireValue } });
    // The calls run one after the other, so that the last choice wins at the backend.
    const update = state.lastUpdate.then(send, send);
    state.lastUpdate = update;
    try {
      const { updatedUserPreferences } = await update;
      state.saved.update(values => ({ ...values, [id]: value }));
      this.merge(state, updatedUserPreferences);
      this.triggerLocalUpdates(state, id, updatedUserPreferences?.idValues[id]?.value.value);
    } catch (error) {
      this.noticeLoss(error);
      throw error;
    } finally {
      state.chosen.update(chosen => {
        const { [id]: latest, ...others } = chosen;
        return latest === choice ? others : chosen;
      });
    }
  }

  async resetPreferences(): Promise<void> {
    const state = this.state();
    const { resettedUserPreferences } = await this.client.reset({});
    this.apply(state, resettedUserPreferences);
  }

  private apply(state: State, info: UserPreferencesInfo | undefined): void {
    this.merge(state, info);
    const directMessaging = info?.idValues[DIRECT_MESSAGING]?.value.value;
    if (directMessaging !== undefined) {
      this.triggerLocalUpdates(state, DIRECT_MESSAGING, directMessaging);
    }
  }

  private async fetchDescriptions({ descriptions }: State): Promise<void> {
    descriptions.set((await this.client.metadata({})).metadata);
  }

  private async fetchValues(state: State): Promise<void> {
    if (Object.keys(state.saved()).length > 0) return;
    this.merge(state, (await this.client.get({})).userPreferences);
  }

  private merge({ saved }: State, info: UserPreferencesInfo | undefined): void {
    const news = Object.entries(info?.idValues ?? {}).flatMap(([id, { value }]) =>
      value.case === undefined ? [] : [[id, value.value] as const],
    );
    saved.update(values => ({ ...values, ...Object.fromEntries(news) }));
  }

  /** Passes a saved value to the features that depend on it. */
  private triggerLocalUpdates(state: State, id: string, value: PreferenceValue | undefined): void {
    if (value === undefined) {
      this.failures.report(new Error(`Invalid triggerLocalUpdates value for key ${id}`));
    }
    if (id !== DIRECT_MESSAGING || typeof value !== 'boolean' || state !== this.state()) return;
    this.store.dispatch(AuthActions.updateDMPersonalPreference({ dmPersonalPreference: value }));
  }
}
