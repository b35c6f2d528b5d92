export const CheckinMessages = {
  CHECK: (direction: 'in' | 'out') => `Check ${direction}`,
  CHECKED: (direction: 'in' | 'out') => `checked ${direction}`,
  REQUEST_FAILED: 'Something went wrong when trying to make the request',
  REASONS_FAILED: 'The check in reasons could not be loaded',
} as const;
