/*
 * Checks which copied texts yield a track id: the match heeds case, wants 22 letters or digits and
 * drops what follows them.
 */
import { trackFromLink } from './trackLink';

const ID = 'a1B2c3D4e5F6g7H8i9J0kL';

test.each([
  [`https://muzik/intl-tr/track/${ID}?si=9f`, ID],
  [`Bunu dinle: spotify:track:${ID}`, ID],
  [`track/${ID}M`, ID],
  [`https://muzik/TRACK/${ID}`, undefined],
  [`https://muzik/album/${ID}`, undefined],
  ['track/kisa', undefined],
])('%s', (link, id) => expect(trackFromLink(link)?.id).toBe(id));
