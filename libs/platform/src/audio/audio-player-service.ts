import { Service, inject } from '@angular/core';
import { Monitoring } from '../monitoring/monitoring.ts';

/** Plays short sounds without delay: a screen adds them when it opens and removes them when it closes. */
@Service()
export class AudioPlayerService {
  private readonly monitoring = inject(Monitoring);
  private readonly sounds = new Map<string, HTMLAudioElement>();

  addAudio(urls: readonly string[]): void {
    for (const url of urls) {
      if (this.sounds.has(url)) continue;
      const sound = new Audio(url);
      sound.preload = 'auto';
      this.sounds.set(url, sound);
    }
  }

  removeAudio(urls: readonly string[]): void {
    for (const url of urls) this.sounds.delete(url);
  }

  /** Resolves when the sound has started. A sound that wasn't added isn't played. */
  async playAudio(url: string): Promise<void> {
    const sound = this.sounds.get(url);
    if (!sound) return;
    try {
      sound.currentTime = 0;
      await sound.play();
    } catch (error) {
      this.monitoring.capture(error);
    }
  }
}
