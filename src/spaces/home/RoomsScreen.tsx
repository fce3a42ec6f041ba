import { type Href, router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { ListedRoom } from '@/api/records/spaces';
import { Plus } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { ErrorBanner, Header, PlainButton, Skeleton } from '@/ui/uiKit';
import { BG, MONO } from '../core/spaceKit';
import { useRoomList, useSpaceHome } from '../core/spaceQueries';
import { SpaceRoutes } from '../core/spaceRoutes';
import { groupRooms } from '../core/spaceRules';
import { NewRoomSheet } from './NewRoomSheet';
import { RoomTiles } from './RoomTiles';

/** All rooms of a space. Managers shape them here, and make new ones. */
export default function RoomsScreen() {
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { bottom } = useSafeAreaInsets();
  const { data, isError, error, refetch } = useRoomList(id);
  const home = useSpaceHome(id).data;
  const [wantsEdit, setEdit] = useState(false);
  const [creating, setCreating] = useState(false);
  const canManage = data?.can_manage ?? false;
  const editing = wantsEdit && canManage;
  const open = (room: ListedRoom) =>
    router.push((editing ? SpaceRoutes.shapeRoom(room.id) : SpaceRoutes.room(room.id)) as Href);

  return (
    <View style={styles.screen}>
      <Header
        title="Odalar"
        subtitle={
          <Text numberOfLines={1} style={type.caption}>
            {home ? `${home.space.name} · ` : ''}
            {data ? <Text style={styles.number}>{data.rooms.length}</Text> : null}
            {data ? ' oda' : ' '}
          </Text>
        }
        action={
          canManage ? (
            <PlainButton
              onPress={() => setEdit(!editing)}
              aria-pressed={editing}
              accessibilityState={{ selected: editing }}
              hitSlop={6}
              style={[styles.edit, editing && styles.editing]}
            >
              <Text maxFontSizeMultiplier={1.5} style={styles.editText}>
                {editing ? 'Bitti' : 'Düzenle'}
              </Text>
            </PlainButton>
          ) : null
        }
      />
      <ScrollView contentContainerStyle={[styles.body, { paddingBottom: bottom + 24 }]}>
        {editing ? (
          <Text style={type.small}>Biçimini, rengini ve parçalarını değiştirmek için bir odaya dokun.</Text>
        ) : null}
        {isError ? <ErrorBanner inPage text={errorMessage(error)} onRetry={() => void refetch()} /> : null}
        {data ? (
          groupRooms(data.rooms).map(({ section, rooms }) => (
            <View key={section} style={styles.section}>
              <Text role="heading" style={styles.heading}>
                {section}
              </Text>
              <RoomTiles rooms={rooms} roles={home?.roles} onOpen={open} />
            </View>
          ))
        ) : isError ? null : (
          <View role="status" accessibilityLiveRegion="polite" aria-label="Odalar açılıyor" style={styles.section}>
            <Skeleton height={96} radius={16} />
            <Skeleton height={120} radius={16} />
            <Skeleton height={60} radius={16} />
          </View>
        )}
        {canManage ? (
          <PlainButton onPress={() => setCreating(true)} style={styles.create} fade={0.75}>
            <Plus size={18} color={colors.textMuted} />
            <Text style={styles.createText}>Oda oluştur: biçimini sen seç</Text>
          </PlainButton>
        ) : null}
      </ScrollView>
      <NewRoomSheet spaceId={id} visible={creating} onClose={() => setCreating(false)} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  number: { fontFamily: MONO },
  edit: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 11,
    backgroundColor: '#1c1c21',
  },
  editing: { backgroundColor: '#6d28d9' },
  editText: { fontSize: 13.5, fontWeight: '600', color: colors.text },
  body: { gap: 20, paddingHorizontal: 16, paddingTop: 8 },
  section: { gap: 10 },
  heading: { fontFamily: MONO, fontSize: 11.5, lineHeight: 16, letterSpacing: 1, color: colors.textSubtle },
  create: {
    ...layout.row,
    minHeight: 52,
    justifyContent: 'center',
    gap: 9,
    padding: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    borderRadius: 16,
  },
  createText: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: colors.textMuted },
});
