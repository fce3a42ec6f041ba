import { dropPendingInvite, parseInvite, pendingInvite, setPendingInvite } from '@/services/inviteStore';
import { linkTarget } from './linkRules';

const business = { signedIn: true, personal: false };
const personal = { signedIn: true, personal: true };
const nobody = { signedIn: false, personal: false };

test.each([
  ['mirelo://mesajlar?c=42', '/sohbet/42'],
  ['https://mirelo.example/mesajlar?tab=1&c=7', '/sohbet/7'],
  ['mirelo:///mesajlar?abc=7', '/mesajlar?abc=7'],
  ['MIRELO://t/abc123', '/t/abc123'],
  ['/t/ABC123', '/'],
  ['/t/abc12', '/'],
  ['/alan/oda/12?x=1', '/alan/oda/12?x=1'],
  ['/alan/abc', '/'],
  ['/alan/1234567890123', '/'],
  ['https://mirelo.example/@Mavi.Kahve', '/topluluk/u/mavi.kahve'],
  ['/topluluk/p/42?x=1&yorum=0', '/topluluk/p/42?yorum=1'],
  ['https://mirelo.example/topluluk/yer/57', '/topluluk/yer/57'],
  ['/izle/-5', '/izle/-5'],
  ['/grup-arama/-5', '/grup-arama/-5'],
  ['/arama/-5', '/'],
  ['/arama/5?kind=video&ad=Ay%C5%9Fe', '/arama/5?kind=video&ad=Ay%C5%9Fe'],
  ['/arama/5?kind=video&%63evapla=1&cevapla=1', '/arama/5?kind=video'],
  ['mirelo://arama/5?cevapla=1', '/arama/5'],
  ['/sohbet/12/extra', '/'],
  ['/raporlar', '/raporlar'],
  ['/raporlar-eski', '/'],
  ['/tanitim', '/'],
  ['https://mirelo.example', '/'],
  ['//evil.example/raporlar', '/'],
])('the link %s opens %s', (link, route) => {
  expect(linkTarget(link, business)).toEqual({ route });
});

test.each(['/', '/raporlar', '/bildirimler', '/stok/5?x=1'])('%s is no place for a personal account', (link) => {
  expect(linkTarget(link, personal)).toEqual({ route: '/mesajlar' });
});

test('a link that starts the app finds a personal account before its token is read', () => {
  expect(linkTarget('/bildirimler', { signedIn: false, personal: true })).toEqual({ route: '/mesajlar' });
});

test('an invitation waits for the sign-in, and until it has been answered', () => {
  expect(linkTarget('/t/abc123?x=1', nobody)).toEqual({ route: '/', keepInvite: 'abc123' });
  setPendingInvite('abc123');
  dropPendingInvite('xyz789');
  expect(pendingInvite()).toBe('abc123');
  dropPendingInvite('ABC123');
  expect(pendingInvite()).toBeNull();
});

test.each([
  [' https://mirelo.example/t/Qwerty12?x=1 ', 'qwerty12'],
  ['t/abc123/', 'abc123'],
  ['/t/ABC123', 'abc123'],
  ['Abc1234', 'abc1234'],
  ['abc', null],
  ['cat/abc123', null],
  ['t/abc12345678901234', null],
  [undefined, null],
])('the invitation %s has the code %s', (text, code) => {
  expect(parseInvite(text)).toBe(code);
});
