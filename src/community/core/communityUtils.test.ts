/*
 * Checks the community's rules for errors, figures, captions, links, notifications, lists and
 * drafts, mostly as tables of inputs and expected results. The functions are called directly,
 * without a screen or a server. Where a result depends on the present time, a fixed date is passed
 * in, so the expectations do not age. Many rows sit right at a limit or pit two rules against each
 * other, so they also record which rule goes first.
 */
import { ApiError } from '@/api/errors';
import { type CommunityNotification, DEFAULT_COMMUNITY_CONFIG } from '@/api/records/community';
import {
  birthYearProblem,
  captionSpans,
  communityErrorKind,
  communityErrorText,
  communityPathFromUrl,
  compactCount,
  draftProblem,
  flattenPages,
  frameRatio,
  hasLink,
  longAgo,
  move,
  notificationHref,
  type PhotoDraft,
  photoProblem,
  REQUEST_LIMIT_BYTES,
  retryText,
  shortAgo,
  uploadType,
} from './communityUtils';

/**
 * The figures in the draft tests below, such as 200 pixels, 15 MB and 10 photos, rest on these
 * defaults and change with them.
 */
const { limits } = DEFAULT_COMMUNITY_CONFIG;

describe('errors', () => {
  // A known code outweighs the status: 404 with `rate_limited` is `rate`, not `gone`. The code
  // `constructor` must be `other`, although a plain lookup in an object would find an inherited
  // member of that name.
  test.each([
    [404, 'age_required', 'age_required'],
    [403, 'community_restricted', 'restricted'],
    [-1, 'aborted', 'aborted'],
    [0, 'timeout', 'network'],
    [404, 'rate_limited', 'rate'],
    [413, null, 'too_large'],
    [404, null, 'gone'],
    [422, null, 'validation'],
    [500, null, 'other'],
    [403, 'constructor', 'other'],
  ])('status %i with code %s is %s', (status, code, kind) => {
    expect(communityErrorKind(new ApiError('', status, code))).toBe(kind);
  });

  // The server's general sentences are replaced by the app's own, but a specific one is kept as it
  // is, even without the 45 seconds added. A blank message counts as none and gives way to the
  // fallback.
  test.each([
    [new ApiError('Aradığınız kayıt bulunamadı.', 404), 'Bu içerik artık görünmüyor.'],
    [new ApiError('Gönderi silinmiş.', 404), 'Gönderi silinmiş.'],
    [
      new ApiError('Çok fazla deneme yapıldı. Biraz bekleyip yeniden deneyin.', 429, null, null, 45),
      'Çok hızlı işlem yaptın. Biraz bekleyip tekrar dene. (45 saniye sonra yeniden deneyebilirsin)',
    ],
    [new ApiError('Bir saat sonra dene.', 429, null, null, 45), 'Bir saat sonra dene.'],
    [new ApiError(' ', 422), 'Kaydedilemedi.'],
    [undefined, 'Kaydedilemedi.'],
  ])('text %#', (error, text) => {
    expect(communityErrorText(error, 'Kaydedilemedi.')).toBe(text);
  });

  // A wait is not told shorter than it is: 90 seconds are 1.5 minutes and become 2, and 0.2
  // seconds become 1.
  test.each([
    [null, ''],
    [0.2, '1 saniye sonra'],
    [90, '2 dakika sonra'],
    [5400, '2 saat sonra'],
  ])('a wait of %s seconds', (seconds, text) => {
    expect(retryText(seconds)).toBe(text);
  });
});

// The unit is chosen before rounding, so 999,950 becomes 1.000 B and not 1 Mn. 123.5 thousand goes
// up to 124, while 1.25 million stays at 1,2.
test.each([
  [undefined, '0'],
  [-3, '0'],
  [9999, '9.999'],
  [10_000, '10 B'],
  [12_345, '12,3 B'],
  [123_500, '124 B'],
  [999_950, '1.000 B'],
  [1_250_000, '1,2 Mn'],
  [2_000_000, '2 Mn'],
])('a count of %s is %s', (count, text) => {
  expect(compactCount(count)).toBe(text);
});

// Only whole units count: 34 days are 4.86 weeks and show as 4. From 35 days on the date stands
// instead. A time in the future, as from a phone whose clock is behind, reads as now.
test.each([
  [-30, 'şimdi', 'az önce'],
  [59, 'şimdi', 'az önce'],
  [60, '1 dk', '1 dakika önce'],
  [7200, '2 sa', '2 saat önce'],
  [6 * 86_400, '6 g', '6 gün önce'],
  [34 * 86_400, '4 hf', '4 hafta önce'],
  [35 * 86_400, '28.03.2026', '28.03.2026'],
])('%i seconds ago', (seconds, short, long) => {
  // Noon on 2 May; a clock change within the 35 days shifts the hour but not the expected date.
  const now = new Date(2026, 4, 2, 12);
  const then = new Date(now.getTime() - seconds * 1000);
  expect([shortAgo(then, now), longAgo(then, now)]).toEqual([short, long]);
});

