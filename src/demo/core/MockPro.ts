import type { MockState } from './MockState';

/** The demo's pins, saved and scheduled messages, polls and folders. */
export class MockPro {
  constructor(
    readonly s: MockState,
    readonly personal: () => boolean,
    readonly meName: () => string,
  ) {}
}
