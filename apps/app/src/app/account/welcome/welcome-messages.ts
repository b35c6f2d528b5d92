export const WelcomeMessages = {
  NEXT: 'Next',
  DONE: 'Get started',
  CLOSE: 'Skip',
} as const;

export const SchoolSelectMessages = {
  TITLE: 'Which school do you belong to?',
  TITLE_PARENT: 'Which schools do your children go to?',
  DONE: 'Done',
  ALL_SCHOOLS_NOTE: 'You can work with every school, whichever you choose here.',
} as const;
