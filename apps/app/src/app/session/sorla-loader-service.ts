import { Service, inject } from '@angular/core';
import { type SorlaMinimal, sorlaProtoToSorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { Identity } from '#platform/identity/identity.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';

/** Loads the Sorla to which a person changes. */
@Service()
export class SorlaLoaderService {
  private readonly client = grpcClient(SorlaManager);
  private readonly identity = inject(Identity);

  /** All Sorlas in which the person can work, without their settings. */
  async loadAll(): Promise<SorlaMinimal[]> {
    const { sorla } = await expectOk(this.client.readSorlas({}));
    return sorla.map(record => sorlaProtoToSorlaMinimal(record, []));
  }

  /**
   * Resolves when the Sorla has loaded completely and the ID token contains the person's
   * permissions there.
   */
  async load(sorlaHash: string): Promise<SorlaMinimal> {
    const [{ sorla }, { settings }, { featureToggle }] = await Promise.all([
      expectOk(this.client.readSorlas({ hash: [sorlaHash] })),
      this.client.getSorlaSettings({ sorlaHash }),
      this.client.getSorlaFeatureToggles({ sorlaHash }),
    ]);
    const record = sorla[0];
    if (!record) throw new Error(`No Sorla ${sorlaHash}`);
    // Comes last, so that a failed change leaves the permissions as they were.
    await this.identity.getIdToken(true);
    return sorlaProtoToSorlaMinimal(record, settings, featureToggle);
  }
}