describe('captions', () => {
  const tags = (caption: string, allowed?: string[]) => captionSpans(caption, allowed).flatMap(({ tag }) => tag ?? []);

  // A tag needs two characters and ends after 50. A letter, digit, underscore, & or another tag
  // right before the # prevents it, a bracket does not. Code and links hold no tags, bold text
  // does.
  test.each([
    ['#ab ve #a', ['ab']],
    ['a#bir 1#iki _#üç &#dört (#beş)', ['beş']],
    ['#bir#iki', ['bir']],
    ['`#kod` www.a.com/#yer *#kalın*', ['kalın']],
    [`#${'a'.repeat(60)}`, ['a'.repeat(50)]],
  ])('%s', (caption, found) => {
    expect(tags(caption)).toEqual(found);
  });

  test('only the tags that the server knows count, in Turkish letters', () => {
    expect(tags('#istanbul #ISPARTA #ankara', ['İstanbul', 'ısparta'])).toEqual(['istanbul', 'ISPARTA']);
    expect(tags('#Instagram #Isparta', ['instagram', 'isparta'])).toEqual(['Instagram', 'Isparta']);
  });

  test('a tag keeps the marks around it, and no text is lost', () => {
    expect(captionSpans('*bak #deniz güzel*')).toEqual([
      { text: 'bak ', b: true },
      { text: '#deniz', b: true, tag: 'deniz' },
      { text: ' güzel', b: true },
    ]);
  });

  test.each([
    ['HTTP://x', true],
    ['www. yok', false],
    ['ornek.com.tr', true],
    ['site.company', false],
    ['a.com', false],
    ['bit.ly/x', true],
    [null, false],
  ])('a link in %s: %s', (text, expected) => {
    expect(hasLink(text)).toBe(expected);
  });
});

// That `yorum` is present counts, not its value, and only as a whole name, so `sayfayorum` is
// ignored. A username is lowered, but a page name with a capital opens nothing. `%zz` cannot be
// decoded; it is kept as text and encoded anew.
test.each([
  ['mirelo://@Mavi.Kahve', '/topluluk/u/mavi.kahve'],
  ['https://mirelo.test/topluluk/p/42?x=1&yorum=0', '/topluluk/p/42?yorum=1'],
  ['/topluluk/p/42?sayfayorum=1', '/topluluk/p/42'],
  ['/topluluk/isletme/Kafe', null],
  ['/topluluk/etiket/%23%C3%A7ay', '/topluluk/etiket/%C3%A7ay'],
  ['/topluluk/etiket/%zz', '/topluluk/etiket/%25zz'],
  ['/topluluk/', '/topluluk'],
  ['/topluluk/kesfet', '/topluluk?sekme=kesfet'],
  ['/mesajlar', null],
  [null, null],
])('the link %s opens %s', (link, route) => {
  expect(communityPathFromUrl(link)).toBe(route);
});

// A reply opens the comments by its type alone, a mention only when it carries a `comment_id`.
// Without a page or an actor to open, the list of notifications remains.
test.each<[Partial<CommunityNotification>, string]>([
  [{ type: 'follow_request' }, '/topluluk/istekler'],
  [{ type: 'follow' }, '/topluluk/u/ece'],
  [{ type: 'page_post', page: { slug: 'kafe', name: 'Kafe' } }, '/topluluk/isletme/kafe'],
  [{ type: 'page_post', actor: null }, '/topluluk/bildirimler'],
  [{ type: 'like', post: { id: 4 } }, '/topluluk/p/4'],
  [{ type: 'reply', post: { id: 4 } }, '/topluluk/p/4?yorum=1'],
  [{ type: 'mention', post: { id: 4 } }, '/topluluk/p/4'],
  [{ type: 'mention', post: { id: 4 }, comment_id: 9 }, '/topluluk/p/4?yorum=1'],
])('the notification %j opens %s', (fields, route) => {
  const actor = { id: 1, username: 'ece', name: 'Ece' };
  // `fields` comes last, so a row can also take the default actor away with null.
  expect(notificationHref({ id: 1, type: 'like', text: '', read: false, created_at: '', actor, ...fields })).toBe(
    route,
  );
});

test('an item of two pages is listed once, at its first place, and a skipped one not at all', () => {
  const pages = [
    [{ id: 3 }, { id: 1 }],
    [{ id: 1 }, { id: 2 }, { id: 4 }],
  ];
  const skipped = new Set([2]);
  expect(flattenPages(pages, (page) => page, skipped)).toEqual([{ id: 3 }, { id: 1 }, { id: 4 }]);
  // Noting the listed ids in the caller's own set would hide them all at the next call.
  expect([...skipped]).toEqual([2]);
});

