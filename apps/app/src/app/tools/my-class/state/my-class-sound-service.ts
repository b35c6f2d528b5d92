import { DestroyRef, Service, effect, inject, untracked } from '@angular/core';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { AudioPlayerService } from '#platform/audio/audio-player-service.ts';
import { PingSound } from '#platform/audio/ping-sound.ts';
import { MyClassHallPassService } from './my-class-hall-pass-service.ts';
import { MyClassStore } from './my-class-store.ts';

const SOUNDS = [PingSound.POSITIVE_PING, PingSound.HALL_PASS_PING];

/**
 * Plays sounds for assignments and pass requests, for teachers who look at their class and not at
 * the screen.
 */
@Service({ autoProvided: false })
export class MyClassSoundService {
  private readonly passes = inject(MyClassHallPassService);
  private readonly player = inject(AudioPlayerService);
  private readonly store = inject(MyClassStore);

  constructor() {
    effect(() => this.store.preferences().enabledSound && this.player.addAudio(SOUNDS));
    inject(DestroyRef).onDestroy(() => this.player.removeAudio(SOUNDS));

    let known: ReadonlySet<number> | undefined;
    effect(() => {
      if (!this.passes.hasLoaded()) return;
      const requests = [...this.passes.byStudent().values()].filter(
        ({ status }) => status.state === HallPassStatus.PENDING_APPROVAL,
      );
      const shown = untracked(this.store.studentsWithHallpass).map(({ personHash }) => personHash);
      const isNew = requests.some(
        ({ id, recipientPersonView }) =>
          known && !known.has(id) && shown.includes(recipientPersonView.personHash),
      );
      known = new Set(requests.map(({ id }) => id));
      if (isNew) untracked(() => this.play(PingSound.HALL_PASS_PING));
    });
  }

  play(sound: PingSound): void {
    if (this.store.preferences().enabledSound) void this.player.playAudio(sound);
  }
}
