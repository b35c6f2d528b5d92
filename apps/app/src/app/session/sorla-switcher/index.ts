export { SorlaSwitcherService, type SwitchSorlaModalData } from './sorla-switcher-service.ts';