// The ratio of width to height is held between 0.8 and 1.91: 1000 × 2000 gives 0.5 and is raised
// to 0.8. A width that is zero or absent gives a square.
test.each([
  [1000, 2000, 0.8],
  [3000, 1000, 1.91],
  [1200, 1000, 1.2],
  [0, 1000, 1],
  [undefined, undefined, 1],
])('a first photo of %s × %s gives the frame %s', (width, height, ratio) => {
  expect(frameRatio([{ id: 1, url: '', thumb: '', width, height }])).toBe(ratio);
});

describe('drafts', () => {
  const photo: PhotoDraft = {
    key: 'p',
    uri: 'file:///a.jpg',
    name: 'a.jpg',
    type: 'image/jpeg',
    width: 900,
    height: 900,
    size: null,
    alt: '',
  };
  const draft = { photos: [photo], caption: '', location: '' };

  // Either the type or the file's ending, in any case, gives a HEIC photo away. A height of 0
  // means unknown and passes, while 199 is one pixel short.
  test.each([
    [{ type: 'image/heic' }, 'HEIC'],
    [{ uri: 'file:///A.HEIF' }, 'HEIC'],
    [{ type: 'image/gif' }, 'JPG, PNG ya da WEBP'],
    [{ height: 199 }, 'en az 200 piksel'],
    [{ height: 0 }, null],
    [{ size: 15 * 1_048_576 + 1 }, 'en fazla 15 MB'],
  ])('a photo with %j', (fields, problem) => {
    const found = photoProblem({ ...photo, ...fields }, limits);
    if (problem) expect(found).toContain(problem);
    else expect(found).toBeNull();
  });

  // Too many photos are told before their wrong format. Sizes add up: a half and two quarters of
  // the request limit just fit, but four quarters and one byte do not.
  test.each([
    [{ photos: [], caption: ' \n' }, 'Bir fotoğraf ekle'],
    [{ photos: Array(11).fill({ ...photo, type: 'image/heic' }) }, 'En fazla 10 fotoğraf'],
    [{ caption: 'a'.repeat(2201) }, 'Açıklama en fazla 2200'],
    [{ photos: [{ ...photo, alt: 'a'.repeat(301) }] }, 'Açıklayıcı metin en fazla 300'],
    [{ photos: [2, 4, 4].map((part) => ({ ...photo, size: REQUEST_LIMIT_BYTES / part })) }, null],
    [
      {
        photos: [
          ...[4, 4, 4, 4].map((part) => ({ ...photo, size: REQUEST_LIMIT_BYTES / part })),
          { ...photo, size: 1 },
        ],
      },
      '(38 MB',
    ],
    [{ location: 'kafe.com' }, 'bağlantı paylaşamaz'],
  ])('draft %#', (fields, problem) => {
    // The limit for a single photo is raised because half of the 38 MB for a request is 19 MB,
    // which would already break the default of 15.
    const found = draftProblem({ ...draft, ...fields }, { ...limits, photo_mb: 40 }, true);
    if (problem) expect(found).toContain(problem);
    else expect(found).toBeNull();
  });

  // The target is the place in the finished list, so 2 is the end of three. An index outside the
  // list changes nothing.
  test('photos move to another place, or stay', () => {
    expect(move(['a', 'b', 'c'], 0, 2)).toEqual(['b', 'c', 'a']);
    expect(move(['a', 'b', 'c'], 0, 3)).toEqual(['a', 'b', 'c']);
    expect(move(['a', 'b', 'c'], -1, 0)).toEqual(['a', 'b', 'c']);
  });

  // An image type outweighs the file's ending, and the ending outweighs a type that is no image. A
  // picked WEBP is named as JPEG; one that was not picked stays WEBP.
  test.each([
    ['a.PNG', null, true, 'image/png', 'png'],
    ['a.webp', 'image/webp', true, 'image/jpeg', 'jpg'],
    ['a.png', 'image/JPG', false, 'image/jpeg', 'jpg'],
    ['a.webp', 'text/x', false, 'image/webp', 'webp'],
    ['a', 'Text/X', false, 'text/x', 'bin'],
    ['a', null, false, 'application/octet-stream', 'bin'],
  ])('%s of type %s', (file, mime, isPicked, type, extension) => {
    expect(uploadType(file, mime, isPicked)).toEqual({ type, extension });
  });

  // Spaces around the year are dropped, but two digits are not completed to four. 2027 fails
  // because it lies after the year of the date passed in.
  test.each([
    [' 1998 ', null],
    ['', 'Doğum yılını gir.'],
    ['98', 'Dört haneli bir yıl gir (ör. 1998).'],
    ['1899', 'Geçerli bir yıl gir.'],
    ['2027', 'Geçerli bir yıl gir.'],
  ])('the year "%s"', (typed, problem) => {
    expect(birthYearProblem(typed, new Date(2026, 5, 1))).toBe(problem);
  });
});
