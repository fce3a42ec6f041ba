import { isBotCommand, matchCommands, parseCommand } from './slashCommands';

test.each([
  ['/', ['/anket', '/kura', '/zar']],
  ['/K', ['/kura']],
  ['/anket Hangi akşam?', ['/anket']],
  ['/zarlar', []],
  ['zar', []],
])('%s offers %j', (text, offered) => {
  expect(matchCommands(text).map(({ cmd }) => cmd)).toEqual(offered);
});

test.each([
  ['/anket Soru | A | B', { kind: 'poll', body: 'Soru', options: ['A', 'B'] }],
  ['/anket | Soru | | A | B', { kind: 'poll', body: 'Soru', options: ['A', 'B'] }],
  ['/anket S|1|2|3|4|5|6|7', { kind: 'poll', body: 'S', options: ['1', '2', '3', '4', '5', '6'] }],
  ['/anket Soru | A', null],
  ['/anket|Soru|A|B', null],
  ['/kura Ece', null],
  ['/zar 20', { kind: 'text', body: '🎲 Zar: 6' }],
  ['/Zar', null],
  ['/ zar', null],
  ['zar', null],
])('%s posts %j', (text, posted) => {
  expect(parseCommand(text, () => 0.99)).toEqual(posted);
});

test('a draw splits the names into two teams, the first one larger', () => {
  const drawn = parseCommand('/kura Ali, Ece\nCan,,Su , Efe', () => 0);
  expect(drawn).toEqual({ kind: 'text', body: 'Kura sonucu\n1. takım · Ece, Can, Su\n2. takım · Efe, Ali' });
});

test.each([
  ['/SKOR 2-1', true],
  ['/skor', true],
  ['/İSTATİSTİK', true],
  ['/skorlar', false],
  ['skor', false],
])('%s goes to a bot: %s', (text, isForBot) => {
  expect(isBotCommand(text)).toBe(isForBot);
});
