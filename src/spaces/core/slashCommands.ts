import { trLower } from '@/api/formatters';

/** The commands that the phone carries out itself. */
const COMMANDS = [
  { cmd: '/anket', hint: 'Hızlı anket aç', by: 'Mirelo' },
  { cmd: '/kura', hint: 'Takımları rastgele çek', by: 'Mirelo' },
  { cmd: '/zar', hint: 'Zar at', by: 'Mirelo' },
] as const;

type ParsedCommand = { kind: 'poll'; body: string; options: string[] } | { kind: 'text'; body: string };

const OPTIONS_MAX = 6;

/** The commands that the text may become. Case does not matter here, but it does in `parseCommand`. */
export function matchCommands(text: string): (typeof COMMANDS)[number][] {
  if (!text.startsWith('/')) return [];
  const word = trLower(text.split(/\s/, 1)[0]!);
  return COMMANDS.filter(({ cmd }) => cmd.startsWith(word));
}

/** Whether a bot of the space answers such a line, in whatever case. It is sent as it stands. */
export const isBotCommand = (text: string): boolean =>
  /^\/(skor|tablo|yayin|cal|istatistik)(\s|$)/i.test(text.replaceAll('İ', 'i'));

const parts = (text: string, separator: string | RegExp): string[] =>
  text
    .split(separator)
    .map((part) => part.trim())
    .filter(Boolean);

/** What a command posts, or null while it is incomplete or none of the phone's. */
export function parseCommand(text: string, random: () => number = Math.random): ParsedCommand | null {
  const [, name, argument = ''] = /^\/(\S+)(?:\s([\s\S]*))?$/.exec(text.trim()) ?? [];
  if (name === 'anket') return quickPoll(parts(argument, '|'));
  if (name === 'kura') return drawTeams(parts(argument, /[,\n]/), random);
  return name === 'zar' ? { kind: 'text', body: `🎲 Zar: ${1 + Math.floor(random() * 6)}` } : null;
}

function quickPoll([question, ...options]: string[]): ParsedCommand | null {
  if (!question || options.length < 2) return null;
  return { kind: 'poll', body: question, options: options.slice(0, OPTIONS_MAX) };
}

function drawTeams(names: string[], random: () => number): ParsedCommand | null {
  if (names.length < 2) return null;
  const drawn = [...names];
  for (let i = drawn.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [drawn[i], drawn[j]] = [drawn[j]!, drawn[i]!];
  }
  const half = Math.ceil(drawn.length / 2);
  const team = (number: number, members: string[]) => `${number}. takım · ${members.join(', ')}`;
  return { kind: 'text', body: ['Kura sonucu', team(1, drawn.slice(0, half)), team(2, drawn.slice(half))].join('\n') };
}
