/*
 * Builds a complete back end in memory for tests. The constructor hangs the routes on the HttpCore
 * it extends, then fills one shared World with people, a group conversation and a space. A test
 * calls `listen`, takes a token from `signIn` and goes on over HTTP. The remaining methods change
 * the stored state directly, for events that come from outside the app, such as a notice from the
 * business or guests changing tables.
 */
import type { BizNotification } from '@/api/records/business';
import type { ChatConfig } from '@/api/records/chat';
import type { Role, ServerConfig } from '@/api/records/session';
import type { MockBiz } from '@/demo/business/MockBiz';
import { seedStock } from '@/demo/business/stock/stockSeeds';
import { DEMO_CARDS } from '@/demo/chat/demoCards';
import type { Restaurant } from '@/demo/restaurant/restaurantOperations';
import { chatAccess } from './chatAccess.ts';
import { Community } from './community/community.ts';
import { addOpenFiles } from './community/openFiles.ts';
import { type Neighbours, seedCommunity } from './community/seeds.ts';
import { HttpCore } from './core.ts';
import { addAccountRoutes, signedBy } from './routes/accountRoutes.ts';
import { addAttachmentRoutes } from './routes/attachmentRoutes.ts';
import { addBadgeRoutes } from './routes/badgeRoutes.ts';
import { addBusinessRoutes } from './routes/businessRoutes.ts';
import { addCallRoutes, type CallSettings } from './routes/callRoutes.ts';
import { addCardRoutes } from './routes/cardRoutes.ts';
import { addCommunityPostRoutes } from './routes/communityPostRoutes.ts';
import { addCommunityRoutes, communityAccess } from './routes/communityRoutes.ts';
import { addConversationRoutes } from './routes/conversationRoutes.ts';
import { addFolderRoutes } from './routes/folderRoutes.ts';
import { addGroupRoutes } from './routes/groupRoutes.ts';
import { addMessageRoutes } from './routes/messageRoutes.ts';
import { addPeopleRoutes } from './routes/peopleRoutes.ts';
import { addPollRoutes } from './routes/pollRoutes.ts';
import { addRealtimeRoutes, type WaitSettings } from './routes/realtimeRoutes.ts';
import { addReportRoutes } from './routes/reportRoutes.ts';
import { addSavedRoutes } from './routes/savedRoutes.ts';
import { addScheduledRoutes } from './routes/scheduledRoutes.ts';
import { addSearchRoutes } from './routes/searchRoutes.ts';
import { addSpaceRoomRoutes } from './routes/spaceRoomRoutes.ts';
import { addSpacesRoutes } from './routes/spacesRoutes.ts';
import { addWatchRoutes } from './routes/watchRoutes.ts';
import { Spaces, type StoredSpace } from './spaces.ts';
import { iso } from './views.ts';
import { WATCH_CONFIG, WatchRooms } from './watchRooms.ts';
import { type Account, TENANT, World } from './world.ts';

/**
 * Shared by the people made in the constructor, by those from `hire` and by the ones who come with
 * the community.
 */
export const PASSWORD = 'parola123';

export interface TestServerOptions {
  /** Served beside the API: the folder of the built app, or the address of `npm start`. */
  app?: string;
  /**
   * Goes to the realtime routes as it is; 25_000 when left out.
   */
  holdMs?: number;
  /** Leaves out every field that is empty. */
  lean?: boolean;
  /** The clock of the business day, in milliseconds. */
  now?: () => number;
}

