/*
 * Shows the bots a space can add, a search over them, the space's own bots and a way to build a
 * new one. The route's `id` selects the store data, and `foundBots` splits it by the typed text
 * into a featured bot and the remaining rows. Adding is handled inside the cards, while every way
 * into the workshop passes through `build`, which checks the right to manage first. The screen's
 * only own state is the search text.
 */
import { type Href, router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { BotStoreView } from '@/api/records/spaces';
import { KeyboardRoom } from '@/platform/keyboard';
import { toast } from '@/services/toastStore';
import { Bot, Code, Plus } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout } from '@/ui/theme';
import { ErrorBanner, Header, PlainButton, SearchBox, Skeleton } from '@/ui/uiKit';
import { BG, CARD, LINE, MONO } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { BotRow, FeaturedBot } from './BotCards';
import { foundBots, MANAGERS_BUILD, MANAGERS_ONLY } from './storeRules';
import { useBotStore } from './useBotStore';

/** Bots for a space: ready-made ones, and the space's own. */
export default function BotStoreScreen() {
  // Route parameters arrive as strings, while the store query and the workshop route are given a
  // number.
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { bottom } = useSafeAreaInsets();
  const [typed, setTyped] = useState('');
  const { data, isError, error, refetch } = useBotStore(id);
  // Before the data is there, an empty store is searched instead, so the result can be taken apart
  // without a check. Only the ready-made bots go through the search; the space's own are listed
  // below whatever is typed.
  const { first, others } = foundBots(data ?? { bots: [], featured: '' }, typed);
  // Without `botId` the workshop starts a new bot, with it an existing one is opened. The route is
  // pushed only if the loaded data says the user may manage; in other cases, also while nothing is
  // loaded yet, a notice explains who can build.
  const build = (botId?: number) => {
    if (data?.can_manage) router.push(SpaceRoutes.workshop(id, botId) as Href);
    else toast.info(MANAGERS_ONLY, MANAGERS_BUILD);
  };

  // Error and content are decided separately: if a refetch fails while older data is held, the
  // banner stands above the list that is still shown. The skeleton appears only with neither data
  // nor an error. Ready-made rows are keyed by `type` and own bots by `id`. The developer card is
  // shown only when the data carries `developer`, while the card for building a bot is there from
  // the start.
  return (
    <View style={styles.screen}>
      <Header title="Botlar" subtitle={data ? `${data.space.name}'na ekle` : ' '} />
      <SearchBox
        text={typed}
        onChange={setTyped}
        placeholder="Bot ara: müzik, skor, moderasyon"
        label="Bot ara"
        style={styles.search}
      />
      <KeyboardRoom>
        <ScrollView
          {...searchedList}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.body, { paddingBottom: bottom + 24 }]}
        >
          {isError ? <ErrorBanner inPage text={errorMessage(error)} onRetry={() => void refetch()} /> : null}
          {data ? (
            <>
              {first ? <FeaturedBot store={data} bot={first} /> : null}
              <View>
                {others.map((bot, i) => (
                  <BotRow key={bot.type} store={data} bot={bot} divided={i > 0} />
                ))}
                {data.custom.map((bot) => (
                  <OwnBot key={bot.id} bot={bot} onPress={() => build(bot.id)} />
                ))}
              </View>
            </>
          ) : isError ? null : (
            <View role="status" accessibilityLiveRegion="polite" aria-label="Botlar açılıyor">
              <Skeleton width="100%" height={150} radius={18} />
            </View>
          )}
          <View style={styles.cards}>
            <MoreCard title="Kendi botunu yap" below="Kod yok, anlat yeter" onPress={() => build()}>
              <Plus size={19} color={colors.brandText} />
            </MoreCard>
            {data?.developer ? (
              <MoreCard
                title="Geliştiriciler"
                below="SDK · API · webhook"
                mono
                onPress={() => toast.info('Geliştiriciler', 'Geliştirici paneli (anahtar, SDK, webhook) hazırlanıyor.')}
              >
                <Code size={19} color={colors.textMuted} />
              </MoreCard>
            ) : null}
          </View>
        </ScrollView>
      </KeyboardRoom>
    </View>
  );
}

/**
 * The whole row is the button and opens the bot for editing. Any status other than "active" is
 * shown as a draft.
 */
function OwnBot({ bot: { name, status }, onPress }: { bot: BotStoreView['custom'][number]; onPress: () => void }) {
  return (
    <PlainButton onPress={onPress} style={styles.own} fade={0.75}>
      <View style={styles.square}>
        <Bot size={20} color={colors.brandText} />
      </View>
      <View style={layout.fill}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.below}>{status === 'active' ? 'Çalışıyor' : 'Taslak'} · senin botun</Text>
      </View>
      <Text style={styles.edit}>Düzenle</Text>
    </PlainButton>
  );
}

interface MoreCardProps {
  title: string;
  below: string;
  /**
   * Sets the lower line in the monospaced font at a slightly smaller size, for technical terms.
   */
  mono?: boolean;
  onPress: () => void;
  /**
   * The icon, placed above the title.
   */
  children: React.ReactNode;
}

/**
 * Two of these share a line where the width allows: each starts from a width of 150 and grows, and
 * the container wraps them when they do not fit.
 */
function MoreCard({ title, below, mono, onPress, children }: MoreCardProps) {
  return (
    <PlainButton onPress={onPress} style={styles.card} fade={0.75}>
      {children}
      <Text style={styles.name}>{title}</Text>
      <Text style={[styles.below, mono && styles.mono]}>{below}</Text>
    </PlainButton>
  );
}

/**
 * `own` includes its top line, unlike the ready-made rows, which are told when to draw one. An own
 * bot therefore has a line above it even when the search leaves no ready-made row.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  search: { backgroundColor: CARD, marginBottom: 6 },
  body: { gap: 18, paddingHorizontal: 16, paddingTop: 8 },
  own: { ...layout.row, minHeight: 64, gap: 12, paddingVertical: 10, borderTopWidth: 1, borderTopColor: LINE },
  square: { ...layout.centred, width: 42, height: 42, borderRadius: 13, backgroundColor: '#1c1c21' },
  name: { fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: colors.text },
  below: { fontSize: 12.5, lineHeight: 17, color: colors.textMuted },
  mono: { fontFamily: MONO, fontSize: 11.5 },
  edit: { fontSize: 13, fontWeight: '600', color: colors.brandText },
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  card: { flexGrow: 1, flexBasis: 150, gap: 4, padding: 14, borderRadius: 16, backgroundColor: CARD },
});
