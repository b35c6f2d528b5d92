import { Service } from '@angular/core';

interface RestartableList {
  restart(options?: { clear: boolean }): unknown;
}

/**
 * Refreshes lists after a change. The service that made the change restarts a name. The lists
 * registered under that name, and everything that follows it through `refreshOn`, reload.
 */
@Service()
export class StreamManager {
  private readonly names = new Map<RestartableList, readonly string[]>();

  /** Returns a function that unregisters the list. Lists may share names or have none. */
  register(list: RestartableList, names: string | readonly string[] = []): () => void {
    this.names.set(list, [names].flat());
    return () => this.names.delete(list);
  }

  /** Clears and reloads the lists with this name. Resolves to false if there are none. */
  async restartStreamIfAvailable(name: string): Promise<boolean> {
    const named = [...this.names].filter(([, given]) => given.includes(name));
    await Promise.all(named.map(([list]) => list.restart({ clear: true })));
    return named.length > 0;
  }

  /** Like `restartStreamIfAvailable`, but rejects if no list has this name. */
  async restartStream(name: string): Promise<void> {
    const isRestarted = await this.restartStreamIfAvailable(name);
    if (!isRestarted) throw new Error(`Stream '${name}' is not registered`);
  }

  /** Restarts one name or several, skipping those that are not registered. */
  async restartStreams(names: string | readonly string[] = []): Promise<void> {
    const wanted = [names].flat().filter(Boolean);
    await Promise.all(wanted.map(name => this.restartStreamIfAvailable(name)));
  }

  /**
   * Reloads every list, for deleted content that could appear in any of them. Without `options`, each
   * list decides whether it is cleared first.
   */
  async restartAllStreams(options?: { clear: boolean }): Promise<void> {
    await Promise.all([...this.names.keys()].map(list => list.restart(options)));
  }
}
