import { isYouTubeUrl, parseTimeParam, parseYouTube } from './youTubeLinks';

const ID = 'a1B2c3D4-_x';

const times: [string | null, number][] = [
  ['90', 90],
  ['90.9', 90],
  [' 1:30 ', 90],
  ['1m30S', 90],
  ['1:02:03', 3723],
  ['1h2m3s', 3723],
  ['1.5m', 0],
  ['1:234', 0],
  ['abc', 0],
  ['', 0],
  [null, 0],
];

test.each(times)('the start time %j is %i seconds', (value, seconds) => {
  expect(parseTimeParam(value)).toBe(seconds);
});

const links: [text: string, start: number | null][] = [
  [`https://www.youtube.com/watch?v=${ID}&t=1m30s`, 90],
  [`şuna bak: HTTPS://M.YouTube.com/watch?list=1&v=${ID}#t=12 <3`, 12],
  [`youtu.be/${ID}?start=7`, 7],
  [`https://youtu.be/${ID}’i izle`, 0],
  [`music.youtube.com/live/${ID}`, 0],
  [`https://www.youtube-nocookie.com/embed/${ID}`, 0],
  [`https://youtube.com/?v=${ID}`, 0],
  [`https://youtube.com/@kanal/${ID}`, null],
  [`https://youtu.be/${ID.slice(1)}`, null],
  [`https://youtube.com.example/watch?v=${ID}`, null],
  [`notyoutube.com/watch?v=${ID}`, null],
  [`https://a.example https://youtu.be/${ID}`, null],
  ['https://', null],
  ['', null],
];

test.each(links)('%j', (text, start) => {
  expect(parseYouTube(text)).toEqual(start === null ? null : { id: ID, start });
  expect(isYouTubeUrl(text)).toBe(start !== null);
});
