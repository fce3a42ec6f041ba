/*
 * Fills a community with people, places, songs, pages, posts, comments and notifications, and
 * hands back the accounts that tests reach by name. seedCommunity calls the helpers in a fixed
 * order: accounts, then places, songs and pages, then follows, posts and comments, because later
 * steps use ids and records of earlier ones. The state lives in the Community passed in, which the
 * helpers change in place. Times are counted back from the moment of seeding, so a post's age is
 * the same on whichever day it runs. fillFeed adds bulk posts below those already there.
 */
import type { PostMedia } from '@/api/records/community';
import type { Account } from '../world.ts';
import type { Community, CommunityMember, StoredComment, StoredPage, StoredPlace, StoredPost } from './community.ts';
import { MEDIA } from './openFiles.ts';
import { groundColour } from './pictures.ts';

/**
 * Spans are in milliseconds, to be added to or taken from Date.now().
 */
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** The longest word that a Turkish text is likely to meet. */
const LONG_WORD = 'Muvaffakiyetsizleştiricileştiriveremeyebileceklerimizdenmişsinizcesine';

type Shape = 'tall' | 'square' | 'wide';
/**
 * Sizes of the drawn pictures. Both sides must divide by 3, because a thumb's address holds a
 * third of each: 540x675 gives 180x225. A fraction would not match the digits that drawnPicture
 * reads from a name.
 */
const SHAPES: Record<Shape, [number, number]> = { tall: [540, 675], square: [600, 600], wide: [720, 405] };

const portrait = (seed: number) => `${MEDIA}/${seed}-160x160.png`;

/** Photos of a post. The seed draws the same picture each time. */
function photos(seed: number, ...shapes: Shape[]): PostMedia[] {
  // Pictures take consecutive seeds, so photos(24, 'square', 'tall') uses 24 and 25, and calls
  // that should not share pictures need seeds far enough apart. The reported size is twice the
  // drawn one, 1080x1350 for a tall picture, with the same ratio.
  return shapes.map((shape, index) => {
    const [width, height] = SHAPES[shape];
    const picture = seed + index;
    return {
      id: index + 1,
      url: `${MEDIA}/${picture}-${width}x${height}.png`,
      thumb: `${MEDIA}/${picture}-${width / 3}x${height / 3}.png`,
      color: groundColour(picture),
      alt: index === 0 ? 'Tepelerin üstünde güneş' : '',
      width: width * 2,
      height: height * 2,
    };
  });
}

/** Known by these names to the tests. */
export type Neighbour = 'gizem' | 'kaan' | 'ada' | 'can' | 'umut' | 'tolga' | 'uzun';
export type Neighbours = Record<Neighbour, Account>;

type Known = Record<'ayse' | 'mert' | 'zeynep' | 'deniz' | 'ece', Account>;

/** People who show each of the community's states when they sign in, or when others look at them. */
function addNeighbours(community: Community, password: string): Neighbours {
  // The given fields come after the default birth year, so ada's null wins over 1992.
  // Object.assign changes the stored member itself.
  const add = (name: string, username: string, member: Partial<CommunityMember> = {}) => {
    const account = community.world.addAccount({ name, username, email: `${username}@mirelo.test`, password });
    Object.assign(community.memberOf(account.id), { birthYear: 1992, ...member });
    return account;
  };
  // One reading of the clock serves the dates below. The birth year of can is counted from the
  // current year, so that account stays a child's in whatever year the tests run.
  const now = Date.now();
  return {
    gizem: add('Gizem Arslan', 'gizem', { isPrivate: true, bio: 'Yalnızca tanıdıklar.' }),
    kaan: add('Kaan Doğan', 'kaan', {
      restricted: { until: new Date(now + 3 * DAY).toISOString(), note: 'Topluluk kurallarına aykırı yorumlar.' },
    }),
    ada: add('Ada Yıldız', 'ada', { birthYear: null }),
    can: add('Can Demir', 'can.demir', { birthYear: new Date(now).getFullYear() - 12 }),
    umut: add('Umut Kaya', 'umut', { newUntil: now + 20 * HOUR }),
    tolga: add('Tolga Er', 'tolga'),
    uzun: add(LONG_WORD, 'en_uzun_kullanici.adi_24', { verified: true, bio: `${LONG_WORD} ${LONG_WORD}` }),
  };
}

