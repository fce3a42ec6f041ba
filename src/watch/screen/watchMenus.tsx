/*
 * Builds the action sheets of the watch screen: the main menu, and from it the speeds, reactions,
 * queue, session options and the question before the end. Choices go to WatchActions, except for
 * reactions and the end of the session, which are sent from here. Rights are checked when a sheet
 * opens and again when a choice runs, since the session can change while the sheet is up. A sheet
 * that leads to another one opens it through `soon`.
 */
import type { WatchConfig } from '@/api/records/chat';
import type { WatchQueueItem, WatchSession } from '@/api/records/watch';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import {
  Ellipsis,
  Gauge,
  ListVideo,
  Maximize,
  RotateCw,
  SkipForward,
  Smile,
  Square,
  Timer,
  Trash2,
  Tv,
  Users,
} from '@/ui/icons';
import { controlWatch, reactWatch } from '../core/watchRequests';
import { rateLabel } from '../core/watchRules';
import { managesNow, sessionOf, type WatchActions } from './watchActions';

/** A menu closes before the next one opens. */
export const MENU_GAP_MS = 260;
/**
 * The menu label names these ten seconds in fixed text, so both must change together.
 */
const SKIP_S = 10;
const RATES = [0.5, 0.75, 1, 1.25, 1.5, 2];

/**
 * Gives a press handler. The next menu reads the session only after the gap, so it may find the
 * session gone and not open.
 */
const soon = (open: () => void) => () => void setTimeout(open, MENU_GAP_MS);

/** The speeds to choose from: those that the player knows, if it knows more than one. */
function ratesToOffer(config: WatchConfig, known: readonly number[] = []): number[] {
  const all = config.rates?.length ? config.rates : RATES;
  // Known speeds 1, 1.5 and 2 cut RATES down to these three, while a single known speed leaves the
  // whole list. The tolerance lets fractions match that differ slightly in their last digits.
  return known.length > 1 ? all.filter((rate) => known.some((one) => Math.abs(one - rate) < 0.01)) : all;
}

/** The button for a start at the same moment, or null while it is not offered. */
export const countdownLabel = ({ can_control, state }: WatchSession, { countdown_seconds }: WatchConfig) =>
  can_control && state !== 'playing' && countdown_seconds ? `${countdown_seconds}-2-1 Birlikte başlat` : null;

export interface MenuPlace {
  conv: number;
  userId: number | null;
  config: WatchConfig;
  emojis: readonly string[];
  actions: WatchActions;
  /** The speeds that the player on screen knows. */
  rates?: readonly number[];
  enterFull(): void;
  changeVideo(): void;
  /** Told before the user ends the session, and with false when that fails. */
  endsMyself(ends: boolean): void;
}

