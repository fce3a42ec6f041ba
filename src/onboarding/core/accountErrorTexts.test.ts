import { ApiError } from '@/api/errors';
import { signInErrorText } from '../signInRules';
import { deleteAccountErrorText, registerErrorText } from './accountErrorTexts';

const refusal = (
  status: number,
  code: string | null,
  more: { fields?: Record<string, string[]>; wait?: number } = {},
) => new ApiError('Olmadı.', status, code, more.fields, more.wait);

const signUp = (error: unknown) => registerErrorText(error, 'a.example');
const signIn = (error: unknown) => signInErrorText(error, 'https://a.example');
const remove = deleteAccountErrorText;

test.each([
  [3540, 'Olmadı. (59 dk sonra yeniden deneyin)'],
  [3600, 'Olmadı. (1 saat sonra yeniden deneyin)'],
  [3601, 'Olmadı. (2 saat sonra yeniden deneyin)'],
])('signing up again after %d s', (wait, text) => {
  expect(signUp(refusal(429, 'rate_limited', { wait }))).toBe(text);
});

test('signing in and deleting count in minutes, and signing in only after too many attempts', () => {
  const attempts = refusal(429, 'too_many_attempts', { wait: 3600 });
  const limited = refusal(429, 'rate_limited', { wait: 3600 });
  const hour = 'Olmadı. (60 dk sonra yeniden deneyin)';
  expect([signIn(attempts), signIn(limited)]).toEqual([hour, 'Olmadı.']);
  expect([remove(attempts), remove(limited)]).toEqual([{ banner: hour }, { banner: hour }]);
});

const unreachable = 'a.example sunucusuna ulaşılamıyor. İnternet bağlantınızı kontrol edin.';
const wrongPassword = { password: ['Şifre hatalı.'] };

test.each([
  ['field errors at sign-up', signUp, refusal(422, 'validation_failed', { fields: wrongPassword }), null],
  ['a refusal without any', signUp, refusal(422, 'validation_failed'), 'Olmadı.'],
  ['a time-out at sign-up', signUp, refusal(0, 'timeout'), unreachable],
  ['an older server', signUp, refusal(404, null), 'Bu sunucu henüz kişisel hesapları desteklemiyor.'],
  ['a fault of the app', signUp, new Error(''), 'Beklenmeyen bir hata oluştu.'],
  ['no connection at sign-in', signIn, refusal(0, 'network'), unreachable],
  [
    'a wrong password before all else',
    remove,
    refusal(403, 'forbidden', { fields: wrongPassword }),
    { password: 'Şifre hatalı.' },
  ],
  [
    'a forbidden deletion',
    remove,
    new ApiError('', 403, 'forbidden'),
    { banner: 'İşletme hesapları uygulamadan silinemez.' },
  ],
  [
    'no connection at deletion',
    remove,
    refusal(0, 'network'),
    { banner: 'İnternet bağlantısı yok ya da sunucuya ulaşılamıyor. Hesabın yine de silinmiş olabilir.' },
  ],
])('%s', (_, says, error, expected) => {
  expect(says(error)).toEqual(expected);
});