const FIRST = ['Ahmet', 'Buse', 'Cem', 'Derya', 'Emre'];
const LAST = ['Ak', 'Bulut', 'Çetin', 'Duman', 'Erdem'];

/** Enough people for lists of more than one page. */
const addCrowd = ({ world }: Community, password: string): Account[] =>
  FIRST.flatMap((first, a) =>
    LAST.map((last, b) => {
      // Numbers run from 1 to 25 without gaps: a = 1 and b = 2 give 1 * 5 + 2 + 1 = 8, so komsu8.
      // The factor must be the length of the inner list, or usernames would repeat.
      const username = `komsu${a * LAST.length + b + 1}`;
      return world.addAccount({ name: `${first} ${last}`, username, email: `${username}@mirelo.test`, password });
    }),
  );

function addPlaces({ world, places }: Community): Record<'moda' | 'kafe' | 'sahil' | 'kadikoy', number> {
  // Returns the id because posts and inner places refer to it. The fields are spread last and may
  // replace the defaults.
  const add = (name: string, fields: Partial<StoredPlace>) => {
    const id = world.nextId();
    places.set(id, { id, ref: `yer:${id}`, name, city: 'İstanbul', ...fields });
    return id;
  };
  const kadikoy = add('Kadıköy', {
    group: 'district',
    kind: 'district',
    kind_label: 'İlçe',
    icon: 'area',
    area: true,
    lat: 40.9903,
    lng: 29.0285,
  });
  // Needs the district's id, hence the district is added first. A place that spreads this lies
  // inside Kadıköy, and its posts count there too.
  const near = { district: 'Kadıköy', inPlace: kadikoy };
  const moda = add('Moda Sahili', {
    ...near,
    kind_label: 'Park',
    icon: 'park',
    lat: 40.9792,
    lng: 29.0247,
    distance_m: 350,
  });
  const kafe = add('Moda Kahve', {
    ...near,
    kind_label: 'Kafe',
    icon: 'coffee',
    lat: 40.9843,
    lng: 29.0254,
    distance_m: 1250,
    mirelo: { verified: true },
    slug: 'moda-kahve',
  });
  const sahil = add('Caddebostan Sahili', {
    ...near,
    kind_label: 'Plaj',
    icon: 'beach',
    lat: 40.9631,
    lng: 29.0611,
    distance_m: 9950,
  });
  add('İstanbul', {
    group: 'city',
    kind: 'city',
    kind_label: 'Şehir',
    icon: 'city',
    area: true,
    lat: 41.0082,
    lng: 28.9784,
  });
  add('Haydarpaşa Garı', { ...near, kind_label: 'Gar', icon: 'train', lat: 40.9969, lng: 29.0187 });
  // A position can be absent in two ways: here lat and lng are left out, in the next place they
  // are null.
  add('Süreyya Operası', { ...near, kind_label: 'Sahne', icon: 'ticket' });
  add(LONG_WORD, { kind_label: 'Sokak', icon: 'street', lat: null, lng: null });
  return { moda, kafe, sahil, kadikoy };
}

