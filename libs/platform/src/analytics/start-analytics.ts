import { getAnalytics, logEvent, setUserProperties } from 'firebase/analytics';
import { type FirebaseOptions, initializeApp } from 'firebase/app';

export const startAnalytics = (project: FirebaseOptions) => ({
  analytics: getAnalytics(initializeApp(project)),
  logEvent,
  setUserProperties,
});
