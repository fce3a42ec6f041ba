import type { ReactNode } from 'react';
import { Pressable, type PressableProps, StyleSheet, Text, View } from 'react-native';
import { inOneLine } from '@/api/formatters';
import type { Badge } from '@/api/records/people';
import { rowLook } from '@/chat/shared/rowLook';
import { Avatar } from '@/ui/avatars';
import { BadgeRow } from '@/ui/badges/badgeGlyphs';
import { alpha, colors, layout, type } from '@/ui/theme';

interface PersonRowProps extends Pick<PressableProps, 'onPress' | 'disabled' | 'role' | 'aria-checked'> {
  person: { id: number; name: string; avatar: string | null; badges?: Badge[] };
  /** The line below the name; empty ones are left out. */
  facts: readonly (string | null | undefined)[];
  right?: ReactNode;
  /** A separate button at the end of the row. */
  action?: ReactNode;
}

/** One person of a list of people. */
export function PersonRow({ person, facts, right, action, role = 'button', ...press }: PersonRowProps) {
  const { id, name, avatar, badges } = person;
  const caption = inOneLine(...facts);
  const row = (
    <Pressable
      {...press}
      role={role}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={({ pressed }) => [rowLook.row, styles.row, pressed && rowLook.pressed]}
    >
      <Avatar uri={avatar} name={name} seed={id} size={46} />
      <View style={rowLook.texts}>
        <View style={styles.nameLine}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <BadgeRow badges={badges} size={14} />
        </View>
        {caption ? (
          <Text numberOfLines={2} style={rowLook.caption}>
            {caption}
          </Text>
        ) : null}
      </View>
      {right}
    </Pressable>
  );
  if (!action) return row;
  return (
    <View style={styles.withAction}>
      {row}
      {action}
    </View>
  );
}

const styles = StyleSheet.create({
  withAction: { ...layout.row, paddingRight: 16 },
  row: { flexGrow: 1, flexShrink: 1 },
  nameLine: { ...layout.row, gap: 5 },
  name: { ...type.bodyStrong, flexShrink: 1 },
});
