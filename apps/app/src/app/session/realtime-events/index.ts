export { type RealtimeEvent, RealtimeEventsService } from './realtime-events-service.ts';
