export const WelcomeMessages = {
  NEXT: 'Next',
  DONE: 'Get started',
  CLOSE: 'Skip',
} as const;
