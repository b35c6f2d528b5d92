/*
 * Plays one sound for success and another for an error. Both are registered on creation and
 * removed when the providing injector is destroyed. The preference is read at each call, so
 * switching the sound on or off applies from the next result.
 */
import { DestroyRef, Service, computed, inject } from '@angular/core';
import { KioskStorage } from '#app/shared/kiosk-setup/kiosk-storage.ts';
import { AudioPlayerService } from '#platform/audio/audio-player-service.ts';
import { PingSound } from '#platform/audio/ping-sound.ts';

const SOUNDS = { success: PingSound.POSITIVE_PING, error: PingSound.NEGATIVE_PING };

/** The kiosk's frame provides it, and so keeps the sounds loaded. */
@Service({ autoProvided: false })
export class KioskAudioService {
  private readonly player = inject(AudioPlayerService);
  private readonly storage = inject(KioskStorage);

  readonly isEnabled = computed(() => !!this.storage.get().audioEnabled);

  constructor() {
    this.player.addAudio(Object.values(SOUNDS));
    // Must remove the same sounds that were added above.
    inject(DestroyRef).onDestroy(() => this.player.removeAudio(Object.values(SOUNDS)));
  }

  play(kind: keyof typeof SOUNDS): void {
    if (this.isEnabled()) void this.player.playAudio(SOUNDS[kind]);
  }
}
