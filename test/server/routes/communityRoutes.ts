/*
 * Answers the community's HTTP calls from the state held in `community` and `world`.
 * communityAccess builds the shared tools: route wraps a handler in `signed` and the guards and
 * hands it a Visitor, page cuts a list by cursor, and picture stores an upload. addCommunityRoutes
 * takes these tools and registers the handlers, which look up a person, page or place, change
 * member state in place and answer through the visitor's CommunityViews. Handlers refuse a request
 * by throwing a Refusal. Stored pictures are passed around as URLs ending in the file id, which
 * both the media route and photo removal depend on.
 */
import type { ReportInput } from '@/api/records/people';
import { numbers, text } from '../chatAccess.ts';
import type { Community, StoredPost } from '../community/community.ts';
import { drawnPicture, MEDIA } from '../community/openFiles.ts';
import { pictureSize } from '../community/pictures.ts';
import { CommunityViews } from '../community/views.ts';
import { type Call, FileAnswer, type HttpCore, Refusal } from '../core.ts';
import { iso } from '../views.ts';
import type { Account } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

const PAGE = 10;
const PEOPLE_PAGE = 20;

/** Somebody in the community, with everything as they see it. */
export interface Visitor {
  account: Account;
  views: CommunityViews;
  call: Call;
}

/** Routes below "/community", for those who are old enough; the ones that write also refuse restricted accounts. */
export interface CommunityAccess {
  core: HttpCore;
  community: Community;
  /**
   * The path is relative to "/community", and `{}` marks a part that arrives in `call.params` by
   * position. Without `writes` the handler runs for restricted accounts too.
   */
  route(method: string, path: string, handler: (visitor: Visitor) => unknown, writes?: boolean): void;
  /** One page of a list. The cursor names the last item of the page before, and its place in case it is gone. */
  page<Item, View>(
    visitor: Visitor,
    items: readonly Item[],
    idOf: (item: Item) => number,
    view: (item: Item) => View,
    size?: number,
  ): { items: View[]; next_cursor: string | null };
  posts(visitor: Visitor, posts: readonly StoredPost[]): { posts: unknown[]; next_cursor: string | null };
  /** Stores an uploaded picture. */
  picture(file: File): Promise<{ id: number; url: string; width: number; height: number }>;
}

export function communityAccess(core: HttpCore, community: Community, signed: Signed): CommunityAccess {
  const { world } = community;
  // Named so that posts can call page without `this`. addCommunityRoutes pulls route and page out
  // of the object, so a method relying on `this` would break there.
  const access: CommunityAccess = {
    core,
    community,
    route(method, path, handler, writes = false) {
      core.route(
        method,
        `/community${path}`,
        signed((call, account) => {
          // The results of both guards are ignored, so they can stop a request only by throwing.
          // They run before the handler, which therefore never has to undo anything on a refusal.
          community.guardAge(account);
          if (writes) community.guardWriting(account);
          // Views are made anew for each request, because they are bound to the account that is
          // looking.
          return handler({ account, call, views: new CommunityViews(community, account, core.url) });
        }),
      );
    },
    page({ call }, items, idOf, view, size = PAGE) {
      // A cursor reads "id-place". Without one, "0-0" looks for id 0, finds nothing and falls back
      // to place 0, the start of the list.
      const [lastId, place] = (call.query.get('cursor') ?? '0-0').split('-').map(Number);
      const index = items.findIndex((item) => idOf(item) === lastId);
      // The id goes first because places shift. Say 25 items gave ten and the cursor "41-10":
      // normally 41 is at index 9 and the next page starts at 10. If a new item has since come in
      // front, 41 is at index 10 and the page starts at 11, so 41 is not shown twice. Once 41 is
      // gone, the stored place 10 is used.
      const start = index < 0 ? place! : index + 1;
      const end = start + size;
      const shown = items.slice(start, end);
      return {
        items: shown.map(view),
        next_cursor: end < items.length ? `${idOf(shown.at(-1)!)}-${end}` : null,
      };
    },
    // Keeps the default size of ten and only renames the list, as clients read it under "posts".
    posts(visitor, posts) {
      const { items, next_cursor } = access.page(
        visitor,
        posts,
        ({ id }) => id,
        (post) => visitor.views.post(post),
      );
      return { posts: items, next_cursor };
    },
    async picture(file) {
      // The id is taken before the wait for the bytes, and it serves as both the map key and the
      // end of the URL. The two must stay the same, or "/media/{}" would not find the file.
      const id = world.nextId();
      const bytes = await file.bytes();
      world.files.set(id, { id, bytes, mime: file.type, name: file.name });
      return { id, url: `${MEDIA}/${id}`, ...pictureSize(bytes) };
    },
  };
  return access;
}

