/*
 * Checks that a failed video stays on its failure notice until the user acts, even when all
 * streams are restarted.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SlVideoPlayerComponent } from './sl-video-player-component.ts';

it('does not start to play by itself when the connection returns', async () => {
  const video = { cloudflareVideoUrl: '', videoUrl: 'https://videos.example/assembly.mp4' };
  const fixture = TestBed.createComponent(SlVideoPlayerComponent, {
    bindings: [inputBinding('video', () => video)],
  });
  TestBed.tick();
  const element = fixture.nativeElement as HTMLElement;
  element.querySelector('button')!.click();
  TestBed.tick();
  const player = element.querySelector('video')!;
  // The template reads the element's own error when the event fires. That property has only a
  // getter, so it is redefined on this one element.
  Object.defineProperty(player, 'error', { value: new Error('The stream ended') });
  player.dispatchEvent(new Event('error'));
  TestBed.tick();
  expect(element.querySelector('sl-failure')).not.toBeNull();

  // An automatic retry would call play() and bring the video element back.
  await TestBed.inject(StreamManager).restartAllStreams();
  TestBed.tick();
  expect(element.querySelector('video')).toBeNull();
});
