/*
 * Builds two lists of routes with the same three paths, so that either overlay opens without a
 * hash, with one, or with a hash and a print segment.
 */
import type { Type } from '@angular/core';
import type { Routes } from '@angular/router';
import { ViewIdOverlayComponent } from './card/view-id-overlay-component.ts';
import { SuicidePreventionHotlineOverlayComponent } from './crisis/suicide-prevention-hotline-overlay-component.ts';

const sideRoutes = (component: Type<unknown>): Routes =>
  ['', ':hash', ':hash/:print'].map(path => ({ path, component }));

export const VIEW_ID_ROUTES = sideRoutes(ViewIdOverlayComponent);
export const CRISIS_RESOURCES_ROUTES = sideRoutes(SuicidePreventionHotlineOverlayComponent);
