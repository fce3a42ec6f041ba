import type { IceAnswer, IceServer } from '@/api/records/calls';
import { DEFAULT_ICE_SERVERS, refreshDelay } from './ice';
import type { Lifetime } from './lifetime';

const RETRY_MS = 60_000;

/** The servers through which two phones find each other. Their credentials expire, so new ones are fetched in time. */
export class IceSupply {
  servers = DEFAULT_ICE_SERVERS;
  /** Milliseconds since 1970; null when they last for ever. */
  private dueAt: number | null = null;
  private cancelRefresh = () => {};

  constructor(
    private readonly life: Lifetime,
    private readonly fetch: () => Promise<IceAnswer>,
    private readonly changed: (servers: readonly IceServer[]) => void,
  ) {}

  take({ ice_servers: servers, ice_ttl: ttl }: IceAnswer): void {
    if (servers?.length) {
      this.servers = servers;
      this.changed(servers);
    }
    const delay = refreshDelay(ttl);
    this.dueAt = delay === null ? null : Date.now() + delay;
    this.refreshAfter(delay);
  }

  /** Replaces expired servers before they are needed: a sleeping phone's timers stand still. */
  async makeFresh(): Promise<void> {
    if (this.dueAt !== null && Date.now() > this.dueAt) await this.refresh();
  }

  private refreshAfter(delay: number | null): void {
    this.cancelRefresh();
    if (delay !== null) this.cancelRefresh = this.life.after(delay, () => void this.refresh());
  }

  private async refresh(): Promise<void> {
    try {
      this.take(await this.life.ifWanted(this.fetch()));
    } catch {
      this.refreshAfter(RETRY_MS);
    }
  }
}
