import type { Monitoring } from './monitoring.ts';

/** The project at the service that collects errors. */
export interface MonitoringProject {
  readonly dsn: string;
  readonly version: string;
}

/** Loads the vendor's code with the first event. */
export class HostedMonitoring implements Monitoring {
  private readonly project: MonitoringProject;
  private scope: ReturnType<HostedMonitoring['createScope']> | undefined;
  private personHash: string | undefined;

  constructor(project: MonitoringProject) {
    this.project = project;
  }

  capture(error: unknown, contexts: Readonly<Record<string, unknown>> = {}): void {
    const { personHash } = this;
    this.scope ??= this.createScope();
    this.scope.then(
      scope => {
        const event = scope.clone();
        event.setUser(personHash ? { id: personHash } : null);
        event.setContext('details', contexts);
        event.captureException(error);
      },
      // Loading fails without a connection. The next event tries again.
      () => (this.scope = undefined),
    );
  }

  setUser(personHash: string | undefined): void {
    this.personHash = personHash;
  }

  private async createScope() {
    const { createMonitoringScope } = await import('./create-monitoring-scope.ts');
    return createMonitoringScope(this.project);
  }
}
