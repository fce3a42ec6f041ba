/*
 * Lets the user choose which earned badges stand beside the name, in which order, and which are
 * hidden. The saved choice comes in as `mine`; the first change puts a local copy in `edit`, which
 * from then on decides what is drawn. `collectionOf` splits the badges into showcase slots, earned
 * and locked ones. All changes go through `change`, whether they come from the slots or from a
 * badge's action sheet. Saving sends the whole choice at once, and cancelling merely drops the
 * copy.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { badgeTitle, moveInShowcase, SHOWCASE_MAX, setHidden, toggleShowcase } from '@/api/badgeRules';
import type { Badge, BadgeChoice, MyBadges } from '@/api/records/people';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { useBadgeSheet } from '@/ui/badges/badgeGlyphs';
import { MY_BADGES_KEY } from '@/ui/badges/badgeSheetStore';
import { Eye, EyeOff, Info, Star } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, space, type } from '@/ui/theme';
import { Button, haptic } from '@/ui/uiKit';
import { useBadgeCelebration } from '../core/badgeCollection';
import { PROFILE_KEY } from '../core/ownProfile';
import { BadgeGroup } from './BadgeGroup';
import { EarnedTile, LockedTile } from './BadgeTile';
import { cleanChoice, collectionOf, isSameChoice } from './badgeChoice';
import { ShowcaseSlots } from './ShowcaseSlots';

/**
 * Used both for working out the tile width and for the grid's style. The two must agree, or the
 * tiles no longer fill their row.
 */
const GAP = 10;
/** A tile needs this much for its name in letters of the usual size. */
const TILE_ROOM = 96;

/**
 * Finds how many tiles fit side by side and shares the room among them. With 358 points of room
 * and a font scale of 1, `(358 + 10) / (96 + 10)` gives 3 columns of `(358 - 20) / 3`, rounded
 * down to 112. At a scale of 1.5 a tile needs 144, so 2 columns of 174 remain.
 */
function useTileWidth(): number {
  const { width, fontScale } = useWindowDimensions();
  const room = width - 2 * space.lg;
  // One gap is added to the room because n tiles have only n - 1 gaps between them.
  const fitting = Math.floor((room + GAP) / (TILE_ROOM * fontScale + GAP));
  // At least one column, even if the letters are too large for a single tile; at most three, or
  // four from a width of 600.
  const columns = Math.max(1, Math.min(width >= 600 ? 4 : 3, fitting));
  // Rounded down, as a fraction too much would push the last tile onto the next row.
  return Math.floor((room - (columns - 1) * GAP) / columns);
}

