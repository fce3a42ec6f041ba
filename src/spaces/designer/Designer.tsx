import { type ComponentType, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import type { RoomFormat, RoomPattern, RoomView, SpaceColorKey } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { safeBack, useBackFromHere } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { CalendarClock, List, MessageCircle, Mic, Image as Photo, X } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { haptic, IconButton, PlainButton } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { type RoomTheme, roomTheme } from '../core/roomTheme';
import { isHex, SPACE_COLORS } from '../core/spaceColors';
import { H2, WhiteButton } from '../core/spaceKit';
import { FORMAT_LABEL, isSame, SK } from '../core/spaceRules';
import { CoverButton } from './CoverButton';
import { ColorSheet, ReactionsSheet } from './DesignSheets';
import { designOf, mergedDesign, PATTERN_LABEL, type RoomDesign, withWidget } from './designRules';
import { PatternFill, RainbowDot } from './PatternFill';
import { PinnedWidgets } from './PinnedWidgets';
import { Preview } from './Preview';
import { type EditedWidget, WidgetSheets } from './WidgetSheets';

const FORMATS: readonly (readonly [RoomFormat, ComponentType<{ size: number; color: string }>])[] = [
  ['chat', MessageCircle],
  ['topics', List],
  ['gallery', Photo],
  ['board', CalendarClock],
  ['voice', Mic],
];
const COLORS = Object.keys(SPACE_COLORS) as SpaceColorKey[];
const PATTERNS = Object.keys(PATTERN_LABEL) as RoomPattern[];
const REACTIONS_SHOWN = 2;
const DOT = 36;

type OpenSheet = EditedWidget | 'color' | 'reaction';

const chosen = (label: string, isChosen: boolean) => (isChosen ? `${label}, seçili` : label);

/** Edits a copy of the room's look. The server gets it with "Kaydet"; only the cover changes at once. */
export function Designer({ view }: { view: RoomView }) {
  const { bottom } = useSafeAreaInsets();
  const { room } = view;
  const [opened] = useState(() => designOf(room));
  const [design, setDesign] = useState(opened);
  const [cover, setCover] = useState(room.cover ?? null);
  const [open, setOpen] = useState<OpenSheet | null>(null);
  const change = (changes: Partial<RoomDesign>) => setDesign((now) => ({ ...now, ...changes }));
  const close = () => setOpen(null);
  const t = roomTheme(design.color);
  const letGo = useLeaveGuard(!isSame(design, opened));
  const goBack = useBackFromHere();

  const save = useSoleChange(`design of ${room.id}`, {
    repeatable: true,
    async send(wanted: RoomDesign) {
      const { spaces } = getApi();
      const now = designOf((await spaces.room(room.id)).room);
      return spaces.updateRoom(room.id, mergedDesign(opened, wanted, now));
    },
    done(answer) {
      // The next opening must not begin with the old look.
      queryClient.setQueriesData<RoomView>(
        { queryKey: SK.roomViews(room.id) },
        (held) => held && { ...held, room: { ...held.room, ...answer.room } },
      );
      void queryClient.invalidateQueries({ queryKey: SK.list });
      toast.success('Kaydedildi', `${answer.room.name} yeni hâliyle hazır.`);
    },
    onScreen() {
      haptic.success();
      letGo();
      goBack();
    },
    failed: haptic.error,
    failure: 'Kaydedilemedi',
  });

  return (
    <View style={[layout.fill, { backgroundColor: t.bg }]}>
      <DesignerHeader busy={save.busy} onSave={() => save.run(design)} />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}>
        <Preview name={room.name} design={design} cover={cover} t={t} />
        <H2>Biçim</H2>
        <View style={[styles.wrap, styles.formats]}>
          {FORMATS.map(([format, Icon]) => {
            const isChosen = format === design.format;
            return (
              <PlainButton
                key={format}
                onPress={() => change({ format })}
                aria-label={chosen(FORMAT_LABEL[format], isChosen)}
                style={[styles.format, { backgroundColor: t.card, borderColor: isChosen ? t.main : 'transparent' }]}
              >
                <Icon size={19} color={isChosen ? t.light : t.muted} />
                <Text style={[styles.small, { color: t.text }]}>{FORMAT_LABEL[format]}</Text>
              </PlainButton>
            );
          })}
        </View>

        <H2>Renk ve desen</H2>
        <View style={styles.wrap}>
          <ColorDots color={design.color} onChoose={(color) => change({ color })} onCustom={() => setOpen('color')} />
          <CoverButton roomId={room.id} cover={cover} t={t} onChange={setCover} />
        </View>
        <View style={styles.wrap}>
          {PATTERNS.map((pattern) => {
            const isChosen = pattern === design.pattern;
            return (
              <PlainButton
                key={pattern}
                onPress={() => change({ pattern })}
                aria-label={chosen(PATTERN_LABEL[pattern], isChosen)}
                style={[styles.pattern, { backgroundColor: t.bg, borderColor: isChosen ? t.main : t.card }]}
              >
                <PatternFill pattern={pattern} main={t.main} strong />
                <Text style={[styles.small, { color: t.text }]}>{PATTERN_LABEL[pattern]}</Text>
              </PlainButton>
            );
          })}
        </View>

        <PinnedWidgets
          view={view}
          widgets={design.widgets}
          t={t}
          onChange={(widgets) => change({ widgets })}
          onEdit={setOpen}
        />
        <Reactions
          reactions={design.reactions}
          t={t}
          onChange={(reactions) => change({ reactions })}
          onEdit={() => setOpen('reaction')}
        />
      </ScrollView>

      <ColorSheet
        visible={open === 'color'}
        color={design.color}
        onClose={close}
        onChoose={(color) => change({ color })}
      />
      <ReactionsSheet
        visible={open === 'reaction'}
        reactions={design.reactions}
        onClose={close}
        onChange={(reactions) => change({ reactions })}
      />
      <WidgetSheets
        open={open === 'color' || open === 'reaction' ? null : open}
        onClose={close}
        onMade={(widget) => setDesign((now) => ({ ...now, widgets: withWidget(now.widgets, widget) }))}
      />
    </View>
  );
}

