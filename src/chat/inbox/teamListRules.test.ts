import { conversation } from '@test/chatFixtures';
import { type TeamFilter, teamRows } from './teamListRules';

const list = [
  conversation(1, { kind: 'support', title: 'Mirelo Destek' }),
  conversation(2, { kind: 'direct', title: 'İpek Işık', unread: 2 }),
  conversation(3, { kind: 'branch', title: 'Moda Şubesi', marked_unread: true }),
  conversation(4, { title: 'Mutfak' }),
  conversation(5, { title: 'Eski ekip', user_archived: true, unread: 1 }),
  conversation(6, { kind: 'support', title: 'Fırın', archived: true }),
];
const shown = (filter: TeamFilter, search = '', platform = false) =>
  teamRows({
    list,
    archived: [list[4]!],
    folders: [{ id: 9, name: 'Ekip', position: 0, include: ['groups'], conversation_ids: [2, 5] }],
    filter,
    search,
    platform,
  }).map(({ id }) => id);

test.each<[TeamFilter, string, number[]]>([
  ['all', '', [1, 2, 3, 4, 6]],
  ['all', '   ', [1, 2, 3, 4, 6]],
  ['all', ' ipek isik', [2]],
  ['branches', '', [3]],
  ['people', '', [1, 2, 6]],
  ['people', 'moda', []],
  ['unread', '', [2, 3]],
  ['requests', '', []],
  ['archived', '', [5]],
  ['archived', 'moda', []],
  ['folder:9', '', [2, 4]],
  ['folder:9', 'mut', [4]],
  ['folder:8', '', []],
])('a team sees under %s with "%s" %j', (filter, search, ids) => {
  expect(shown(filter, search)).toEqual(ids);
});

test.each<[TeamFilter, number[]]>([
  ['all', [1, 2, 3, 4, 5]],
  // A mark is a note to oneself, not a message that waits.
  ['unread', [2, 5]],
  ['archived', [6]],
])("the platform's owners see under %s %j", (filter, ids) => {
  expect(shown(filter, '', true)).toEqual(ids);
});
