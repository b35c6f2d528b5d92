/*
 * Loads the grades twice in parallel whenever the current Sorla changes: from local storage and
 * from the backend. The fetched ones win as soon as they exist, and are stored for the next visit.
 */
import { Service, computed, inject, resource } from '@angular/core';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SorlaService } from './sorla-service.ts';

const STORAGE_KEY = 'sorla_grade_options';

/**
 * One entry serves all Sorlas, so it records whose grades it holds.
 */
interface KeptGrades {
  readonly sorlaHash: string;
  readonly grades: readonly string[];
}

/**
 * The grades of the current Sorla, in its order. Until they are fetched, those of the last visit
 * are used.
 */
@Service()
export class GradesService {
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  private readonly storage = inject(UserStorage);
  private readonly sorlaHash = computed(() => this.sorlaFacade.sorlaInfo()?.hash);

  /**
   * While no Sorla is open the hash is `undefined`, and a resource then doesn't run its loader.
   */
  private readonly kept = resource({
    params: this.sorlaHash,
    loader: async ({ params: sorlaHash }) => {
      const kept = (await this.storage.getItem(STORAGE_KEY)) as KeptGrades | null;
      return kept?.sorlaHash === sorlaHash ? kept.grades : [];
    },
  });

  private readonly fetched = resource({
    params: this.sorlaHash,
    loader: async ({ params: sorlaHash }) => {
      const grades = await this.sorlaService.readSorlaGradeOptions();
      // Not awaited, so the grades don't wait for storage.
      void this.storage.setItem(STORAGE_KEY, { sorlaHash, grades } satisfies KeptGrades);
      return grades;
    },
  });

  readonly isLoading = this.fetched.isLoading;
  readonly error = this.fetched.error;

  readonly grades = computed((): readonly string[] => {
    // The order sets the precedence. `hasValue` comes first because reading the value of a failed
    // resource throws.
    const source = [this.fetched, this.kept].find(one => one.hasValue());
    return source?.value() ?? [];
  });

  /** Tries again after a failure. */
  reload(): void {
    this.fetched.reload();
  }
}
