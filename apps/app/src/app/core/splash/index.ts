export { SplashScreenService } from './splash-screen-service.ts';