export function addCommunityRoutes(access: CommunityAccess, signed: Signed): void {
  // The routes registered through core.route directly go through `signed` alone, without guardAge.
  // That matters for "/community/age", which is where a birth year gets stored in the first place.
  // They also have to spell out their full path.
  const { core, community, route, page } = access;
  const { world } = community;

  // The own account ------------------------------------------------------------

  core.route(
    'GET',
    '/community/config',
    signed(() => ({
      ...community.config,
      map: { tiles: `${core.url}/harita/{z}/{x}/{y}.png`, attribution: '© Deneme haritası' },
    })),
  );
  const me = (account: Account) => new CommunityViews(community, account, core.url).me();
  core.route(
    'GET',
    '/community/me',
    signed((_call, account) => me(account)),
  );
  core.route(
    'POST',
    '/community/age',
    signed(({ body }, account) => {
      const member = community.memberOf(account.id);
      // The year can be set once: null means it was never given, and a second attempt is answered
      // with 409 and leaves the first value as it is.
      if (member.birthYear !== null) throw new Refusal(409, 'Doğum yılın zaten kayıtlı.', 'conflict');
      member.birthYear = Number(body.birth_year);
      return { me: me(account) };
    }),
  );
  core.route(
    'GET',
    '/realtime/badge',
    signed((_call, account) => (community.config.enabled ? { community: community.unread(account.id) } : {})),
  );

  const ownProfile = ({ account, views }: Visitor) => ({ profile: views.profile(account) });
  const uploaded = async ({ call }: Visitor, field: string) => {
    // Looks the file up by its form field. If it is absent, the 422 carries the message under that
    // same field name, so a form can show it next to the right input.
    const file = call.files.find((one) => one.field === field)?.file;
    if (!file) throw new Refusal(422, 'Fotoğraf gerekli.', null, { [field]: ['Fotoğraf gerekli.'] });
    return (await access.picture(file)).url;
  };
  route(
    'PATCH',
    '/profile',
    (visitor) => {
      const { bio, website, is_private } = visitor.call.body;
      const member = community.memberOf(visitor.account.id);
      // An absent field leaves the stored value alone, while a blank one clears it: "  " trims to
      // "" and is stored as null.
      if (bio !== undefined) member.bio = text(bio).trim() || null;
      if (website !== undefined) member.website = text(website).trim() || null;
      if (is_private !== undefined) member.isPrivate = Boolean(is_private);
      return ownProfile(visitor);
    },
    true,
  );
  route(
    'POST',
    '/profile/cover',
    async (visitor) => {
      // If no file came, `uploaded` throws before the assignment, so the old cover stays.
      community.memberOf(visitor.account.id).cover = await uploaded(visitor, 'cover');
      return ownProfile(visitor);
    },
    true,
  );
  // Registered without `writes`, so guardWriting does not run when a cover is taken away. The
  // photo removal below works the same way.
  route('DELETE', '/profile/cover', (visitor) => {
    community.memberOf(visitor.account.id).cover = null;
    return ownProfile(visitor);
  });
  route(
    'POST',
    '/profile/photos',
    async (visitor) => {
      community.memberOf(visitor.account.id).photos.push(await uploaded(visitor, 'photo'));
      return ownProfile(visitor);
    },
    true,
  );
  route('DELETE', '/profile/photos/{}', (visitor) => {
    const member = community.memberOf(visitor.account.id);
    // Compares the last part of each URL with the id as text, so "57" removes the photo whose URL
    // ends in "/57". If the length is unchanged nothing matched, and that is the 404.
    const left = member.photos.filter((url) => url.split('/').at(-1) !== visitor.call.params[0]);
    if (left.length === member.photos.length) throw new Refusal(404, 'Fotoğraf bulunamadı.', 'not_found');
    member.photos = left;
    return ownProfile(visitor);
  });

  // People ---------------------------------------------------------------------

  const named = ({ account, call }: Visitor) =>
    community.personSeenBy(account, world.byUsername(call.params[0]!.toLowerCase()));
  // Profiles and their lists are addressed by username through `named`, actions such as follow and
  // mute by numeric id through this. Either way an unknown person reaches personSeenBy as whatever
  // the lookup returned, and that method decides what the visitor may see.
  const byId = ({ account, call }: Visitor) =>
    community.personSeenBy(account, world.accounts.get(Number(call.params[0])));
  const people = (visitor: Visitor, ids: readonly number[], locked = false) => {
    // Blocked people are dropped before paging. Dropping them afterwards would leave pages short
    // and make the cursor's place count people who were not shown.
    const known = ids.filter((id) => !community.isBlocked(visitor.account.id, id));
    // A locked list is sent as empty together with `locked`, so it can be told from a list with
    // nobody in it. `views.user` is handed over detached and ends up in `map`, so it must work
    // without `this`.
    const { items, next_cursor } = page(visitor, locked ? [] : known, (id) => id, visitor.views.user, PEOPLE_PAGE);
    return { users: items, next_cursor, locked };
  };

  route('GET', '/users/{}', (visitor) => ({ profile: visitor.views.profile(named(visitor)) }));
  route('GET', '/users/{}/posts', (visitor) => {
    const { id } = named(visitor);
    // Starts from what is published for the visitor, not from all posts by the author. Posts made
    // for a business page are left out here; "/pages/{}/posts" lists those.
    const own = community.published(visitor.account.id).filter((post) => post.authorId === id && !post.page);
    // Someone who may not see the posts gets an empty list, not an error, so the profile can still
    // be shown around it.
    return access.posts(visitor, community.seesPostsOf(visitor.account.id, id) ? own : []);
  });
  // The two methods are stored without their object and called as `list(id)`, so they must not
  // depend on `this`.
  for (const [path, list] of [
    ['followers', community.followers],
    ['following', community.followed],
  ] as const)
    route('GET', `/users/{}/${path}`, (visitor) => {
      const { id } = named(visitor);
      return people(visitor, list(id), !community.seesPostsOf(visitor.account.id, id));
    });

  route(
    'POST',
    '/users/{}/follow',
    (visitor) => {
      const person = byId(visitor);
      community.follow(visitor.account.id, person.id);
      // Read after the follow, as is the profile, so that both describe the new situation.
      const state = community.followState(visitor.account.id, person.id);
      return { state, profile: visitor.views.profile(person) };
    },
    true,
  );
  route('DELETE', '/users/{}/follow', (visitor) => {
    const person = byId(visitor);
    community.unfollow(visitor.account.id, person.id);
    return { profile: visitor.views.profile(person) };
  });
  // The arguments are the other way round than in the unfollow route: here the person in the path
  // stops following the account. Swapping them would end the account's own follow instead.
  route('DELETE', '/followers/{}', ({ account, call }) => community.unfollow(Number(call.params[0]), account.id));

  route('GET', '/follow-requests', (visitor) => {
    const { items, next_cursor } = page(
      visitor,
      community.requestsTo(visitor.account.id),
      ({ id }) => id,
      ({ id, from, at }) => ({ id, user: visitor.views.user(from), created_at: iso(at) }),
      PEOPLE_PAGE,
    );
    return { requests: items, next_cursor };
  });
  for (const accepts of [true, false])
    route('POST', `/follow-requests/{}/${accepts ? 'accept' : 'decline'}`, ({ account, call }) => {
      // Searching only the requests to this account means that the id of somebody else's request
      // gives the same 404 as one already dealt with.
      const found = community.requestsTo(account.id).find(({ id }) => id === Number(call.params[0]));
      if (!found) throw new Refusal(404, 'Bu istek artık yok.', 'not_found');
      if (accepts) {
        // The state is changed on the found object itself, so requestsTo must hand out the stored
        // requests and not copies. Declining has no state of its own: the pending follow is simply
        // removed.
        found.state = 'active';
        community.notify(found.from, 'follow_accept', { actorId: account.id });
      } else community.unfollow(found.from, account.id);
      // Runs for both answers, as the notification about the request is settled either way. The
      // total is counted last, after the change.
      community.unnotify(account.id, 'follow_request', { actorId: found.from });
      return { total: community.requestsTo(account.id).length };
    });

  for (const on of [true, false])
    route(on ? 'POST' : 'DELETE', '/users/{}/mute', (visitor) => {
      const person = byId(visitor);
      // `muted` is a Set, so muting twice or unmuting somebody who was not muted changes nothing.
      const { muted } = community.memberOf(visitor.account.id);
      if (on) muted.add(person.id);
      else muted.delete(person.id);
      return { profile: visitor.views.profile(person) };
    });
  route('POST', '/users/{}/block', ({ account, call }) => {
    const other = world.account(Number(call.params[0]));
    account.blocked.add(other.id);
    // Blocking ends the follow in both directions, one call for each.
    community.unfollow(account.id, other.id);
    community.unfollow(other.id, account.id);
  });

  // Business pages, places and songs ----------------------------------------------

  route('GET', '/pages/{}', ({ views, call }) => ({ page: views.page(community.page(call.params[0]!)) }));
  route('GET', '/pages/{}/posts', (visitor) => {
    // Posts are compared with the slug of the page that was found, not with the text from the
    // path.
    const { slug } = community.page(visitor.call.params[0]!);
    return access.posts(
      visitor,
      community.published(visitor.account.id).filter((post) => post.page === slug),
    );
  });
  // Registers both directions from one handler. `on` is also passed as `writes`, so following a
  // page runs guardWriting and unfollowing does not.
  for (const on of [true, false])
    route(
      on ? 'POST' : 'DELETE',
      '/pages/{}/follow',
      ({ account, views, call }) => {
        const found = community.page(call.params[0]!);
        const { pages } = community.memberOf(account.id);
        if (on) pages.add(found.slug);
        else pages.delete(found.slug);
        return { page: views.page(found) };
      },
      on,
    );

  // Expects `q` in Turkish lower case already, as questionOf gives it. The locale matters: "IŞIK"
  // becomes "ışık", whereas the usual rules would give "işik". A missing text never matches, and
  // an empty `q` matches any text that is there.
  const matches = (q: string, ...texts: (string | null | undefined)[]) =>
    texts.some((one) => one?.toLocaleLowerCase('tr').includes(q));
  const questionOf = ({ call }: Visitor) => (call.query.get('q') ?? '').trim().toLocaleLowerCase('tr');

  const placeOf = ({ call }: Visitor) => {
    const place = community.places.get(Number(call.params[0]));
    if (!place) throw new Refusal(404, 'Bu yer bulunamadı.', 'not_found');
    return place;
  };
  route('GET', '/places/search', (visitor) => {
    const q = questionOf(visitor);
    // The places this visitor has posted from, used below to pick the "recent" section.
    const used = new Set(
      community.posts.filter(({ authorId }) => authorId === visitor.account.id).map(({ placeId }) => placeId),
    );
    // The order here is the order of the results, as the sort compares positions in this list.
    const sections = ['mirelo', 'recent', 'known', 'places'];
    const found = [...community.places.values()]
      .filter(({ name, district, city }) => matches(q, name, district, city))
      .map((place) => {
        const known = visitor.views.postsAt(place).length ? 'known' : 'places';
        // The first case that fits wins. A place without the `mirelo` flag that the visitor has
        // posted from is "recent", even if its posts would also make it "known".
        return visitor.views.foundPlace(place, place.mirelo ? 'mirelo' : used.has(place.id) ? 'recent' : known);
      })
      .sort((a, b) => sections.indexOf(a.section!) - sections.indexOf(b.section!));
    // Cut after sorting, so the 30 kept are from the foremost sections. The sort is stable, so
    // places in one section keep the order of the map.
    return { results: found.slice(0, 30) };
  });
  route('GET', '/places/{}', (visitor) => ({ place: visitor.views.place(placeOf(visitor)) }));
  route('GET', '/places/{}/posts', (visitor) => {
    const posts = visitor.views.postsAt(placeOf(visitor));
    const isPopular = visitor.call.query.get('tab') === 'popular';
    // toSorted works on a copy, so the list from postsAt keeps its order. Posts with equally many
    // likes stay in that order too.
    return access.posts(visitor, isPopular ? posts.toSorted((a, b) => b.likes.size - a.likes.size) : posts);
  });
  route('GET', '/music/search', (visitor) => {
    const q = questionOf(visitor);
    const found = community.songs.filter(({ title, artist }) => matches(q, title, artist));
    return { tracks: found.map(visitor.views.song) };
  });

  // Search and tags ------------------------------------------------------------

  const withTag = (viewer: number, tag: string) =>
    community.published(viewer).filter(({ caption }) =>
      caption
        .toLocaleLowerCase('tr')
        .split(/[^\p{L}\p{N}_#]+/u)
        .includes(`#${tag}`),
    );
  route('GET', '/tags/{}', (visitor) => {
    // withTag lowers captions by the Turkish rules, so the name has to be lowered the same way. It
    // compares whole words: "Sabah #Kahve, sokak" splits into "sabah", "#kahve" and "sokak", so
    // "kahve" is found and "kah" is not.
    const name = visitor.call.params[0]!.toLocaleLowerCase('tr');
    const posts = withTag(visitor.account.id, name);
    // The count covers all posts with the tag, not just those on this page.
    return { ...access.posts(visitor, posts), tag: { name, posts_count: posts.length } };
  });
  route('GET', '/search', (visitor) => {
    const { account, call, views } = visitor;
    const q = questionOf(visitor).replace(/^[@#]/, '');
    const kind = call.query.get('type') ?? 'all';
    // `find` is a function so that groups nobody asked for are not computed. A mixed search shows
    // up to 5 of each group, a search for one kind up to 30.
    const only = <Item>(wanted: string, find: () => Item[]) =>
      q && (kind === 'all' || kind === wanted) ? find().slice(0, kind === 'all' ? 5 : 30) : [];
    const posts = community.published(account.id);
    // Tags come from posts published for this visitor, so a tag used solely in posts hidden from
    // them does not turn up. The Set removes repeats across posts.
    const tags = new Set(posts.flatMap((post) => views.post(post).entities?.hashtags ?? []));
    return {
      people: only('people', () =>
        [...world.accounts.values()]
          .filter(
            (one) =>
              matches(q, one.name, one.username) &&
              community.memberOf(one.id).birthYear !== null &&
              !community.isBlocked(account.id, one.id),
          )
          .map(({ id }) => views.user(id)),
      ),
      pages: only('pages', () =>
        [...community.pages.values()].filter((one) => matches(q, one.name, one.slug)).map(views.page),
      ),
      tags: only('tags', () =>
        [...tags]
          .filter((tag) => matches(q, tag))
          .map((name) => ({ name, posts_count: withTag(account.id, name.toLocaleLowerCase('tr')).length })),
      ),
      posts: only('posts', () => posts.filter(({ caption }) => matches(q, caption)).map((post) => views.post(post))),
    };
  });

  // Notifications and reports ------------------------------------------------------

  route('GET', '/notifications', (visitor) => {
    const { id } = visitor.account;
    const own = community.notifications.filter(({ to }) => to === id);
    const { items, next_cursor } = page(visitor, own, (one) => one.id, visitor.views.notification, PEOPLE_PAGE);
    // `unread` counts over the whole list, not over the page being sent.
    return { notifications: items, next_cursor, unread: community.unread(id) };
  });
  route('POST', '/notifications/read', ({ account, call }) => {
    const ids = numbers(call.body.ids);
    // An empty list of ids marks all of the account's notifications as read. The check on `to`
    // keeps ids belonging to other people without effect.
    for (const one of community.notifications)
      if (one.to === account.id && (!ids.length || ids.includes(one.id))) one.read = true;
    return { unread: community.unread(account.id) };
  });
  route('POST', '/reports', ({ account, call }) => {
    const { target_id, block } = call.body;
    // Undefined if the id belongs to no post; the wish to block is then passed over, while the
    // report is still created.
    const author = community.posts.find(({ id }) => id === Number(target_id))?.authorId;
    if (block && author) account.blocked.add(author);
    const images = call.files.map(({ file }) => ({ uri: '', name: file.name, type: file.type }));
    return account.reports.createReport(
      { ...call.body, user_id: Number(target_id), images } as ReportInput,
      () => null,
    );
  });

  route('GET', '/media/{}', ({ call }) => {
    // Drawn pictures are asked for first, by the raw text. For anything else the text must be a
    // number: other text becomes NaN, finds no file and ends in the 404.
    const drawn = drawnPicture(call.params[0]!);
    if (drawn) return drawn;
    const file = world.files.get(Number(call.params[0]));
    if (!file) throw new Refusal(404, 'Fotoğraf bulunamadı.', 'not_found');
    return new FileAnswer(file.bytes, file.mime);
  });
}
