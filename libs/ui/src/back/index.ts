export { BackStack } from './back-stack.ts';
export { LayerLocationStrategy } from './layer-location-strategy.ts';
