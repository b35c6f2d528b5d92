export { AudioPlayerService } from './audio-player-service.ts';
export { PingSound } from './ping-sound.ts';
