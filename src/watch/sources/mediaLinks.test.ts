import { isAudio, type MediaRef, parseMedia, providerLabel, shortHash } from './mediaLinks';

const ID = 'dQw4w9WgXcQ';
const SONG = 'a1B2c3D4e5F6g7H8i9J0k1';
const ITEM = 'x'.repeat(80);

test.each<[link: string, media: Partial<MediaRef>]>([
  [`https://youtu.be/${ID}?t=1:02:03`, { provider: 'youtube', id: ID, start: 3723, site: 'youtube' }],
  ['www.youtube.com/@kanal', { provider: 'web', site: 'youtube', label: 'YouTube' }],
  ['Akşam şunu izleyelim: http://vimeo.com/123456 olur mu?', { provider: 'vimeo', url: 'https://vimeo.com/123456' }],
  ['vimeo.com/groups/kisa/videos/123456?t=1h2m3s', { provider: 'vimeo', id: '123456', start: 3723 }],
  ['https://dai.ly/x7tGad0?start=75.9', { id: 'x7tGad0', start: 75, label: 'Dailymotion videosu' }],
  ['https://www.dailymotion.com/tr', { provider: 'web', site: null, label: 'dailymotion.com' }],
  ['https://m.twitch.tv/videos/1234567', { id: 'v:1234567', url: 'https://www.twitch.tv/videos/1234567' }],
  ['https://twitch.tv/BirKanal/?t=90', { id: 'c:birkanal', label: 'Twitch · birkanal', start: 0 }],
  ['https://www.twitch.tv/Directory', { provider: 'web', site: 'twitch' }],
  [`https://open.spotify.com/intl-tr/track/${SONG}?si=1`, { provider: 'spotify', id: `track:${SONG}` }],
  [
    'https://soundcloud.com/Grup/sets/Yaz/',
    { url: 'https://soundcloud.com/grup/sets/yaz', id: shortHash('https://soundcloud.com/grup/sets/yaz') },
  ],
  [`https://archive.org/details/${ITEM}`, { id: ITEM.slice(0, 64), url: `https://archive.org/details/${ITEM}` }],
  [
    'https://film.example:8443/a/Yaz%20filmi.MP4?k=1&t=30#son',
    {
      provider: 'file',
      url: 'https://film.example:8443/a/Yaz%20filmi.MP4?k=1&t=30',
      label: 'Yaz filmi.MP4',
      start: 30,
    },
  ],
  ['https://film.example/bozuk%ZZ.m3u8', { provider: 'file', label: 'bozuk%ZZ.m3u8' }],
  ['https://www.amazon.com/gp/video#x', { site: 'prime', url: 'https://www.amazon.com/gp/video' }],
  ['https://play.max.com/film', { site: 'max', label: 'Max' }],
  // A name in front of another domain is not that site.
  ['https://netflix.com.example/film', { provider: 'web', site: null, label: 'netflix.com.example' }],
])('%s', (link, media) => {
  expect(parseMedia(link)).toMatchObject(media);
});

test.each([
  ...['', '   ', 'iki kelime', 'https://vimeo.com/about', 'http://film.example/a.mp4', 'https://ad:sifre@film.example'],
  ...['javascript:alert(1)', 'javascript://netflix.com/%0aalert(1)', 'file:///etc/passwd', 'intent://netflix.com#x'],
  ...['data:text/html,x', 'https://127.0.0.1/a.mp4', 'https://[::1]/a.mp4', 'https://sunucu/a', 'https://kasa.lan/a'],
  ...['https://kasa.local./a', `https://film.example/${'a'.repeat(2048)}`],
])('nothing to watch: "%s"', (link) => {
  expect(parseMedia(link)).toBeNull();
});

test('a link may have 2048 characters', () => {
  const start = 'https://film.example/';
  expect(parseMedia(start.padEnd(2048, 'a'))).not.toBeNull();
  expect(parseMedia(start.padEnd(2049, 'a'))).toBeNull();
});

test('names of origins', () => {
  expect([providerLabel('web', 'max'), providerLabel('web', 'prime')]).toEqual(['HBO Max', 'Prime Video']);
  expect([providerLabel('file', 'archive'), providerLabel('file')]).toEqual(['Internet Archive', 'Video dosyası']);
  expect([providerLabel('web', 'youtube'), providerLabel(null, null)]).toEqual(['Web', 'Web']);
  expect(['spotify', 'soundcloud', 'vimeo'].map(isAudio)).toEqual([true, true, false]);
  // The published values of this hash.
  expect([shortHash(''), shortHash('a'), shortHash('foobar')]).toEqual(['811c9dc5', 'e40c292c', 'bf9cf968']);
});
