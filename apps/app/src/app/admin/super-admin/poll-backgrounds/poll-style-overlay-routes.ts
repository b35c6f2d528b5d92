/*
 * Registers the editor twice: without an ID to add a background, and with one whose parameter name
 * must match the component's input.
 */
import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { SUPER_ADMIN_ACCESS } from '../super-admin-access.ts';
import { PollBackgroundEditorComponent } from './poll-background-editor-component.ts';

export default ['editor', 'editor/:pollStyleId'].map(path =>
  pageRoute({
    path,
    component: PollBackgroundEditorComponent,
    accessRestrictions: SUPER_ADMIN_ACCESS,
  }),
) satisfies Routes;
