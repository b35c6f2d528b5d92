export { escapeFormula, unescapeFormula } from './escape-formula.ts';