/** Changes stay on the phone until they are saved together. */
export function BadgeEditor({ mine }: { mine: MyBadges }) {
  const max = useChatConfig().data?.badges?.showcase_max ?? SHOWCASE_MAX;
  const { bottom } = useSafeAreaInsets();
  const tileWidth = useTileWidth();
  // `null` means nothing has been touched, so the screen follows `mine` and shows whatever a
  // refetch brings.
  const [edit, setEdit] = useState<BadgeChoice | null>(null);
  const choice = edit ?? mine;
  const { earned, slots, locked } = collectionOf(mine, choice, max);
  // Compared by content: somebody who undoes every step by hand has nothing to save, and the bar
  // goes away.
  const isChanged = edit !== null && !isSameChoice(edit, mine);
  useBadgeCelebration(mine.badges);

  const save = useSoleChange('showcase', {
    repeatable: true,
    // The choice is cleaned against the earned badges and the limit before it is sent, so the
    // server may receive less than `edit` holds.
    send: (chosen: BadgeChoice) => getApi().setMyBadges(cleanChoice(chosen, mine.badges, max)),
    // The answer goes straight into the cache entry that feeds `mine`. The profile is a separate
    // entry and is marked stale, so that it gets fetched again.
    done(answer) {
      putAnswer<MyBadges>(MY_BADGES_KEY, () => answer);
      void queryClient.invalidateQueries({ queryKey: PROFILE_KEY });
      haptic.success();
      toast.success('Rozet vitrinin kaydedildi');
    },
    // What was changed while it was being saved is still to be saved.
    onScreen: (_, sent) => setEdit((now) => (now === sent ? null : now)),
    failed: () => haptic.error(),
    failure: 'Kaydedilemedi',
  });

  // Callers pass only the half they alter; the other comes from the current choice. The two fields
  // are named one by one because `choice` may be `mine`, which carries the badges as well. Each
  // call creates a new object, and the identity check after saving relies on that.
  const change = (next: Partial<BadgeChoice>) => {
    haptic.select();
    setEdit({ showcase: choice.showcase, hidden: choice.hidden, ...next });
  };
  // `ShowcaseSlots` reports positions among the slots it draws, so a move has to be applied to
  // exactly this list. Removal goes by key and can use `choice.showcase` directly.
  const slotKeys = slots.map(({ key }) => key);

  return (
    <>
      <ScrollView contentContainerStyle={{ paddingBottom: bottom + (isChanged ? space.lg : 40) }}>
        <BadgeGroup
          title="Vitrin"
          footer={`Adının yanında en çok ${max} rozet görünür. Sırayı oklarla değiştir; bir rozete dokunup vitrine ekle.`}
        >
          <ShowcaseSlots
            slots={slots}
            max={max}
            onMove={(index, by) => change({ showcase: moveInShowcase(slotKeys, index, by) })}
            onRemove={(key) => change({ showcase: choice.showcase.filter((other) => other !== key) })}
          />
        </BadgeGroup>
        <BadgeGroup title="Kazandıkların">
          {!earned.length && (
            <Text style={styles.none}>Henüz rozetin yok. Aşağıdan nasıl kazanılacağına bakabilirsin.</Text>
          )}
          <View style={styles.grid}>
            {earned.map((badge) => (
              <EarnedTile
                key={badge.key}
                badge={badge}
                width={tileWidth}
                isHidden={choice.hidden.includes(badge.key)}
                isShown={choice.showcase.includes(badge.key)}
                onPress={() => showOptions(badge, choice, max, change)}
              />
            ))}
          </View>
        </BadgeGroup>
        {locked.length > 0 && (
          <BadgeGroup title="Kazanılabilecekler" footer="Gizli rozetler burada listelenmez.">
            <View style={styles.grid}>
              {locked.map((entry) => (
                <LockedTile key={entry.key} entry={entry} width={tileWidth} />
              ))}
            </View>
          </BadgeGroup>
        )}
      </ScrollView>
      {isChanged ? (
        <View style={[styles.bar, { paddingBottom: bottom + space.md }]}>
          <Button title="Vazgeç" variant="secondary" style={styles.cancel} onPress={() => setEdit(null)} />
          <Button title="Kaydet" loading={save.busy} style={styles.save} onPress={() => save.run(edit)} />
        </View>
      ) : (
        // Badges now lie where the buttons were.
        <TapShield />
      )}
    </>
  );
}

/** What can be done with an earned badge. */
function showOptions(badge: Badge, choice: BadgeChoice, max: number, change: (next: BadgeChoice) => void): void {
  // The sheet works on the choice as it was when the badge was tapped.
  const { key } = badge;
  const { showcase, hidden } = choice;
  const isHidden = hidden.includes(key);
  const isShown = showcase.includes(key);
  // A badge already in the showcase never counts as blocked, so it can be taken out of a full one.
  // With `max` 3 and three keys inside, a fourth badge finds it full, while those three do not.
  const isFull = !isShown && showcase.length >= max;

  const options: ActionSheetOption[] = [
    { label: 'Ayrıntılar', icon: Info, onPress: () => useBadgeSheet.getState().open(badge) },
  ];
  // A hidden badge gets no showcase option; it has to be made visible first.
  if (!isHidden) {
    options.push({
      label: isShown ? 'Vitrinden çıkar' : isFull ? `Vitrin dolu (en çok ${max})` : 'Vitrine ekle',
      icon: Star,
      // The option remains in a full showcase, but explains what to do instead of changing
      // anything.
      onPress: () =>
        isFull
          ? toast.info('Vitrin dolu', 'Önce vitrinden bir rozet çıkarın.')
          : change({ showcase: toggleShowcase(showcase, key, max), hidden }),
    });
  }
  options.push({
    label: isHidden ? 'Profilimde göster' : 'Profilimde gizle',
    icon: isHidden ? Eye : EyeOff,
    // `setHidden` receives the whole choice rather than just the hidden keys, and its result
    // replaces both lists.
    onPress: () => change(setHidden(choice, key, !isHidden)),
  });
  actionSheet.show({ title: badgeTitle(badge), options });
}

/**
 * `cancel` and `save` share the bar's spare width one to two, and wrap onto two lines when large
 * letters leave too little room.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  none: { ...type.small, paddingHorizontal: 4 },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: GAP,
    paddingHorizontal: space.lg,
    paddingTop: space.md,
    borderTopWidth: 1,
    borderTopColor: colors.border,
    backgroundColor: colors.bgElevated,
  },
  cancel: { flexGrow: 1 },
  save: { flexGrow: 2 },
});