function addSongs({ songs }: Community): void {
  // The order matters: seedCommunity takes songs by index, 0 for an ordinary one and 4 for the
  // overlong title. Index 3 has neither artist nor cover.
  const titles = [
    ['Gülpembe', 'Barış Manço'],
    ['Deniz Üstü Köpürür', 'Anonim'],
    ['Aşk Yeniden', 'Akdeniz Korosu'],
    ['Sessiz Gemi', ''],
    [LONG_WORD, LONG_WORD],
  ];
  for (const [index, [title = '', artist = '']] of titles.entries()) {
    // Pads the id to 22 characters, so sarki0 is followed by sixteen zeros. The addresses hold no
    // host; CommunityViews.song puts it before url and embed.
    const id = `sarki${index}`.padEnd(22, '0');
    const cover = index === 3 ? null : `/gorsel/${index + 40}-120x120.png`;
    songs.push({ provider: 'spotify', id, title, artist, cover, url: `/muzik/${id}`, embed: `/muzik/calar/${id}` });
  }
}

function addPages(community: Community, { ayse, mert }: Known): void {
  // Links both ways: the page stores its owner and the owner's member record stores the slug. That
  // record has room for one slug, so a second page for the same owner would replace it there.
  const add = (slug: string, name: string, owner: Account, fields: StoredPage['fields']) => {
    community.pages.set(slug, { id: community.world.nextId(), slug, name, ownerId: owner.id, fields });
    community.memberOf(owner.id).page = slug;
  };
  add('moda-kahve', 'Moda Kahve', ayse, {
    logo: '/gorsel/31-160x160.png',
    cover: '/gorsel/32-720x405.png',
    verified: true,
    sector_label: 'Kafe',
    city: 'İstanbul',
    bio: 'Mahallenin kahvecisi. Her sabah 8’de açığız.',
    menu_url: '/menu/moda-kahve',
  });
  // An address that must not be opened.
  add('kadikoy-firin', `Kadıköy ${LONG_WORD} Fırını`, mert, { menu_url: 'javascript:alert(1)' });
}

