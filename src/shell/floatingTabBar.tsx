import type { BottomTabBarProps, BottomTabNavigationOptions } from 'expo-router/js-tabs';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { badgeCount } from '@/api/formatters';
import type { LucideIcon } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

const ICON_SIZE = 22;
const HEIGHT = 64;
const SIDE = 12;
const TOP = 6;
const CENTER = 56;

/** The router gives tabs without a link this style. */
const isInBar = ({ tabBarItemStyle }: BottomTabNavigationOptions) =>
  StyleSheet.flatten(tabBarItemStyle)?.display !== 'none';

interface FloatingTabBarProps extends BottomTabBarProps {
  /** Stands in the middle of the items. */
  center?: ReactNode;
}

export function FloatingTabBar({ state, descriptors, emitter, navigateToTab, insets, center }: FloatingTabBarProps) {
  const selectedKey = state.routes[state.index]?.key;
  const items = state.routes
    .filter((route) => isInBar(descriptors[route.key]!.options))
    .map(({ key, name }) => {
      const { options } = descriptors[key]!;
      const selected = key === selectedKey;
      const press = () => {
        const event = emitter.emit({ type: 'tabPress', target: key, canPreventDefault: true });
        if (selected || event.defaultPrevented) return;
        haptic.light();
        navigateToTab(key);
      };
      return (
        <TabItem
          key={key}
          label={options.title ?? name}
          accessibilityLabel={options.tabBarAccessibilityLabel}
          selected={selected}
          icon={options.tabBarIcon}
          onPress={press}
          onLongPress={() => emitter.emit({ type: 'tabLongPress', target: key })}
        />
      );
    });
  const middle = Math.floor(items.length / 2);
  return (
    <View style={[styles.strip, { paddingBottom: Math.max(insets.bottom, 10) + 8 }]}>
      <View accessibilityRole="tablist" accessibilityLabel="Ana bölümler" style={styles.bar}>
        {items.slice(0, middle)}
        {center && <View style={styles.gap} />}
        {items.slice(middle)}
      </View>
      {/* Not a tab, so it is placed over a gap in the tab list. */}
      {center && (
        <View style={styles.over}>
          <View style={{ flex: middle }} />
          {center}
          <View style={{ flex: items.length - middle }} />
        </View>
      )}
    </View>
  );
}

interface TabItemProps {
  label: string;
  accessibilityLabel?: string;
  selected: boolean;
  icon: BottomTabNavigationOptions['tabBarIcon'];
  onPress: () => void;
  onLongPress: () => void;
}

function TabItem({ label, accessibilityLabel = label, selected, icon, onPress, onLongPress }: TabItemProps) {
  const color = selected ? colors.text : colors.textSubtle;
  return (
    <PlainButton
      role="tab"
      aria-selected={selected}
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      onLongPress={onLongPress}
      style={styles.item}
      fade={0.7}
    >
      {typeof icon === 'function' ? icon({ focused: selected, color, size: ICON_SIZE }) : null}
      <Text numberOfLines={1} allowFontScaling={false} style={[styles.label, { color }, selected && styles.strong]}>
        {label}
      </Text>
      <View style={[styles.dot, !selected && styles.hidden]} />
    </PlainButton>
  );
}

interface TabIconProps {
  icon: LucideIcon;
  focused: boolean;
  color: Parameters<LucideIcon>[0]['color'];
  size: number;
  /** Nothing is drawn for 0. */
  count?: number;
}

export function TabIcon({ icon: Icon, focused, color, size, count = 0 }: TabIconProps) {
  return (
    <View>
      <Icon size={size} color={color} strokeWidth={focused ? 2.3 : 1.8} />
      {count > 0 ? (
        <View style={styles.badgeRoom}>
          <View style={styles.badge}>
            <Text allowFontScaling={false} style={styles.count}>
              {badgeCount(count)}
            </Text>
          </View>
        </View>
      ) : null}
    </View>
  );
}

interface CenterActionProps {
  label: string;
  onPress: () => void;
  children: ReactNode;
}

/** The raised button in the middle of the bar. */
export function CenterAction({ label, onPress, children }: CenterActionProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.center, pressed && styles.centerPressed]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  strip: { backgroundColor: colors.bg, paddingHorizontal: SIDE, paddingTop: TOP },
  bar: {
    ...layout.row,
    height: HEIGHT,
    paddingHorizontal: 4,
    borderRadius: 24,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.1)',
    backgroundColor: 'rgba(28,28,32,0.96)',
    elevation: 12,
  },
  gap: { width: CENTER + 4 },
  over: {
    ...layout.row,
    position: 'absolute',
    top: TOP,
    left: SIDE,
    right: SIDE,
    height: HEIGHT,
    paddingHorizontal: 4,
    pointerEvents: 'box-none',
    // Above the bar's own.
    elevation: 13,
  },
  item: { ...layout.centred, flex: 1, height: 56, gap: 2 },
  label: { fontSize: 10.5, fontWeight: '500' },
  strong: { fontWeight: '700' },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: colors.brandText },
  hidden: { opacity: 0 },
  // A longer number grows away from the icon.
  badgeRoom: { position: 'absolute', top: -4, left: ICON_SIZE - 8, width: 40, alignItems: 'flex-start' },
  badge: {
    ...layout.centred,
    minWidth: 18,
    height: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    borderWidth: 2,
    borderColor: '#1c1c20',
    backgroundColor: colors.danger,
  },
  count: { ...type.count, fontSize: 10, fontWeight: '800' },
  center: {
    ...layout.centred,
    width: CENTER,
    height: CENTER,
    marginTop: -28,
    marginHorizontal: 2,
    borderRadius: 20,
    borderWidth: 6,
    borderColor: colors.bg,
    backgroundColor: '#7c3aed',
    elevation: 10,
  },
  centerPressed: { transform: [{ scale: 0.96 }] },
});
