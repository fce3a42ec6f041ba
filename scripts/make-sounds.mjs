// Generates the app's short sounds.
// Run it with `node scripts/make-sounds.mjs` after changing a note.
import { writeFileSync } from 'node:fs';

const RATE = 32_000;
/** Loudest sample of every file, of 1. The app turns it down further. */
const PEAK = 0.6;

/** Overtones of a wooden bar: frequency ratio, loudness, and decay relative to the note. */
const BAR = [
  [1, 1, 1],
  [2, 0.18, 1.6],
  [3.93, 0.12, 3.5],
];
/** Overtones of a small glass bell. */
const BELL = [
  [1, 1, 1],
  [2.01, 0.35, 1.3],
  [3.02, 0.16, 1.9],
  [5.4, 0.07, 3],
];
/** Overtones of a knock. */
const FELT = [
  [1, 1, 1],
  [1.51, 0.25, 2.5],
];

/**
 * Each note: when it starts (s), its pitch (Hz) and where it glides to, how loud it is, how fast it
 * dies (s until a third is left), and its overtones.
 */
const sounds = {
  // One rising note.
  send: {
    length: 0.2,
    notes: [
      { at: 0, hz: 523, to: 784, loud: 1, fade: 0.05, tone: BAR },
      { at: 0.055, hz: 1047, loud: 0.35, fade: 0.035, tone: BAR },
    ],
  },
  // Two notes.
  receive: {
    length: 0.36,
    notes: [
      { at: 0, hz: 784, loud: 0.8, fade: 0.06, tone: BAR },
      { at: 0.085, hz: 1047, loud: 1, fade: 0.08, tone: BAR },
    ],
  },
  // A broken chord.
  reward: {
    length: 0.58,
    notes: [
      { at: 0, hz: 523, loud: 0.7, fade: 0.1, tone: BELL },
      { at: 0.07, hz: 659, loud: 0.75, fade: 0.1, tone: BELL },
      { at: 0.14, hz: 784, loud: 0.8, fade: 0.11, tone: BELL },
      { at: 0.21, hz: 1047, loud: 1, fade: 0.12, tone: BELL },
      { at: 0.28, hz: 1568, loud: 0.3, fade: 0.1, tone: BELL },
    ],
  },
  // Low and short.
  error: {
    length: 0.32,
    notes: [
      { at: 0, hz: 330, loud: 1, fade: 0.06, tone: FELT },
      { at: 0.11, hz: 262, loud: 1, fade: 0.07, tone: FELT },
    ],
  },
  tap: {
    length: 0.06,
    notes: [{ at: 0, hz: 880, to: 740, loud: 1, fade: 0.012, tone: BAR }],
  },
  // A rolled chord.
  welcome: {
    length: 0.58,
    notes: [
      { at: 0, hz: 392, loud: 0.9, fade: 0.16, tone: BAR },
      { at: 0.06, hz: 587, loud: 0.8, fade: 0.16, tone: BAR },
      { at: 0.12, hz: 784, loud: 0.8, fade: 0.15, tone: BELL },
      { at: 0.2, hz: 988, loud: 0.7, fade: 0.14, tone: BELL },
    ],
  },
  // Ringing: three notes, twice.
  ring: {
    length: 1.3,
    notes: [0, 0.6].flatMap((at) => [
      { at, hz: 659, loud: 0.8, fade: 0.12, tone: BAR },
      { at: at + 0.13, hz: 784, loud: 0.9, fade: 0.12, tone: BAR },
      { at: at + 0.26, hz: 988, loud: 1, fade: 0.16, tone: BELL },
    ]),
  },
  // The ringback tone.
  ringback: {
    length: 1,
    notes: [{ at: 0, hz: 450, loud: 1, fade: 4, tone: [[1, 1, 1]] }],
  },
};

const ATTACK = 0.004;
const RELEASE = 0.04;

function render({ length, notes }) {
  const samples = new Float64Array(Math.round(length * RATE));
  for (const { at, hz, to = hz, loud, fade, tone } of notes) {
    let phase = 0;
    for (let i = Math.round(at * RATE); i < samples.length; i++) {
      const t = i / RATE - at;
      // The glide ends before the note fades.
      phase += (hz + (to - hz) * Math.min(1, t / (2 * fade))) / RATE;
      const attack = Math.min(1, t / ATTACK);
      for (const [ratio, level, haste] of tone) {
        samples[i] += loud * attack * level * Math.exp((-t * haste) / fade) * Math.sin(2 * Math.PI * ratio * phase);
      }
    }
  }
  const loudest = samples.reduce((most, s) => Math.max(most, Math.abs(s)), 0);
  // End in silence, or the end would click.
  return samples.map((s, i) => (s / loudest) * PEAK * Math.min(1, (samples.length - 1 - i) / (RELEASE * RATE)));
}

/** One channel of 16 bits a sample. */
function wav(samples) {
  const file = Buffer.alloc(44 + 2 * samples.length);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(2 * RATE, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(2 * samples.length, 40);
  samples.forEach((s, i) => {
    file.writeInt16LE(Math.round(s * 32_767), 44 + 2 * i);
  });
  return file;
}

for (const [name, sound] of Object.entries(sounds)) {
  writeFileSync(new URL(`../src/ui/sfx/${name}.wav`, import.meta.url), wav(render(sound)));
}
