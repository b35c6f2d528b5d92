export { MobileAccountManager, type SavedCredentials } from './mobile-account-manager.ts';
