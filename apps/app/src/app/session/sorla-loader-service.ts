import { Service, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { sorlaProtoToSorlaMinimal } from '#domain/sorla';
import { SorlaManager } from '#generated/services/sorla_manager';
import { Identity } from '#platform/identity';
import { grpcClient } from '#wire/client';
import { SorlaFacade } from './sorla-facade.ts';
import { SorlaActions } from './sorla-store.ts';

/** Loads the Sorlas in which a person can work. */
@Service()
export class SorlaLoaderService {
  private readonly client = grpcClient(SorlaManager);
  private readonly identity = inject(Identity);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly store = inject(Store);

  /** Makes a Sorla the current one once all of it is here, with what the person may do there. */
  async open(sorlaHash: string): Promise<void> {
    const [{ sorla }, { settings }, { featureToggle }] = await Promise.all([
      this.client.readSorlas({ hash: [sorlaHash] }),
      this.client.getSorlaSettings({ sorlaHash }),
      this.client.getSorlaFeatureToggles({ sorlaHash }),
      this.identity.getIdToken(true),
    ]);
    const record = sorla[0];
    if (!record) throw new Error(`No Sorla ${sorlaHash}`);
    const known = this.sorlaFacade.allSorlas().find(({ hash }) => hash === sorlaHash);
    await this.sorlaFacade.setSorlaSettings({
      ...known,
      ...sorlaProtoToSorlaMinimal(record, settings, featureToggle),
    });
  }

  /** Adds the person's other Sorlas to those that are known. */
  async loadAll(): Promise<void> {
    const { sorla } = await this.client.readSorlas({ hash: [] });
    const current = this.sorlaFacade.sorlaInfo()?.hash;
    const payload = sorla
      .map(record => sorlaProtoToSorlaMinimal(record, []))
      .filter(({ hash }) => hash !== current);
    this.store.dispatch(SorlaActions.setSorlaCollection({ payload }));
  }
}
