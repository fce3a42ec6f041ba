import { type Href, router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { Room, RoomFormat, RoomList } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { Sheet } from '@/business/core/biz';
import { sendOnce } from '@/services/sendOnce';
import { useChange } from '@/services/useChange';
import { space } from '@/ui/theme';
import { Button, Chip, Field, haptic } from '@/ui/uiKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { FORMAT_LABEL, SK } from '../core/spaceRules';

const NAME_MIN = 2;
const NAME_MAX = 40;
const FORMATS = Object.keys(FORMAT_LABEL) as RoomFormat[];

interface NewRoom {
  name: string;
  format: RoomFormat;
}

/** Makes a room, once only: when no answer came, it may be there already. */
function createRoom(spaceId: number, { name, format }: NewRoom): Promise<{ room: Room }> {
  const { spaces } = getApi();
  return sendOnce({
    key: `room:${spaceId}:${format}:${name}`,
    before: () => queryClient.getQueryData<RoomList>(SK.rooms(spaceId))?.rooms.map(({ id }) => id) ?? [],
    send: () => spaces.createRoom(spaceId, { name, format }),
    async find(known) {
      const { rooms } = await spaces.rooms(spaceId);
      const room = rooms.find((one) => one.name === name && one.format === format && !known.includes(one.id));
      return room ? { room } : null;
    },
  });
}

interface NewRoomSheetProps {
  spaceId: number;
  visible: boolean;
  onClose: () => void;
}

export function NewRoomSheet({ spaceId, visible, onClose }: NewRoomSheetProps) {
  const navigation = useNavigation();
  const [name, setName] = useState('');
  const [format, setFormat] = useState<RoomFormat>('chat');
  const trimmed = name.trim();
  const create = useChange({
    send: (room: NewRoom) => createRoom(spaceId, room),
    done() {
      void queryClient.invalidateQueries({ queryKey: SK.rooms(spaceId) });
    },
    onScreen({ room }) {
      haptic.success();
      onClose();
      setName('');
      if (navigation.isFocused()) router.push(SpaceRoutes.shapeRoom(room.id) as Href);
    },
    failed: haptic.error,
    failure: 'Oda oluşturulamadı',
  });
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Oda oluştur"
      subtitle="Biçimi, rengi ve parçaları sonra şekillendirirsin"
      footer={
        <Button
          title={create.busy ? 'Oluşturuluyor…' : 'Oluştur'}
          loading={create.busy}
          disabled={trimmed.length < NAME_MIN}
          onPress={() => create.run({ name: trimmed, format })}
          style={styles.send}
        />
      }
    >
      <View style={styles.form}>
        <Field aria-label="Oda adı" placeholder="Oda adı" value={name} onChangeText={setName} maxLength={NAME_MAX} />
        <View role="tablist" aria-label="Biçim" style={styles.formats}>
          {FORMATS.map((one) => (
            <Chip key={one} label={FORMAT_LABEL[one]} active={one === format} onPress={() => setFormat(one)} />
          ))}
        </View>
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  form: { gap: 14, paddingVertical: 4 },
  formats: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  send: { marginHorizontal: space.lg, marginTop: space.sm },
});
