// The test page has no media queries; the reduce-motion setting asks for one at load.
if (typeof window !== 'undefined' && !window.matchMedia) {
  window.matchMedia = (query: string) =>
    ({
      matches: false,
      media: query,
      onchange: null,
      addListener() {},
      removeListener() {},
      addEventListener() {},
      removeEventListener() {},
      dispatchEvent: () => false,
    }) as MediaQueryList;
}

// Taps come on the clock that a test moves.
if (typeof Event !== 'undefined') Object.defineProperty(Event.prototype, 'timeStamp', { get: () => performance.now() });
