/*
 * Draws one participant as a picture or an avatar, with a bar for the name, a closed microphone
 * and a connection still being made. It keeps no state: everything comes from the tile and the
 * size that `GroupLayout` passes in. In a voice room `cam` stands for a shared screen and
 * therefore brings a coloured border and an icon, not a picture.
 */
import { StyleSheet, Text, View } from 'react-native';
import { hasRTC, RTCView } from '@/platform/webrtc';
import { Avatar } from '@/ui/avatars';
import { MicOff, MonitorUp } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import type { Tile } from './tileRules';

interface GroupTileProps {
  tile: Tile;
  size: { width: number; height: number };
  /** Voice rooms show no pictures in the tiles: a shared screen stands above them. */
  isRoom: boolean;
  /** The own picture is seen as in a mirror, unless the other camera is on. */
  mirror: boolean;
}

export function GroupTile({ tile, size, isRoom, mirror }: GroupTileProps) {
  const { name, avatar, id, mirelo, isMe, videoUrl, mic, cam, connected } = tile;
  // The avatar takes 42 % of the shorter side, but no more than 88. A tile of 190 by 205 gives 80;
  // one of 388 by 312 would give 131 and stays at 88.
  const face = Math.min(88, Math.round(0.42 * Math.min(size.width, size.height)));
  // The avatar stands in whenever one of three things is lacking: an address for the picture,
  // WebRTC on this device, or a call that is not a voice room.
  return (
    <View style={[styles.tile, size, isRoom && cam && styles.sharing]}>
      {videoUrl !== null && hasRTC && !isRoom ? (
        <RTCView streamURL={videoUrl} mirror={mirror} style={StyleSheet.absoluteFill} />
      ) : (
        <Avatar uri={avatar} name={name} seed={id} kind={mirelo ? 'support' : 'person'} size={face} />
      )}
      <View style={styles.bar}>
        {!mic && <MicOff size={13} color={colors.dangerText} aria-label="Mikrofonu kapalı" />}
        <View style={styles.texts}>
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.name}>
            {isMe ? 'Sen' : name}
          </Text>
          {!connected && (
            <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.state}>
              bağlanıyor…
            </Text>
          )}
        </View>
        {isRoom && cam && <MonitorUp size={13} color={colors.white} aria-label="Ekranını paylaşıyor" />}
      </View>
    </View>
  );
}

/**
 * The border is there from the start, transparent, so nothing moves when sharing colours it.
 * `texts` may shrink, so a long name is cut before it pushes the icons out of the bar.
 */
const styles = StyleSheet.create({
  tile: {
    ...layout.centred,
    // Room for the name.
    paddingBottom: 24,
    borderRadius: 16,
    borderWidth: 2,
    borderColor: 'transparent',
    overflow: 'hidden',
    backgroundColor: '#1d1830',
  },
  sharing: { borderColor: '#a78bfa' },
  bar: {
    ...layout.row,
    position: 'absolute',
    bottom: 5,
    alignSelf: 'center',
    maxWidth: '94%',
    gap: 5,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
    backgroundColor: 'rgba(0,0,0,0.4)',
  },
  texts: { flexShrink: 1, alignItems: 'center' },
  name: { color: colors.white, fontSize: 13, fontWeight: '600' },
  state: { color: 'rgba(255,255,255,0.7)', fontSize: 11 },
});
