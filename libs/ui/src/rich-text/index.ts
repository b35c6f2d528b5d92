export { SlQuillEditorComponent } from './sl-quill-editor-component.ts';
export { SlTextareaComponent } from './sl-textarea-component.ts';
export { TextEditorBase } from './text-editor-base.ts';
