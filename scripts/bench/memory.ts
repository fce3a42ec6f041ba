// How much memory a page takes.
import type { Browser, Page } from '@playwright/test';

/** Megabytes. */
export interface Memory {
  /** What its scripts hold. */
  scripts: number;
  /**
   * What its process holds for itself: with the text of the scripts, elements, pictures and layers. After an hour, a
   * few megabytes of it are requests that the browser keeps for the tool which drives it.
   */
  whole: number;
}

interface TraceEvent {
  pid: number;
  args: { name?: string; dumps?: { process_totals?: { private_footprint_bytes?: string } } };
}

const MEGABYTE = 1024 * 1024;

/** The process of the only open page. */
async function measureProcess(browser: Browser): Promise<number> {
  const tools = await browser.newBrowserCDPSession();
  const events: TraceEvent[] = [];
  tools.on('Tracing.dataCollected', ({ value }) => events.push(...(value as unknown as TraceEvent[])));
  const ended = new Promise((resolve) => tools.once('Tracing.tracingComplete', resolve));
  await tools.send('Tracing.start', {
    traceConfig: {
      includedCategories: ['disabled-by-default-memory-infra'],
      excludedCategories: ['*'],
      memoryDumpConfig: {},
    },
  });
  // Collects garbage first.
  await tools.send('Tracing.requestMemoryDump', { deterministic: true, levelOfDetail: 'light' });
  await tools.send('Tracing.end');
  await ended;
  await tools.detach();

  const pages = new Set(events.filter(({ args }) => args.name === 'Renderer').map(({ pid }) => pid));
  const sizes = events
    .filter(({ pid }) => pages.has(pid))
    .flatMap(({ args }) => args.dumps?.process_totals?.private_footprint_bytes ?? [])
    .map((bytes) => Number.parseInt(bytes, 16) / MEGABYTE);
  if (sizes.length !== 1) throw new Error(`One page has to be open, not ${sizes.length}.`);
  return sizes[0]!;
}

export async function measureMemory(page: Page): Promise<Memory> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await tools.send('Runtime.getHeapUsage');
  await tools.detach();
  return { scripts: usedSize / MEGABYTE, whole: await measureProcess(page.context().browser()!) };
}
