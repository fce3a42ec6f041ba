import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { safeBack } from '@/services/backNavigation';
import { ChevronDown, ChevronLeft, Search } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';

interface TableHeaderProps {
  code: string;
  table: DiningTableDetail | undefined;
  onOpen(): void;
  onSearch(): void;
}

export function TableHeader({ code, table, onOpen, onSearch }: TableHeaderProps) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      <IconButton label="Geri" size={44} onPress={safeBack}>
        <ChevronLeft size={26} color={colors.text} />
      </IconButton>
      <PlainButton
        onPress={onOpen}
        disabled={!table}
        accessibilityHint="Masadaki siparişler, müşteri ve hesap"
        style={styles.title}
        fade={0.6}
      >
        <View style={styles.name}>
          <Text role="heading" numberOfLines={1} style={[type.title, styles.shrink]}>
            Masa {code}
          </Text>
          {table && <ChevronDown size={18} color={colors.textMuted} />}
        </View>
        {table && <Text style={type.small}>{openedText(table)}</Text>}
      </PlainButton>
      <IconButton label="Ürün ara" size={44} onPress={onSearch}>
        <Search size={22} color={colors.text} />
      </IconButton>
    </View>
  );
}

const openedText = ({ seats, status, since_min }: DiningTableDetail): string =>
  `${seats} kişi · ${status === 'empty' || since_min === null ? 'boş' : `${since_min} dakika önce açıldı`}`;

const styles = StyleSheet.create({
  // Sign and title stand where they do on every other screen.
  bar: { ...layout.row, paddingHorizontal: 6, paddingBottom: 6 },
  title: { flex: 1, minHeight: 48, justifyContent: 'center' },
  name: { ...layout.row, gap: space.xs },
  shrink: { flexShrink: 1 },
});
