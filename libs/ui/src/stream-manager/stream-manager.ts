import { Service } from '@angular/core';

interface RestartableList {
  restart(options?: { clear: boolean }): unknown;
}

/**
 * The lists on the screen, by the names that features gave them. Whoever changes what a list shows
 * lets it load anew, without holding it.
 */
@Service()
export class StreamManager {
  private readonly names = new Map<RestartableList, string>();

  /** Returns what ends the registration. Lists may share a name, or have none. */
  register(list: RestartableList, name = ''): () => void {
    this.names.set(list, name);
    return () => this.names.delete(list);
  }

  /** Empties the lists of this name and loads them anew. Answers false when there is none. */
  async restartStreamIfAvailable(name: string): Promise<boolean> {
    const named = [...this.names].filter(([, given]) => given === name);
    await Promise.all(named.map(([list]) => list.restart({ clear: true })));
    return named.length > 0;
  }

  /** The same for a list that must be there. */
  async restartStream(name: string): Promise<void> {
    const isRestarted = await this.restartStreamIfAvailable(name);
    if (!isRestarted) throw new Error(`Stream '${name}' is not registered`);
  }

  /** The same for one name or several; no name means none. */
  async restartStreams(names: string | readonly string[] = []): Promise<void> {
    const wanted = [names].flat().filter(Boolean);
    await Promise.all(wanted.map(name => this.restartStreamIfAvailable(name)));
  }

  /** Loads every list anew, after content was deleted that any of them may show. */
  async restartAllStreams(): Promise<void> {
    await Promise.all([...this.names.keys()].map(list => list.restart()));
  }
}
