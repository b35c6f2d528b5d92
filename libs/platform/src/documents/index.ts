export { Documents, type StoredDocument } from './documents.ts';
export { HostedDocuments } from './hosted-documents.ts';
export { LocalDocuments } from './local-documents.ts';
