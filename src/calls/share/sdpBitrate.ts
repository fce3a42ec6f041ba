const BREAK = '\r\n';
const CODEC = /^a=rtpmap:(\d+) (?:H264|VP8|VP9|AV1)\//i;
const PARAMETERS = /^a=fmtp:(\d+) ?(.*)$/;
const OLD_HINT = /^\s*x-google-(?:start|min|max)-bitrate=/i;

/**
 * Tells the encoder in a received description at which rate to begin (in kbit/s), so that a shared screen is sharp from
 * its first second.
 */
export function sdpWithBitrate(sdp: string, start: number, min: number): string {
  if (!sdp || !(start > 0)) return sdp;
  const hint = `x-google-start-bitrate=${Math.round(start)};x-google-min-bitrate=${Math.max(0, Math.round(min))}`;
  // Each media line begins a section; what stands before the first concerns all of them.
  const sections = sdp.split(/\r\n(?=m=)/);
  return sections.map((one) => (one.startsWith('m=video ') ? hintedSection(one, hint) : one)).join(BREAK);
}

function hintedSection(section: string, hint: string): string {
  const lines = section.split(BREAK);
  const codecs = new Set(lines.map((line) => CODEC.exec(line)?.[1]).filter(Boolean));
  const described = new Set(lines.map((line) => PARAMETERS.exec(line)?.[1]));
  return lines
    .flatMap((line) => {
      const [, number, parameters] = PARAMETERS.exec(line) ?? [];
      if (number && codecs.has(number)) {
        const kept = parameters!.split(';').filter((one) => one && !OLD_HINT.test(one));
        return `a=fmtp:${number} ${[...kept, hint].join(';')}`;
      }
      const codec = CODEC.exec(line)?.[1];
      return codec && !described.has(codec) ? [line, `a=fmtp:${codec} ${hint}`] : line;
    })
    .join(BREAK);
}
