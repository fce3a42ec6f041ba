import {
  chatNameOf,
  firstName,
  handleLine,
  nameForInitials,
  reservedWordIn,
  validateDisplayName,
} from './displayNames';

const RESERVED = 'Bu ad Mirelo ekibini çağrıştırıyor; başka bir ad seçin.';
const INVISIBLE = 'Görünen ad görünmez karakter içeremez.';

test.each([
  ['', null],
  [' \t ', null],
  ['Mavi \t\n Kapı', null],
  ['7', null],
  [` ${'a'.repeat(40)} `, null],
  ['a'.repeat(41), 'Görünen ad en fazla 40 karakter olabilir.'],
  ['Ma\u200bvi', INVISIBLE],
  ['Mavi\u202e', INVISIBLE],
  ['Ma\u0007vi', INVISIBLE],
  ['@mavi', 'Görünen ad @ ile başlayamaz; yalnızca kullanıcı adınızı göstermek için aşağıdaki seçeneği açın.'],
  ['?!…', 'Görünen ad en az bir harf ya da rakam içermeli.'],
  ['D.E.S.T.E.K hattı', RESERVED],
  ['Yönetici', RESERVED],
  ['RESMİ hesap', RESERVED],
])('the display name %j: %s', (name, problem) => {
  expect(validateDisplayName(name)).toBe(problem);
});

test('staff may use reserved words, and limits can differ', () => {
  expect(validateDisplayName('Destek', { platform: true })).toBeNull();
  expect(validateDisplayName('Mavi', { max: 3 })).toBe('Görünen ad en fazla 3 karakter olabilir.');
  expect(reservedWordIn('M0derât0r')).toBe('moderator');
});

test.each([
  [{ display_name: ' Mavi  Kapı ' }, 'Mavi Kapı'],
  [{ display_name: ' ' }, 'Ali Can'],
  [{ display_name: 'Mavi', nick_only: true, username: 'ali' }, '@ali'],
  [{ display_name: 'Mavi', nick_only: true, username: null }, 'Mavi'],
  [{ nick_only: true, username: 'ali', platform: true }, 'Mirelo Destek'],
  [{ display_name: 'Deniz', platform: true }, 'Deniz'],
])('%j is called %s in chat', (profile, name) => {
  expect(chatNameOf({ name: 'Ali Can', ...profile })).toBe(name);
});

test('lines and short forms of a name', () => {
  expect(handleLine(' @mavi ', 'mavi')).toBeNull();
  expect(handleLine('Mavi', '@@mavi')).toBe('@mavi');
  expect(handleLine('Mavi', '')).toBeNull();
  expect(nameForInitials('@@mavi ')).toBe('mavi');
  expect(firstName(' Mavi Kapı Ekibi ')).toBe('Mavi');
  expect(firstName('@mavi kapı')).toBe('@mavi kapı');
  expect(firstName(null)).toBe('');
});
