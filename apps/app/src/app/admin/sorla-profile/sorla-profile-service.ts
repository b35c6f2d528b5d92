/*
 * Loads the profile and keeps the page's copy in step with the user's changes. A change goes to
 * the backend first, then to SorlaFacade and last to the loaded profile, so a rejected call leaves
 * both as they were. Changed links come from a form outside of this service and arrive as a reload
 * through their stream name.
 */
import { Service, inject, resource } from '@angular/core';
import { Router } from '@angular/router';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { SorlaChanges } from '#app/shared/sorla/sorla-draft.ts';
import type { SorlaProfile } from '#app/shared/sorla/sorla-profile.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { LINK_FORM_DATA_KEY, type ProfileLink, SORLA_LINKS_CHANGED } from './sorla-link.ts';

type ProfileChanges = Pick<SorlaChanges, 'name' | 'placeId' | 'phone' | 'websiteUrl' | 'email'>;

/** The current Sorla's profile, for its page. Failed changes reject. */
@Service({ autoProvided: false })
export class SorlaProfileService {
  private readonly router = inject(Router);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  private readonly storage = inject(UserStorage);

  readonly profile = resource({
    loader: async () => {
      const profile = await this.sorlaService.readUserSorla();
      // A missing profile becomes an error, so that the page can show a failure, and a loaded
      // value is always a profile.
      if (profile) return profile;
      throw new Error('The backend sent no profile');
    },
  });

  private readonly reload = injectReload(this.profile);

  constructor() {
    refreshOn(SORLA_LINKS_CHANGED, this.profile);
  }

  /** Empty values aren't sent, so this never clears a field. */
  async updateSorlaProfile(wanted: ProfileChanges): Promise<void> {
    // Turns { name: 'Maple High', phone: '' } into { name: 'Maple High' }. If nothing is left, the
    // method returns before any call.
    const changes: ProfileChanges = Object.fromEntries(
      Object.entries(wanted).filter(([, value]) => value),
    );
    if (!Object.keys(changes).length) return;
    // Read before the call, so that the new name goes to the Sorla that was current when saving
    // began. There must be a current one.
    const { hash } = this.sorlaFacade.sorlaInfo()!;
    const stored = await this.sorlaService.updateSorlaProfile(changes);
    if (changes.name) await this.sorlaFacade.updateSorla(hash, { name: changes.name });
    this.change(stored);
    // Reload the profile, because the answer doesn't contain the address as text.
    if (changes.placeId) this.reload();
  }

  async updateLogo(asset: string): Promise<void> {
    // Remembers the Sorla before the upload, for the same reason as in updateSorlaProfile.
    const { hash } = this.sorlaFacade.sorlaInfo()!;
    const logoUrl = getImageUrl(
      (await this.sorlaService.updateSorlaImage('', asset)).sorlaImageInfo,
    );
    await this.sorlaFacade.updateSorla(hash, { logo: logoUrl });
    this.change({ logoUrl });
  }

  async openSorlaLinkForm(link: ProfileLink): Promise<void> {
    // Must be finished before navigating, because the form reads the storage as soon as it starts.
    // A new link is stored as well, which replaces any link left from before.
    await this.storage.setItem(LINK_FORM_DATA_KEY, link);
    await this.router.navigate([
      '/',
      { outlets: { [OverlayOutlet.OVERLAY]: ['sorla-profile-link'] } },
    ]);
  }

  private change(changes: Partial<SorlaProfile> | undefined): void {
    // The answer may be older than this change, and `set` ends a load that follows another one.
    const isLoading = this.profile.isLoading();
    // Without a loaded profile there is nothing to merge into, and reading the value after a
    // failed load would throw. Loading has to be checked before this line, since it's over once
    // the value is set.
    if (this.profile.hasValue()) this.profile.set({ ...this.profile.value(), ...changes });
    if (isLoading) this.reload();
  }
}
