import { expect, it } from 'vitest';
import { videoSiteOf } from './video-site-of.ts';

it.each([
  ['https://www.youtube.com/watch?v=dQw4w9WgXcQ&t=3', 'yt dQw4w9WgXcQ'],
  ['youtu.be/dQw4w9WgXcQ?si=x', 'yt dQw4w9WgXcQ'],
  ['https://m.youtube.com/shorts/dQw4w9WgXcQ', 'yt dQw4w9WgXcQ'],
  ['https://player.vimeo.com/video/123456789', 'vimeo 123456789'],
  ['https://vimeo.com/channels/staffpicks/123456789', 'vimeo 123456789'],
  ['https://www.youtube.com/', ''],
  ['https://youtube.com.example.org/watch?v=dQw4w9WgXcQ', ''],
  ['javascript:alert(1)', ''],
  ['', ''],
])('reads %s', (address, expected) => {
  const { site = '', id = '' } = videoSiteOf(address) ?? {};
  expect(`${site} ${id}`.trim()).toBe(expected);
});