function DesignerHeader({ busy, onSave }: { busy: boolean; onSave: () => void }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top + 6 }]}>
      <IconButton label="Kapat" onPress={safeBack}>
        <X size={22} color={colors.text} />
      </IconButton>
      <Text role="heading" numberOfLines={2} maxFontSizeMultiplier={1.5} style={styles.title}>
        Odayı şekillendir
      </Text>
      <WhiteButton title={busy ? 'Kaydediliyor…' : 'Kaydet'} disabled={busy} onPress={onSave} />
    </View>
  );
}

interface ColorDotsProps {
  color: RoomDesign['color'];
  onChoose: (color: SpaceColorKey) => void;
  onCustom: () => void;
}

function ColorDots({ color, onChoose, onCustom }: ColorDotsProps) {
  const custom = isHex(color) ? color : null;
  return (
    <>
      {COLORS.map((key) => {
        const { main, label } = SPACE_COLORS[key];
        const isChosen = key === color;
        return (
          <PlainButton
            key={key}
            onPress={() => onChoose(key)}
            aria-label={chosen(label, isChosen)}
            hitSlop={4}
            style={[styles.dot, isChosen && { borderColor: colors.white }]}
          >
            <View style={[styles.color, { backgroundColor: main }]} />
          </PlainButton>
        );
      })}
      <PlainButton
        onPress={onCustom}
        aria-label={custom ? `Özel renk ${custom}, seçili` : 'Özel renk'}
        hitSlop={4}
        style={[styles.dot, custom && { borderColor: custom }]}
      >
        <RainbowDot size={DOT - 8} />
      </PlainButton>
    </>
  );
}

interface ReactionsProps {
  reactions: string[];
  t: RoomTheme;
  onChange: (reactions: string[]) => void;
  onEdit: () => void;
}

function Reactions({ reactions, t, onChange, onEdit }: ReactionsProps) {
  const more = reactions.length - REACTIONS_SHOWN;
  const look = [styles.reaction, { backgroundColor: t.card }];
  return (
    <View style={styles.part}>
      <H2>Odaya özel tepkiler</H2>
      <View style={styles.wrap}>
        {reactions.slice(0, REACTIONS_SHOWN).map((one) => (
          <PlainButton
            key={one}
            onPress={() => onChange(reactions.filter((other) => other !== one))}
            aria-label={`${one} tepkisini kaldır`}
            style={look}
          >
            <Text style={styles.emoji}>{one}</Text>
          </PlainButton>
        ))}
        <PlainButton onPress={onEdit} aria-label="Tepkileri düzenle" style={look}>
          <Text style={[styles.emoji, { color: t.light }]}>+{more > 0 ? more : ''}</Text>
        </PlainButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { ...layout.row, gap: 8, paddingLeft: 10, paddingRight: 14, paddingBottom: 9 },
  title: { flex: 1, fontSize: 17, lineHeight: 23, fontWeight: '700', color: colors.text },
  content: { gap: 14, padding: 14 },
  part: { gap: 8 },
  wrap: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  // All five stand side by side on a narrow phone.
  formats: { gap: 8 },
  format: {
    ...layout.centred,
    flexGrow: 1,
    minWidth: 58,
    minHeight: 60,
    gap: 5,
    paddingHorizontal: 4,
    borderWidth: 1.5,
    borderRadius: 14,
  },
  small: { fontSize: 12, lineHeight: 16, fontWeight: '600' },
  dot: {
    ...layout.centred,
    width: DOT,
    height: DOT,
    borderWidth: 2,
    borderColor: 'transparent',
    borderRadius: DOT / 2,
  },
  color: { width: DOT - 8, height: DOT - 8, borderRadius: DOT / 2 },
  pattern: {
    flexGrow: 1,
    minWidth: 72,
    minHeight: 58,
    alignItems: 'center',
    justifyContent: 'flex-end',
    padding: 8,
    borderWidth: 1.5,
    borderRadius: 14,
    overflow: 'hidden',
  },
  reaction: { ...layout.centred, minWidth: 46, minHeight: 46, paddingHorizontal: 10, borderRadius: 14 },
  emoji: { fontSize: 18, color: colors.text },
});
