/*
 * Implements the document store on Firestore. The constructor opens the database for the given
 * project, and the methods address it by slash-separated paths. Listing is a single query, whereas
 * `added` keeps a snapshot listener open until its subscriber leaves.
 */
import { initializeApp } from 'firebase/app';
import {
  collection,
  connectFirestoreEmulator,
  deleteDoc,
  doc,
  getDocs,
  getFirestore,
  onSnapshot,
  query,
  setDoc,
  where,
} from 'firebase/firestore';
import { Observable } from 'rxjs';
import type { HostedProject } from '../identity/create-identity.ts';
import type { Documents, FieldValues, StoredDocument } from './documents.ts';

export class FirestoreDocuments implements Documents {
  private readonly database;

  constructor(project: HostedProject) {
    this.database = getFirestore(initializeApp(project));
    // Firestore accepts an emulator only before the database is first used, so this belongs in the
    // constructor.
    if (project.useEmulator) connectFirestoreEmulator(this.database, 'localhost', 8080);
  }

  async list(path: string, fields: FieldValues = {}) {
    // The conditions are combined with "and". Without fields there are none, and the whole
    // collection is returned.
    const conditions = Object.entries(fields).map(([field, value]) => where(field, '==', value));
    const { docs } = await getDocs(query(collection(this.database, path), ...conditions));
    return docs.map(document => ({ id: document.id, data: document.data() }));
  }

  added(path: string): Observable<StoredDocument> {
    return new Observable(subscriber => {
      let isNew = false;
      // The returned function stops the Firestore listener when the subscription ends.
      return onSnapshot(
        collection(this.database, path),
        // Without it, no snapshot arrives when the backend's answer is an empty collection.
        { includeMetadataChanges: true },
        snapshot => {
          for (const { type, doc: document } of snapshot.docChanges()) {
            if (type === 'added') {
              subscriber.next({ id: document.id, data: document.data(), isNew });
            }
          }
          // Set after the loop, so documents of the first server snapshot still count as existing.
          // Cached snapshots before it leave the flag false, and once true it stays so.
          isNew ||= !snapshot.metadata.fromCache;
        },
        error => subscriber.error(error),
      );
    });
  }

  set(path: string, data: object): Promise<void> {
    return setDoc(doc(this.database, path), data);
  }

  delete(path: string): Promise<void> {
    return deleteDoc(doc(this.database, path));
  }
}
