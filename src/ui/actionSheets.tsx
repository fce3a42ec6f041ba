import { type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { create } from 'zustand';
import { fadingFolds } from '@/platform/rowEnds';
import { GrabHandle } from './GrabHandle';
import type { LucideIcon } from './icons';
import { haptic } from './kit/haptic';
import { PlainButton } from './kit/PlainButton';
import { duration, motion } from './motionTokens';
import { Backdrop, bottomPanel, PanelWindow } from './PanelWindow';
import { TapShield } from './TapShield';
import { alpha, colors, layout, type } from './theme';

export interface ActionSheetOption {
  label: string;
  icon?: LucideIcon;
  /** Given where one of the options is the present choice. */
  chosen?: boolean;
  destructive?: boolean;
  onPress: () => void;
}

export interface ActionSheetSpec {
  title?: string;
  message?: string;
  /** Drawn above the title; its own buttons hide the sheet themselves. */
  header?: ReactNode;
  options: readonly ActionSheetOption[];
}

/** Delay before the chosen action runs, so that it can open another sheet. */
const ACTION_DELAY_MS = 60;
/** The window stays open until the closing animation has ended. */
const WINDOW_LINGERS_MS = duration.exit + 20;

const useRequest = create<{ spec: ActionSheetSpec | null; seq: number }>(() => ({ spec: null, seq: 0 }));

/** Whether the menu's window is open. It closes a little later than the menu. */
const useMenuWindow = create(() => ({ open: false }));

/** Runs `act` once no menu is open, for code that needs the focus or the keyboard. Returns a function to cancel. */
export function whenMenuGone(act: () => void): () => void {
  if (!useMenuWindow.getState().open) {
    act();
    return () => {};
  }
  const stop = useMenuWindow.subscribe(() => {
    stop();
    act();
  });
  return stop;
}

/** The menu of actions that any code can open. A new request replaces the open one. */
export const actionSheet = {
  show(spec: ActionSheetSpec): void {
    haptic.medium();
    useRequest.setState(({ seq }) => ({ spec, seq: seq + 1 }));
  },
  hide(): void {
    if (useRequest.getState().spec) useRequest.setState({ spec: null });
  },
};

/** Draws the open request. Mounted once, above all screens. */
export function ActionSheetHost() {
  const { spec, seq } = useRequest();
  const [mounted, setMounted] = useState(false);
  if (spec && !mounted) setMounted(true);

  useEffect(() => useMenuWindow.setState({ open: mounted }), [mounted]);
  useEffect(() => {
    if (spec || !mounted) return;
    const timer = setTimeout(() => setMounted(false), WINDOW_LINGERS_MS);
    return () => clearTimeout(timer);
  }, [spec, mounted]);

  // The second tap on a row must not press what lies beneath it.
  if (!mounted) return seq ? <TapShield /> : null;
  return (
    <PanelWindow label={spec?.title ?? 'Seçenekler'} panel={seq} onClose={actionSheet.hide}>
      {spec && <Backdrop key="backdrop" onPress={actionSheet.hide} entering={motion.fadeIn} exiting={motion.fadeOut} />}
      {spec && <Panel key={seq} {...spec} />}
    </PanelWindow>
  );
}

function Panel({ title, message, header, options }: ActionSheetSpec) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Animated.View
      entering={motion.sheetIn}
      exiting={motion.sheetOut}
      style={[styles.panel, { paddingBottom: bottom + 10 }]}
    >
      <GrabHandle />
      {header}
      {title ? (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      ) : null}
      {message ? <Text style={styles.message}>{message}</Text> : null}
      <ScrollView
        keyboardShouldPersistTaps="handled"
        {...fadingFolds}
        style={styles.options}
        contentContainerStyle={styles.optionList}
        bounces={false}
      >
        {options.map((option, i) => (
          <Option key={i} {...option} />
        ))}
      </ScrollView>
    </Animated.View>
  );
}

function Option({ label, icon: Icon, chosen, destructive, onPress }: ActionSheetOption) {
  return (
    <PlainButton
      onPress={() => {
        actionSheet.hide();
        setTimeout(onPress, ACTION_DELAY_MS);
      }}
      accessibilityState={{ selected: chosen }}
      // In a browser a button is never selected, but may be pressed in.
      aria-pressed={chosen}
      android_ripple={{ color: alpha(colors.white, 0.08) }}
      style={styles.option}
      lit={alpha(colors.white, 0.05)}
    >
      {Icon && (
        <View style={styles.icon}>
          <Icon size={20} color={destructive ? colors.danger : chosen === false ? colors.textMuted : colors.text} />
        </View>
      )}
      <Text style={[styles.label, destructive && styles.destructive]}>{chosen ? `${label} ✓` : label}</Text>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  panel: {
    ...bottomPanel,
    // With a long message in large letters, the list of actions shrinks and scrolls.
    maxHeight: '88%',
    paddingTop: 8,
  },
  title: { ...type.heading, paddingHorizontal: 20, paddingTop: 4 },
  message: { ...type.small, paddingHorizontal: 20, paddingTop: 4 },
  options: { maxHeight: 460 },
  optionList: { paddingVertical: 6 },
  option: { ...layout.row, minHeight: 52, paddingHorizontal: 20, gap: 14 },
  icon: { width: 26, alignItems: 'center' },
  label: { ...type.body, flex: 1 },
  destructive: { color: colors.danger },
});
