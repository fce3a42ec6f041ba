import { ApiError, errorMessage, isGlobalAuthError, messageFor } from './errors';

const SESSION_OVER = 'Oturumunuzun süresi doldu. Lütfen yeniden giriş yapın.';
const SERVER_TROUBLE = 'Sunucuda bir sorun oluştu. Biraz sonra yeniden deneyin.';

test.each([
  ['the server’s own words', 409, { message: 'Masa kapalı.' }, { message: 'Masa kapalı.' }],
  [
    'the nested error before the outer one',
    409,
    { message: 'dış', code: 'a', error: { message: 'iç', code: 'b', retry_after: 30 }, retry_after: 5 },
    { message: 'iç', code: 'b', retryAfter: 30 },
  ],
  ['a delay only from the nested error', 429, { message: 'Bekleyin.', retry_after: 30 }, { retryAfter: null }],
  [
    'a field’s message in place of the general one',
    422,
    { message: 'The given data was invalid.', errors: { name: ['Ad gerekli.'], age: 'Sayı yazın.' } },
    { message: 'Ad gerekli.', fields: { name: ['Ad gerekli.'], age: ['Sayı yazın.'] } },
  ],
  [
    'nested field messages, the message kept',
    422,
    { error: { message: 'Düzeltin.', fields: { name: ['Ad gerekli.'] } } },
    { message: 'Düzeltin.', fields: { name: ['Ad gerekli.'] } },
  ],
  ['no fields from an empty list', 422, { errors: [] }, { message: 'Bilgileri kontrol edin.', fields: null }],
  ['no English from the framework', 401, { message: 'UNAUTHENTICATED.' }, { message: SESSION_OVER }],
  ['a generic word inside a sentence', 404, { message: 'Not Found: masa 4' }, { message: 'Not Found: masa 4' }],
  ['an unknown client error', 418, null, { message: 'Beklenmeyen bir hata oluştu.', code: null }],
  ['an unknown server error', 507, ['x'], { message: SERVER_TROUBLE }],
])('reads an error answer: %s', (_, status, body, expected) => {
  expect(messageFor(status, body)).toMatchObject(expected);
});

test.each([
  [401, null, true],
  [401, 'token_revoked', true],
  [401, 'invalid_credentials', false],
  [401, 'challenge_invalid', false],
  [426, null, true],
  [403, null, false],
  [403, 'personal_account_forbidden', false],
  [403, 'tenant_inactive', true],
  [403, 'account_unavailable', true],
  [403, 'account_disabled', true],
  [419, null, false],
  [500, 'account_disabled', false],
])('status %s with code %s concerns the whole session: %s', (status, code, expected) => {
  expect(isGlobalAuthError(new ApiError('', status, code))).toBe(expected);
});

test('shows a text for whatever was caught', () => {
  expect(errorMessage(new ApiError('Dosya çok büyük.', 413))).toBe('Dosya çok büyük.');
  for (const odd of [new Error(''), 'metin', null, { message: 'x' }]) {
    expect(errorMessage(odd)).toBe('Beklenmeyen bir hata oluştu.');
  }
});

/** As the phone's own code fails. */
const phoneError = (code: string, reason: string) =>
  Object.assign(
    new Error(`Call to function 'FileSystem.downloadFileAsync' has been rejected.\n→ Caused by: ${reason}`),
    {
      code,
    },
  );

test.each([
  [
    'ERR_UNEXPECTED',
    'java.net.UnknownHostException: Unable to resolve host "kafe.example"',
    /^İnternet bağlantısı yok/,
  ],
  ['ERR_UNEXPECTED', 'java.io.IOException: write failed: ENOSPC (No space left on device)', /^Telefonda yer kalmadı/],
  ['ERR_DESTINATION_ALREADY_EXISTS', 'Destination already exists', /^Beklenmeyen bir hata/],
  ['NO_APP', 'Bu dosyayı açacak uygulama yok', /^Bu dosyayı açacak uygulama yok$/],
])('says in Turkish what failed on the phone with %s: %s', (code, reason, text) => {
  expect(errorMessage(phoneError(code, reason))).toMatch(text);
});
