import { StyleSheet, Text } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { queryClient } from '@/api/serverCache';
import type { FilePart } from '@/platform/fileParts';
import { pickCroppedPhoto } from '@/services/pickCroppedPhoto';
import { removal, repeated } from '@/services/repeated';
import { useSoleChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { Image as Photo, Trash2 } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import type { RoomTheme } from '../core/roomTheme';
import { SK } from '../core/spaceRules';

async function pickCover(): Promise<FilePart | null> {
  const photo = await pickCroppedPhoto([3, 1], 0.9);
  if (!photo) return null;
  const { uri, name, mime } = photo;
  return { uri, name: name ?? `kapak.${mime?.includes('png') ? 'png' : 'jpg'}`, type: mime ?? 'image/jpeg' };
}

interface CoverButtonProps {
  roomId: number;
  cover: string | null;
  t: RoomTheme;
  onChange: (cover: string | null) => void;
}

/** Changes the room's cover at once, without waiting for the rest of the design. */
export function CoverButton({ roomId, cover, t, onChange }: CoverButtonProps) {
  const refresh = () => void queryClient.invalidateQueries({ queryKey: SK.list });
  // An upload goes on when the designer is closed, and must not bring back what was removed meanwhile.
  const name = `cover of ${roomId}`;
  const upload = useSoleChange(name, {
    async send() {
      const file = await pickCover();
      return file && repeated(() => getApi().spaces.setCover(roomId, file));
    },
    done(answer) {
      if (!answer) return;
      haptic.success();
      refresh();
    },
    onScreen: (answer) => answer && onChange(answer.room.cover ?? null),
    failed: haptic.error,
    failure: 'Kapak yüklenemedi',
  });
  const { busy, run: remove } = useSoleChange(name, {
    ...removal<void>(() => getApi().spaces.removeCover(roomId)),
    done: refresh,
    onScreen: () => onChange(null),
    failure: 'Kaldırılamadı',
  });

  function press() {
    if (!cover) {
      upload.run();
      return;
    }
    actionSheet.show({
      title: 'Kapak görseli',
      options: [
        { label: 'Değiştir', icon: Photo, onPress: () => upload.run() },
        {
          label: 'Kaldır',
          icon: Trash2,
          destructive: true,
          onPress: () => remove(),
        },
      ],
    });
  }

  return (
    <PlainButton
      onPress={press}
      disabled={busy}
      aria-label={cover ? 'Kapak görseli, değiştir ya da kaldır' : 'Kapak görseli ekle'}
      hitSlop={4}
      style={[styles.button, { backgroundColor: t.card }]}
    >
      {busy ? <Wheel size="small" color={t.light} /> : <Photo size={16} color={t.light} />}
      <Text style={[styles.text, { color: t.text }]}>Kapak</Text>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  button: { ...layout.row, minHeight: 40, gap: 7, paddingHorizontal: 13, borderRadius: 20 },
  text: { fontSize: 13, fontWeight: '600' },
});
