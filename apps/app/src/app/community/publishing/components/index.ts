export { SlCommentSettingsSelectionComponent } from './sl-comment-settings-selection-component.ts';
export { SlContentPublishControlsComponent } from './sl-content-publish-controls-component.ts';
export { SorlaPublishInfoEditorComponent } from './sorla-publish-info-editor-component.ts';
