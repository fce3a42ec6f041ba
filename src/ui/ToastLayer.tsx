import { useEffect, useState } from 'react';
import { AccessibilityInfo, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';
import { type Toast, useToast } from '@/services/toastStore';
import { Avatar } from './avatars';
import { CircleCheck, CircleX, Info } from './icons';
import { PlainButton } from './kit/PlainButton';
import { motion } from './motionTokens';
import { TapShield } from './TapShield';
import { colors, layout, radius } from './theme';

/** A tap that comes sooner was meant for what the toast covers. */
const UNSEEN_MS = 300;

/** Room that the text keeps beside its button, in plain letters. */
const TEXT_ROOM = 110;

/** The panels' windows, the uppermost last: each covers what lies beneath it. */
const usePanels = create<{ open: readonly object[] }>(() => ({ open: [] }));

/** The newest toast that has come in. A panel that opens or closes takes it over as it stands. */
let lastIn = 0;

/** The toast above all screens. */
export function ToastLayer() {
  const isCovered = usePanels(({ open }) => open.length > 0);
  return isCovered ? null : <Layer />;
}

/** The toast above a panel, whose window would cover it. */
export function PanelToast() {
  const [panel] = useState(() => ({}));
  useEffect(() => {
    usePanels.setState(({ open }) => ({ open: [...open, panel] }));
    return () => usePanels.setState(({ open }) => ({ open: open.filter((other) => other !== panel) }));
  }, [panel]);
  const isUppermost = usePanels(({ open }) => open.at(-1) === panel);
  return isUppermost ? <Layer /> : null;
}

function Layer() {
  const toast = useToast((slot) => slot.current);
  const [tapped, setTapped] = useState<number | null>(null);
  return (
    <View style={styles.layer}>
      {toast ? <Card key={toast.id} toast={toast} onTap={() => setTapped(toast.id)} /> : null}
      {/* The second tap must not press what the toast has covered. */}
      {tapped !== null && <TapShield key={tapped} />}
    </View>
  );
}

function Card({ toast, onTap }: { toast: Toast; onTap: () => void }) {
  const { id, kind, title, body, action, onPress } = toast;
  // What asks for nothing must not lie in the way: "Geri" is beneath it.
  const isButton = Boolean(action || onPress);
  // What somebody has written may be as long as they like.
  const isCut = kind === 'message';
  const insets = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  const [isNew] = useState(() => id !== lastIn);
  const [isSeen, setSeen] = useState(false);
  useEffect(() => {
    lastIn = id;
    // A phone's screen reader passes over what is still fading in.
    if (isNew) AccessibilityInfo.announceForAccessibility(body ? `${title}. ${body}` : title);
  }, [id]);
  useEffect(() => {
    const timer = setTimeout(() => setSeen(true), UNSEEN_MS);
    return () => clearTimeout(timer);
  }, []);
  const leaveAndRun = (run?: () => void) => () => {
    onTap();
    useToast.getState().hide(id);
    run?.();
  };
  return (
    <Animated.View
      entering={isNew ? motion.toastIn : undefined}
      exiting={motion.toastOut}
      style={[styles.place, { top: insets.top + 6, pointerEvents: isSeen && isButton ? 'auto' : 'none' }]}
    >
      <Pressable role="alert" onPress={leaveAndRun(onPress)} style={styles.card}>
        <Picture toast={toast} />
        <View style={[styles.texts, { flexBasis: TEXT_ROOM * fontScale }]}>
          <Text numberOfLines={isCut ? 1 : 3} style={styles.title}>
            {title}
          </Text>
          {body ? (
            <Text numberOfLines={isCut ? 2 : undefined} style={styles.body}>
              {body}
            </Text>
          ) : null}
        </View>
        {action ? (
          <PlainButton hitSlop={8} onPress={leaveAndRun(action.onPress)}>
            <Text style={styles.action}>{action.label}</Text>
          </PlainButton>
        ) : null}
      </Pressable>
    </Animated.View>
  );
}

function Picture({ toast: { kind, avatar } }: { toast: Toast }) {
  if (kind === 'message' && avatar) return <Avatar {...avatar} size={36} />;
  if (kind === 'success') return <CircleCheck size={22} color={colors.success} />;
  if (kind === 'error') return <CircleX size={22} color={colors.danger} />;
  return <Info size={22} color={colors.info} />;
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  // Absolute, so that a leaving toast stays in place under the next one.
  place: { position: 'absolute', left: 12, right: 12 },
  // A button in large letters moves below the text.
  card: {
    ...layout.row,
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.borderStrong,
    backgroundColor: '#1c1c22',
    boxShadow: '0px 8px 16px rgba(0,0,0,0.5)',
    elevation: 12,
  },
  texts: { flexGrow: 1 },
  title: { color: colors.text, fontSize: 15, fontWeight: '700' },
  body: { color: colors.textMuted, fontSize: 13.5, marginTop: 1 },
  action: { color: '#c4b5fd', fontSize: 14, fontWeight: '700' },
});