/** A back end for tests and for trying the app: several signed-in people, one world, everything in memory. */
export class TestServer extends HttpCore {
  /**
   * Must stay the first field: fields are set from top to bottom, and `spaces`, `community` and
   * `watching` are built from it.
   */
  readonly world = new World();
  readonly people: Record<'ayse' | 'mert' | 'zeynep' | 'deniz' | 'ece', Account>;
  /**
   * Id of the group conversation of Ayşe, Mert and Zeynep.
   */
  readonly team: number;
  readonly spaces = new Spaces(this.world);
  /** A space in which everybody but Ece is a member. */
  readonly space: StoredSpace;
  /** Off and empty until `openCommunity`. */
  readonly community = new Community(this.world);
  /**
   * The account routes receive this object itself and no copy.
   */
  readonly config: ServerConfig = {
    api: { version: 'v1' },
    server: { name: 'Mirelo deneme' },
    features: { calls: true, push: false, realtime: true, two_factor: true, signup: true },
    legal: {},
  };
  /**
   * Mind the units: the first is 45 seconds, the second 15 seconds in milliseconds.
   */
  readonly calls: CallSettings = { ringSeconds: 45, staleMs: 15_000 };
  readonly chatConfig: ChatConfig = {
    pro: { cards: Object.keys(DEMO_CARDS) },
    calls: { enabled: true },
    group_calls: { enabled: true },
    watch: WATCH_CONFIG,
  };
  readonly watching = new WatchRooms(this.world);
  /**
   * This and `restaurant` come out of `addBusinessRoutes`. They are kept so that `stockUp` and
   * `moveGuests` work on the same data as the routes.
   */
  private readonly business: MockBiz;
  private readonly restaurant: Restaurant;

  constructor({ app, holdMs = 25_000, lean = false, now }: TestServerOptions = {}) {
    // The fields above get their values only when this returns, so nothing in HttpCore's
    // constructor can use them.
    super(app);
    this.lean = lean;
    // One function for all routes that need to know who is asking, tied to the sessions of this
    // world.
    const signed = signedBy(this.world);
    addAccountRoutes(this, this.world, signed, this.config);
    // Bundles the server, the world and the sign-in check for the chat routes that follow.
    const chat = chatAccess(this, this.world, signed);
    addConversationRoutes(chat, this.chatConfig);
    addGroupRoutes(chat);
    addMessageRoutes(chat);
    addAttachmentRoutes(chat);
    addPollRoutes(chat);
    addSavedRoutes(chat);
    addSearchRoutes(chat);
    addFolderRoutes(chat);
    addScheduledRoutes(chat);
    addPeopleRoutes(this, this.world, signed);
    addBadgeRoutes(this, signed);
    addReportRoutes(this, this.world, signed);
    addSpacesRoutes(this, this.spaces, signed);
    // Has to come before the room routes and the realtime settings, as both use what it returns.
    const calls = addCallRoutes(this, this.spaces, signed, this.calls);
    // Gives a room what is going on in it at the moment. Calls are asked by the room's own id,
    // watching by its negative.
    addSpaceRoomRoutes(this, this.spaces, signed, ({ id }) => ({
      voice: calls.voiceIn(id),
      watch: this.watching.inBrief(-id),
    }));
    // `now` reaches only the business routes; the chat and the spaces take their time from the
    // world.
    const { biz, restaurant } = addBusinessRoutes(this, this.world, signed, now);
    this.business = biz;
    this.restaurant = restaurant;
    addCardRoutes(chat, biz);
    // Building this object also registers the watch routes, whose result becomes `watchIn`.
    const settings: WaitSettings = {
      holdMs,
      watchIn: addWatchRoutes(chat, this.spaces, this.watching),
      callNews: calls.newsFor,
    };
    addRealtimeRoutes(this, this.world, signed, settings);
    const access = communityAccess(this, this.community, signed);
    addCommunityRoutes(access, signed);
    addCommunityPostRoutes(access);
    addOpenFiles(this);

    // The e-mail address follows from the username. `more` comes last and can replace any of it.
    const add = (name: string, username: string, more: Partial<Account> = {}) =>
      this.world.addAccount({ name, username, email: `${username}@mirelo.test`, password: PASSWORD, ...more });
    // Ayşe spreads this and then sets `branch` to null, so the order inside her entry matters.
    // Deniz and Ece are given no tenant or branch at all.
    const staff = { tenant: TENANT.id, branch: 3 };
    this.people = {
      ayse: add('Ayşe Yıldırım', 'ayse', { ...staff, branch: null, role: 'admin', job: 'İşletme sahibi' }),
      mert: add('Mert Çağlar', 'mert', { ...staff, role: 'staff', job: 'Garson' }),
      zeynep: add('Zeynep Öztürk', 'zeynep', { ...staff, role: 'kitchen', job: 'Mutfak', twoFactor: '123456' }),
      deniz: add('Deniz Aksoy', 'deniz'),
      ece: add('Ece Şahin', 'ece'),
    };
    const { ayse, mert, zeynep, deniz } = this.people;
    const team = this.world.addConversation('group', 'Moda ekibi', ayse.id, [ayse.id, mert.id, zeynep.id]);
    this.world.addMessage(team, { type: 'text', userId: ayse.id, body: 'Günaydın! Bugün 12 kişilik rezervasyon var.' });
    this.team = team.id;
    // The accounts must exist by now, as `create` makes Deniz the owner at once.
    this.space = this.spaces.create(deniz, 'Moda Sofrası', 'streamer', 'Mahallenin yemek meraklıları.');
    // The rooms are already there, so each of them gets a read mark for every room.
    for (const person of [ayse, mert, zeynep]) this.spaces.join(this.space, person);
    // `join` knows only the lowest role. The place holds the stored record, so this assignment is
    // enough; it also marks Mert as having just looked at the space.
    this.spaces.placeOf(mert, this.space.id).member.role = 'mod';
  }

