/**
 * The colors that users can choose, by hue: the base color, a light tint, a medium, a muted and a
 * dark shade.
 */
export const FormColorPalette = {
  red: ['#EA4335', '#FFBDBD', '#DF6565', '#964D47', '#7D0A00'],
  orange: ['#FF6D01', '#FFCBA5', '#F09959', '#AB612A', '#6A3208'],
  yellow: ['#FFB700', '#FFE7A0', '#F0CA5B', '#AF9B5E', '#6A4F00'],
  green: ['#1CB445', '#B9FFCB', '#6EE28D', '#60936D', '#035A1A'],
  turquoise: ['#10BDCA', '#C4FBFF', '#83E2E9', '#468A90', '#02484D'],
  blue: ['#1669F1', '#C9DDFF', '#6396E9', '#395E9B', '#002666'],
  purple: ['#7126EB', '#D8C0FF', '#9F77E1', '#62488C', '#2B0071'],
  pink: ['#F846D1', '#FFC2F1', '#EC76D2', '#A54B91', '#6C0055'],
} as const;
