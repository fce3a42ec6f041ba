import type { SpacesApi } from '@/api/records/spaces';
import { comingLater } from '../answering';

/** The demo's spaces. There are none yet, and none can be made. */
class ComingSpaces {
  list = async () => ({ spaces: [], templates: [] });

  constructor() {
    // biome-ignore lint/correctness/noConstructorReturn: answers for every operation that is not there yet
    return new Proxy(this, {
      get: (own, name) =>
        name in own || typeof name === 'symbol' || name === 'then'
          ? Reflect.get(own, name)
          : async () => {
              throw comingLater();
            },
    });
  }
}

export const MockSpacesApi = ComingSpaces as unknown as new () => SpacesApi;
