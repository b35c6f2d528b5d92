/*
 * Wraps the generated gRPC clients for automation groups and their steps. Changes go through a
 * shared announcer, which waits for the call and then restarts the streams under
 * AUTOMATIONS_CHANGED, while reads go straight to the client. A rejected change reaches the caller
 * without a restart.
 */
import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { AutoResetFrequency } from '#domain/behavior/automation-rules.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import type {
  Automation,
  AutomationAction,
  AutomationActionSchema,
  AutomationSchema,
} from '#generated/automation';
import { AutomationActionManager } from '#generated/services/automation_action_manager';
import { AutomationManager } from '#generated/services/automation_manager';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Restarted after a group or one of its steps was created, changed or deleted. */
export const AUTOMATIONS_CHANGED = 'AutomationsChanged';

/**
 * Must be called in an injection context, as the field initializers of both services do. The
 * returned function passes the call's result through, so it can wrap a request without changing
 * what the caller gets.
 */
function injectAnnouncer() {
  const streams = inject(StreamManager);
  return async <T>(call: Promise<T>): Promise<T> => {
    const result = await call;
    // Not awaited, so the caller gets the result without waiting for the streams.
    void streams.restartStreams(AUTOMATIONS_CHANGED);
    return result;
  };
}

/** Reads and changes automation groups. Failed calls reject. */
@Service()
export class AutomationGroupDataService {
  private readonly client = grpcClient(AutomationManager);
  private readonly announce = injectAnnouncer();

  async fetchAll(onlyDisabledConsequence = false): Promise<Automation[]> {
    return (await this.client.listAutomations({ onlyDisabledConsequence })).automations;
  }

  /**
   * Rejects a schedule that this version doesn't know, because saving the group would remove it.
   */
  async fetch(id: number): Promise<Automation> {
    const group = await this.client.getAutomation({ id });
    // The results of toEnumValue() aren't used; the loop is there for the error on an unknown
    // frequency.
    for (const { frequency } of group.autoReset) toEnumValue(AutoResetFrequency, frequency);
    return group;
  }

  create(automation: MessageInitShape<typeof AutomationSchema>): Promise<Automation> {
    return this.announce(this.client.createAutomation({ automation }));
  }

  update(group: MessageInitShape<typeof AutomationSchema>): Promise<Automation> {
    // The threshold follows the spread, so a value in the group is overwritten with 0. The
    // caller's object isn't changed.
    return this.announce(this.client.updateAutomation({ automation: { ...group, threshold: 0 } }));
  }

  /**
   * Waits for the announcer but drops the server's response.
   */
  async delete(id: number): Promise<undefined> {
    await this.announce(this.client.deleteAutomation({ id }));
  }
}

type StepInit = MessageInitShape<typeof AutomationActionSchema>;

/** Reads and changes the steps of automation groups. Failed calls reject. */
@Service()
export class AutomationStepDataService {
  private readonly client = grpcClient(AutomationActionManager);
  private readonly announce = injectAnnouncer();

  /**
   * Takes the id of the group, while fetch() and delete() in this class take the id of a step.
   */
  async fetchAll(automationId: number): Promise<AutomationAction[]> {
    return (await this.client.listAutomationActions({ automationId })).automationActions;
  }

  fetch(id: number): Promise<AutomationAction> {
    return this.client.getAutomationAction({ id });
  }

  create(automationAction: StepInit): Promise<AutomationAction> {
    return this.announce(this.client.createAutomationAction({ automationAction }));
  }

  update(automationAction: StepInit): Promise<AutomationAction> {
    return this.announce(this.client.updateAutomationAction({ automationAction }));
  }

  async delete(id: number): Promise<void> {
    await this.announce(this.client.deleteAutomationAction({ id }));
  }
}
