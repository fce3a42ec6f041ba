import type { ShareMode } from '../core/screenShareModel';

/** How the own screen is sent. Rates are in kbit/s. */
export interface ShareProfile {
  key: 'film' | 'smooth' | 'text' | 'relay' | 'relayText';
  name: string;
  /** The short side of the picture, in pixels. */
  h: number;
  fps: number;
  kbps: number;
  start: number;
  min: number;
}

/** The two "relay" profiles are for a path over TCP, which takes less. */
const SHARE_PROFILES: Readonly<Record<ShareProfile['key'], Omit<ShareProfile, 'key'>>> = {
  film: { name: '1080p30', h: 1080, fps: 30, kbps: 4000, start: 3000, min: 1200 },
  smooth: { name: '1080p60', h: 1080, fps: 60, kbps: 6000, start: 4500, min: 2000 },
  text: { name: '1080p15', h: 1080, fps: 15, kbps: 2500, start: 2000, min: 600 },
  relay: { name: '720p30', h: 720, fps: 30, kbps: 2500, start: 1500, min: 600 },
  relayText: { name: '1080p15', h: 1080, fps: 15, kbps: 1500, start: 1200, min: 400 },
};

/** A slow line costs pictures, not their sharpness. */
const SHARE_DEGRADATION = 'maintain-resolution' as const;

const CAP_KBPS = 10_000;
const BASE_KBPS = 6000;

export interface ShareLimits {
  maxKbps?: number | null;
  baseKbps?: number | null;
  textKbps?: number | null;
}

const orElse = (value: number | null | undefined, fallback: number) => (value && value > 0 ? value : fallback);

const keyFor = (mode: ShareMode, relay: boolean): ShareProfile['key'] => {
  if (mode === 'text') return relay ? 'relayText' : 'text';
  return relay ? 'relay' : mode;
};

export function shareProfileFor(mode: ShareMode, relay: boolean, limits: ShareLimits = {}): ShareProfile {
  const key = keyFor(mode, relay);
  const profile = SHARE_PROFILES[key];
  const cap = orElse(limits.maxKbps, CAP_KBPS);
  const filmRate = Math.min(SHARE_PROFILES.film.kbps, cap, orElse(limits.baseKbps, BASE_KBPS));
  const wanted = {
    film: filmRate,
    smooth: Math.round((filmRate * 1.5) / 100) * 100,
    text: orElse(limits.textKbps, SHARE_PROFILES.text.kbps),
    relay: profile.kbps,
    relayText: profile.kbps,
  };
  const kbps = Math.min(cap, wanted[key]);
  const start = Math.min(profile.start, kbps);
  return { ...profile, key, kbps, start, min: Math.min(profile.min, start) };
}

export const isRelayProfile = (profile: ShareProfile | null | undefined): boolean =>
  profile?.key === 'relay' || profile?.key === 'relayText';

/** What the sender is told about a picture whose short side has `capture` pixels. */
export const profileEncoding = ({ kbps, fps, h }: ShareProfile, capture: number) => ({
  maxBitrate: kbps * 1000,
  maxFramerate: fps,
  scaleResolutionDownBy: Math.max(1, Math.round(((capture > 0 ? capture : h) / h) * 1000) / 1000),
  degradationPreference: SHARE_DEGRADATION,
});

/** The other side knows two modes only. */
export const wireMode = (mode: ShareMode) => (mode === 'text' ? 'text' : 'film');

const SCALE_STEPS = 400;
const SCALE_STEP = 0.0001;

/**
 * By how much a screen is made smaller before it is sent. Encoders want even sides, so the nearest scale that gives
 * them is taken. The phone multiplies in 32 bits, and so does this.
 */
export function captureScale(width: number, height: number, longMax = 1920, shortMax = 1080): number {
  const long = Math.max(width, height);
  const short = Math.min(width, height);
  if (!(short > 0)) return 1;
  const wanted = Math.min(1, longMax / long, shortMax / short);
  if (wanted >= 1) return 1;
  const isEven = (side: number, scale: number) => Math.trunc(Math.fround(side * scale)) % 2 === 0;
  for (let i = 0; i < SCALE_STEPS; i += 1) {
    const scale = Math.fround(wanted - i * SCALE_STEP);
    if (isEven(width, scale) && isEven(height, scale)) return scale;
  }
  return Math.fround(wanted);
}
