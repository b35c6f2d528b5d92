/**
 * Texts of the bar's buttons. `INSERT` also names the popover.
 */
export const TemplateVariablesMessages = {
  INSERT: '[Insert variables]',
  PREVIEW: 'Preview',
  END_PREVIEW: 'End preview',
} as const;