/** Fills the community: what people post, say and do, with every case that a screen may meet. */
export function seedCommunity(community: Community, known: Known, password: string): Neighbours {
  const { world } = community;
  const { ayse, mert, zeynep, deniz, ece } = known;
  const now = Date.now();

  for (const { id } of Object.values(known)) community.memberOf(id).birthYear = 1990;
  const neighbours = addNeighbours(community, password);
  const { gizem, kaan, umut, tolga, uzun } = neighbours;
  const crowd = addCrowd(community, password);
  for (const { id } of crowd) community.memberOf(id).birthYear = 1985;
  // Places and songs must exist before the posts, which take ids from the one and records from the
  // other.
  const places = addPlaces(community);
  addSongs(community);
  addPages(community, known);

  // Seeds 60 to 63 go to the four named people and 64 to 75 to the first twelve of the crowd. The
  // other thirteen get no portrait here.
  for (const [index, person] of [deniz, ece, ayse, uzun, ...crowd.slice(0, 12)].entries())
    person.avatar = portrait(index + 60);
  Object.assign(community.memberOf(deniz.id), {
    bio: 'Moda’da yaşar, çay içer, deniz fotoğraflar. ☕️🌊',
    website: 'https://www.deniz.example/yazilar/',
    cover: `${MEDIA}/70-720x405.png`,
  });
  Object.assign(community.memberOf(ece.id), {
    verified: true,
    bio: 'Gezi notları ve fırın denemeleri.',
    photos: [portrait(71), portrait(72)],
  });
  tolga.blocked.add(deniz.id);

  // Who follows whom -------------------------------------------------------------

  for (const person of [ece, mert, uzun, ...crowd.slice(0, 3)]) community.follow(deniz.id, person.id);
  // The first id follows the second, so ece gains 27 followers here: deniz, ayse and the 25 of the
  // crowd.
  for (const person of [deniz, ayse, ...crowd]) community.follow(person.id, ece.id);
  for (const person of [ece, gizem, ...crowd.slice(0, 5)]) community.follow(person.id, deniz.id);
  // The account is private just while kaan and umut follow it, so these two follows are made under
  // other terms than those above. Moving the loop out of the two switches would lose that
  // difference.
  community.memberOf(deniz.id).isPrivate = true;
  for (const person of [kaan, umut]) community.follow(person.id, deniz.id);
  community.memberOf(deniz.id).isPrivate = false;
  community.memberOf(deniz.id).pages.add('moda-kahve');
  for (const { id } of crowd) community.memberOf(id).pages.add('moda-kahve');

  // Posts ------------------------------------------------------------------------

  const post = (author: Account, ago: number, fields: Partial<StoredPost>) => {
    // Without given likes, the age in minutes decides how many of the crowd like a post: 3 hours
    // are 180 minutes, and 180 % 25 = 5, so the first five do. At 5 hours, 300 % 25 = 0 leaves it
    // without likes.
    const likes = fields.likes ?? new Set(crowd.slice(0, (ago / MINUTE) % crowd.length).map(({ id }) => id));
    return community.addPost(author.id, { at: now - ago, likes, ...fields });
  };
  // The time is overwritten after addComment, which places the comment in the past. With answers
  // it becomes a reply to that comment, otherwise its parent is null.
  const comment = (on: StoredPost, author: Account, ago: number, body: string, answers?: StoredComment) =>
    Object.assign(community.addComment(on, author.id, body, answers?.id ?? null), { at: now - ago });

  const sunrise = post(ece, 12 * MINUTE, {
    caption: 'Moda’da gün doğumu 🌅 Bu sahile *her sabah* inen başka kim var? @deniz sen de gelsene! #moda #gündoğumu',
    media: photos(1, 'tall', 'tall', 'wide'),
    placeId: places.moda,
    location: 'Görünmemesi gereken konum',
    music: community.songs[0],
    likes: new Set([deniz.id, ayse.id, ...crowd.map(({ id }) => id)]),
  });
  post(ece, 3 * HOUR, { caption: 'Fotoğrafsız, kısa bir not. ||Yarın sürpriz var.||' });
  post(ayse, 4 * HOUR, {
    page: 'moda-kahve',
    caption: 'Bu hafta sonu filtre kahve yanında kurabiye bizden! #kahve',
    media: photos(11, 'wide'),
    placeId: places.kafe,
  });
  post(mert, 5 * HOUR, { media: photos(21, 'square'), music: community.songs[4], location: 'Kadıköy çarşı' });
  const told = post(deniz, 6 * HOUR, {
    caption: 'Ev yapımı simit. Tarif isteyen? #tarif',
    media: photos(24, 'square', 'tall'),
    placeId: places.kadikoy,
  });
  // The tag is cut to 50 characters, the most that the hashtag pattern in CommunityViews.post
  // takes.
  post(uzun, 9 * HOUR, { caption: `${LONG_WORD} #${LONG_WORD.slice(0, 50)}`, placeId: places.sahil });
  // Ten photos use the seeds 26 to 35. The edit lies an hour after the post itself.
  post(ece, 26 * HOUR, {
    caption: Array(12).fill('Uzun uzun anlattım, çünkü kısa anlatınca olmuyor.').join(' ').concat('\n\n#uzun'),
    media: photos(26, ...Array<Shape>(10).fill('tall')),
    editedAt: now - 25 * HOUR,
  });
  // Nothing is known of its pictures but where they are.
  post(mert, 2 * DAY, {
    caption: 'Eski telefondan #eski @ece',
    isOld: true,
    media: photos(37, 'wide').map(({ id, url, thumb }) => ({ id, url, thumb })),
  });
  post(ece, 3 * DAY, { caption: 'Yorumlar kapalı.', commentsEnabled: false, visibility: 'followers' });
  post(gizem, 3 * DAY, { caption: 'Yalnızca takipçilerim görür.', media: photos(38, 'square') });
  post(tolga, 3 * DAY, { caption: 'Deniz bunu göremez.' });
  // The helper returns the stored post, so a repost can be set on it directly, as a person's id
  // with a time. The repost is seven hours old, the post four days.
  post(zeynep, 4 * DAY, { caption: 'Mutfaktan selamlar', media: photos(39, 'tall') }).reposts.set(
    ece.id,
    now - 7 * HOUR,
  );
  post(deniz, 5 * DAY, { caption: 'Yalnızca bana.', visibility: 'private' });
  post(deniz, 6 * DAY, { caption: 'İncelemedeki gönderi', status: 'hidden', media: photos(41, 'wide') });
  post(deniz, 7 * DAY, { caption: 'Bitmemiş taslak', status: 'draft' });
  // One post for each person, 8 to 32 days back. Indexes that divide by 3 get no caption, and odd
  // ones lie at Moda.
  for (const [index, author] of crowd.entries())
    post(author, (8 + index) * DAY, {
      caption: index % 3 ? `Komşudan ${index + 1}. haber #moda` : '',
      media: photos(80 + index, (['tall', 'square', 'wide'] as const)[index % 3]!),
      placeId: index % 2 ? places.moda : null,
    });
  // Newest first. The search for the announcement and the slice of saved posts below rely on this
  // order.
  community.posts.sort((a, b) => b.at - a.at);

  // Comments and the rest ----------------------------------------------------------

  const first = comment(sunrise, ayse, 10 * MINUTE, 'Harika olmuş! Hangi köşeden çektin?');
  comment(sunrise, ece, 9 * MINUTE, 'İskelenin solundan 😊', first);
  // These six replies are 8 to 3 minutes old and follow ece's, so the first comment has seven,
  // more than a preview of two can show.
  for (const [index, person] of crowd.slice(0, 6).entries())
    comment(sunrise, person, (8 - index) * MINUTE, `@ece ${index + 1}. yanıt`, first);
  sunrise.pinnedComment = first.id;
  // A second apart, from 30 minutes back, so a higher index is newer and no two share a time.
  for (const [index, person] of crowd.entries())
    comment(sunrise, person, 30 * MINUTE - index * 1000, index === 3 ? LONG_WORD : `Günaydın ${index + 1}`);
  Object.assign(comment(told, kaan, HOUR, 'İncelemedeki yorum'), { isHidden: true });
  comment(told, ece, HOUR, 'Tarif lütfen! #tarif');
  // These three are among the ten who like this post by default, since 360 % 25 = 10, so the
  // notifications agree with its likes.
  for (const { id } of crowd.slice(0, 3)) community.notify(deniz.id, 'like', { actorId: id, postId: told.id });
  const announced = community.posts.find(({ page }) => page);
  community.notify(deniz.id, 'page_post', { page: 'moda-kahve', postId: announced?.id });
  for (const one of [sunrise, ...community.posts.slice(4, 8)]) one.saves.set(deniz.id, world.tick());
  return neighbours;
}

/** Adds older posts with photos to the feeds of the author's followers, for measuring. */
export function fillFeed(community: Community, author: Account, count: number): void {
  // Needs at least one post, because Math.min of nothing is Infinity. Starting from the oldest
  // keeps the added posts below the present ones, also when called again.
  const oldest = Math.min(...community.posts.map(({ at }) => at));
  // Counts from 1: index 0 would ask for seed 0, for which drawnPicture returns null.
  for (let index = 1; index <= count; index++) {
    // One to three photos: index 1 gives two, 2 gives three, 3 gives one. Seeds grow by 3 a post,
    // so the added posts share no picture with each other.
    const shapes = (['tall', 'square', 'wide'] as const).slice(0, 1 + (index % 3));
    community.addPost(author.id, {
      at: oldest - index * HOUR,
      caption: `${index}. gün ${'güzel geçti, '.repeat(index % 5)}#günlük`,
      media: photos(index * 3, ...shapes),
    });
  }
  // The new posts need sorting in as well, to keep the newest first.
  community.posts.sort((a, b) => b.at - a.at);
}