  /** Switches the community on and fills it. Gives the people who came for it. */
  openCommunity(): Neighbours {
    // The routes were registered in the constructor; this switch and the seeds are all that is
    // added here.
    this.community.config.enabled = true;
    return seedCommunity(this.community, this.people, PASSWORD);
  }

  /** One more person of the first branch, or of the platform: the others do not have every role. */
  hire(role: Role, name: string): Account {
    // Username and address are made from the role, so hire one person per role to keep them
    // distinct.
    const ofPlatform = role === 'super-admin';
    return this.world.addAccount({
      name,
      role,
      username: role,
      email: `${role}@mirelo.test`,
      password: PASSWORD,
      tenant: ofPlatform ? null : TENANT.id,
      branch: ofPlatform ? null : 3,
    });
  }

  /** The business tells somebody something. */
  notify(account: Account, notice: Partial<BizNotification>): void {
    // Goes to the front, as the newest. Whatever `notice` holds replaces the defaults, even the id
    // and the time.
    account.notices.unshift({
      id: this.world.nextId(),
      type: 'info',
      title: 'Haber',
      message: '',
      url: null,
      is_read: false,
      created_at: iso(this.world.tick()),
      branch_id: null,
      ...notice,
    });
  }

  /** More products on the shelves of every branch; gives the id of the first one. */
  stockUp(names: string[]): number {
    const { products } = this.business;
    // Copies of the first product with a new id and name. With 40 products, two names get 10_040
    // and 10_041, and the next call goes on from 10_042. At least one name is needed, since the id
    // of the first is returned.
    const added = names.map((name, index) => ({ ...products[0]!, id: 10_000 + products.length + index, name }));
    products.push(...added);
    seedStock(this.business, added);
    return added[0]!.id;
  }

  /** The till moves the guests of a table to another one; `merge` puts both tables together under the second code. */
  moveGuests(from: string, to: string, { merge = false } = {}): void {
    const { tables, tickets } = this.restaurant;
    // Both codes must belong to existing tables.
    const [old, table] = [from, to].map((code) => tables.find((one) => one.code === code)!);
    const { status, since_min } = old!;
    // The new table takes over the status and the time of the old one; its own lines stay, with
    // the moved ones behind them. This has to happen before the old table is emptied below.
    Object.assign(table!, { status, since_min, lines: [...table!.lines, ...old!.lines] });
    Object.assign(old!, { status: 'empty', since_min: null, lines: [] });
    // Tickets know their table only by its code, so they have to be moved one by one.
    for (const ticket of tickets) if (ticket.table === from) ticket.table = to;
    if (merge) this.removeTable(from);
  }

  removeTable(code: string): void {
    const { tables } = this.restaurant;
    // Cuts the table out of the array itself, because the routes hold the same one. The code must
    // be that of an existing table.
    tables.splice(
      tables.findIndex((table) => table.code === code),
      1,
    );
  }

  /** A session without the sign-in screen. */
  signIn(account: Account): string {
    // A UUID without its dashes, 32 characters. Each call opens one more session, so a person can
    // be signed in on several phones at once.
    const token = crypto.randomUUID().replaceAll('-', '');
    const at = this.world.tick();
    this.world.sessions.push({
      id: this.world.nextId(),
      token,
      userId: account.id,
      device: 'Deneme telefonu',
      createdAt: at,
      usedAt: at,
      revoked: false,
    });
    return token;
  }
}
