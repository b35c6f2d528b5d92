export { UserStorage } from './user-storage.ts';