/** The menus of the watch screen. Each is made from the session of the moment when it opens. */
export function watchMenus(place: MenuPlace) {
  // These values are fixed for the menus made here. New `rates` or `emojis` need a new call,
  // unlike the session, which is looked up afresh.
  const { conv, userId, config, emojis, actions, rates, enterFull, changeVideo, endsMyself } = place;

  const openRates = () => {
    const session = sessionOf(conv);
    if (!session?.can_control) return;
    // A missing or zero rate counts as normal speed, so that 1 gets the tick.
    const now = session.rate || 1;
    actionSheet.show({
      title: 'Oynatma hızı',
      message: 'Herkes için değişir.',
      options: ratesToOffer(config, rates).map((rate) => ({
        label: `${Math.abs(rate - now) < 0.001 ? '✓ ' : ''}${rateLabel(rate)}`,
        onPress: () => actions.setRate(rate),
      })),
    });
  };

  const openReactions = () =>
    actionSheet.show({
      title: 'Tepki gönder',
      options: emojis.map((emoji) => ({ label: emoji, onPress: () => reactWatch(conv, emoji) })),
    });

  // Whoever manages the session can go on to the next film and remove any film; others can remove
  // their own. If that leaves no option, the sheet shows the titles as its message instead.
  const openQueue = () => {
    const queue = sessionOf(conv)?.queue ?? [];
    const [first] = queue;
    if (!first) return;
    const manages = managesNow(conv);
    // The index is the place at the time of opening. `removeFromQueue` searches for the item if it
    // has moved since.
    const removal = (item: WatchQueueItem, index: number): ActionSheetOption[] =>
      manages || item.by_id === userId
        ? [
            {
              label: `Sıradan çıkar: ${item.title}`,
              icon: Trash2,
              destructive: true,
              onPress: () => actions.removeFromQueue(item, index, userId),
            },
          ]
        : [];
    // Bound to the film that is first now. If the queue has moved on before the tap, `next` does
    // nothing instead of skipping another film.
    const next = { label: 'Sıradakine geç', icon: SkipForward, onPress: () => actions.next(first) };
    const options = [...(manages ? [next] : []), ...queue.flatMap(removal)];
    const list = queue.map(({ title }) => title).join('\n');
    actionSheet.show({ title: 'Sıradakiler', message: options.length ? undefined : list, options });
  };

  const end = async () => {
    if (!managesNow(conv)) return;
    // Told before the request, because the session can vanish while the answer is awaited, and the
    // farewell message depends on this flag.
    endsMyself(true);
    // Taken back only while a session is still there. If it is gone despite the failed request,
    // the screen is already leaving and the flag stands.
    if (!(await controlWatch(conv, 'end')) && sessionOf(conv)) endsMyself(false);
  };
  const confirmEnd = () =>
    actionSheet.show({
      title: 'Birlikte İzle bitirilsin mi?',
      message: 'Video herkes için kapanır.',
      options: [{ label: 'Bitir', icon: Square, destructive: true, onPress: () => void end() }],
    });

  const openOptions = () => {
    const session = sessionOf(conv);
    if (!session || !managesNow(conv)) return;
    // One row serves both ways: under 'host' it offers 'all', and under anything else it offers
    // 'host'.
    const isHostOnly = session.control === 'host';
    actionSheet.show({
      title: session.title,
      options: [
        { label: 'Videoyu değiştir', icon: Tv, onPress: changeVideo },
        {
          label: isHostOnly ? 'Herkes kontrol edebilir' : 'Kontrolü ev sahibine al',
          icon: Users,
          onPress: () => actions.setControl(isHostOnly ? 'all' : 'host'),
        },
        {
          label: 'Oturumu bitir',
          icon: Square,
          destructive: true,
          onPress: soon(confirmEnd),
        },
      ],
    });
  };

  const openMore = () => {
    const session = sessionOf(conv);
    if (!session) return;
    const { can_control, queue = [], rate, title } = session;
    const countdown = countdownLabel(session, config);
    // Rows that do not apply become false or null and are dropped below, which keeps the order of
    // the menu in one place.
    const rows: (ActionSheetOption | false | null)[] = [
      { label: 'Tam ekran', icon: Maximize, onPress: enterFull },
      can_control && {
        label: `Oynatma hızı · ${rateLabel(rate || 1)}`,
        icon: Gauge,
        onPress: soon(openRates),
      },
      can_control && {
        label: '10 saniye ileri',
        icon: RotateCw,
        onPress: () => actions.skip(SKIP_S),
      },
      countdown !== null && { label: countdown, icon: Timer, onPress: actions.countDown },
      { label: 'Tepki gönder', icon: Smile, onPress: soon(openReactions) },
      queue.length > 0 && {
        label: `Sıradakiler · ${queue.length}`,
        icon: ListVideo,
        onPress: soon(openQueue),
      },
      managesNow(conv) && { label: 'Oturum seçenekleri', icon: Ellipsis, onPress: soon(openOptions) },
    ];
    actionSheet.show({ title, options: rows.filter((row) => !!row) });
  };

  // The reactions and the queue are not handed out: they are reached through `openMore`.
  return { openMore, openRates, openOptions, confirmEnd };
}

export type WatchMenus = ReturnType<typeof watchMenus>;
