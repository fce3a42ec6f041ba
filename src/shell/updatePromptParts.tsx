/*
 * Lays out a modal panel that rises over the current screen, and provides smaller pieces for
 * content: release notes, a centred caption and a framed hint or error. `Prompt` fixes the order
 * of grab handle, scrolling body and actions, while its caller supplies the body as `children` and
 * the buttons as `actions`. None of these components keeps state; what is shown and whether the
 * panel can be closed come in through props.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, use, useRef } from 'react';
import { ScrollView, StyleSheet, Text, View, type ViewInstance } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useFormSight } from '@/platform/formSight';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { ScreenInFront } from '@/services/screenInFront';
import { GrabHandle } from '@/ui/GrabHandle';
import type { LucideIcon } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { Backdrop, bottomPanel, PanelWindow } from '@/ui/PanelWindow';
import { colors, gradients, layout, radius, space, type } from '@/ui/theme';

interface PromptProps {
  icon: LucideIcon;
  title: string;
  line: string;
  /** Null while the prompt cannot be closed. */
  onClose: (() => void) | null;
  children: ReactNode;
  /** Buttons below the scrolling content. */
  actions: ReactNode;
}

/** A panel in a modal window. */
export function Prompt({ icon: Icon, title, line, onClose, children, actions }: PromptProps) {
  // Added to `space.lg` under the actions, so the buttons keep a margin even on devices where the
  // inset is 0.
  const { bottom } = useSafeAreaInsets();
  // It belongs to no screen, so it goes along to the next one.
  const screen = use(ScreenInFront);
  // The body may shrink but not grow, and the panel stops at 92% of the height. Short content
  // therefore gives a low panel, while long content scrolls and leaves the actions visible below
  // it. A null `onClose` goes to the window and the backdrop alike, so neither has a callback to
  // run.
  return (
    <PanelWindow label={title} panel={screen} onClose={onClose}>
      <Backdrop onPress={onClose} entering={motion.fadeIn} />
      <Animated.View style={[styles.panel, { paddingBottom: bottom + space.lg }]} entering={motion.sheetIn}>
        <GrabHandle />
        <KeyboardScroll style={styles.body} contentContainerStyle={styles.bodyContent} alwaysBounceVertical={false}>
          <View style={styles.head}>
            <LinearGradient colors={gradients.brand} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.tile}>
              <Icon size={30} color={colors.white} />
            </LinearGradient>
            <Text role="heading" style={[type.title, styles.centred]}>
              {title}
            </Text>
            <Text style={[type.small, styles.centred]}>{line}</Text>
          </View>
          {children}
        </KeyboardScroll>
        <View style={styles.actions}>{actions}</View>
      </Animated.View>
    </PanelWindow>
  );
}

/** What is new. */
export function Notes({ text }: { text: string }) {
  // The text scrolls in an area at most 180 high, so long notes do not stretch the content around
  // them. Android needs `nestedScrollEnabled` to scroll it inside another scrolling view.
  return (
    <View style={styles.notes}>
      <Text style={type.label}>YENİLİKLER</Text>
      <ScrollView style={styles.notesText} nestedScrollEnabled>
        <Text style={type.body}>{text}</Text>
      </ScrollView>
    </View>
  );
}

export const Caption = ({ text }: { text: string }) => <Text style={[type.caption, styles.centred]}>{text}</Text>;

interface TipProps {
  icon: LucideIcon;
  /** Colour of the icon. */
  tint: string;
  danger?: boolean;
  text: string;
  /** Set off in bold after the text, followed by `rest`. */
  strong?: string;
  rest?: string;
}

/** A framed hint or error. */
export function Tip({ icon: Icon, tint, danger = false, text, strong, rest }: TipProps) {
  const frame = useRef<ViewInstance>(null);
  // Only an error hands over its text; a plain hint passes null. `strong` and `rest` are not
  // included, so the main message of an error belongs in `text`.
  useFormSight(frame, danger ? text : null);
  return (
    <View
      ref={frame}
      role={danger ? 'alert' : undefined}
      accessibilityLiveRegion={danger ? 'assertive' : 'none'}
      style={[styles.tip, danger && styles.danger]}
    >
      <Icon size={20} color={tint} />
      <Text style={[type.small, styles.tipText]}>
        {text}
        {strong ? <Text style={styles.strong}>{strong}</Text> : null}
        {rest}
      </Text>
    </View>
  );
}

/**
 * Shared by `notes` and `tip`. The `danger` style is applied after `tip`, so it replaces the
 * border colour and background but keeps this width, radius and padding.
 */
const framed = {
  borderWidth: 1,
  borderColor: colors.border,
  borderRadius: radius.md,
  backgroundColor: colors.bgElevated,
  padding: space.md,
} as const;

const styles = StyleSheet.create({
  panel: { ...bottomPanel, maxHeight: '92%', paddingTop: space.sm },
  body: { flexGrow: 0, flexShrink: 1 },
  bodyContent: { gap: space.lg, paddingTop: space.sm, paddingHorizontal: space.xl },
  head: { alignItems: 'center', gap: 6 },
  tile: { ...layout.centred, width: 60, height: 60, borderRadius: radius.lg, marginBottom: space.sm },
  centred: { textAlign: 'center' },
  notes: { ...framed, gap: 6 },
  notesText: { maxHeight: 180 },
  actions: { gap: space.sm, paddingTop: space.lg, paddingHorizontal: space.xl },
  tip: { ...framed, flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  danger: { borderColor: colors.danger, backgroundColor: colors.dangerSoft },
  tipText: { flex: 1, color: colors.text },
  strong: { fontWeight: '700' },
});
