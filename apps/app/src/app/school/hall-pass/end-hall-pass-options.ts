/** The values of `manuallyEndPass` and of the setting `PASS_MUST_MANUALLY_END`. */
export const EndHallPassOptions = [
  { label: 'Manually ended', value: true },
  { label: 'Automatically ended', value: false },
];
