/*
 * Plays the video of one clip in a full-screen modal. VideoViewer mounts a Viewer only for a
 * message that has a video; the Viewer's query has filmAddress bring the film to the device, and
 * the address it returns is built into a small page for the web view. Until then the same space
 * shows the progress, an error, or a notice that playing needs the phone app.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Modal, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { errorMessage } from '@/api/errors';
import type { SpaceMessage, SpaceVideo } from '@/api/records/spaces';
import { ensureLocal } from '@/chat/engine/files/attachmentFiles';
import { tabLeaves } from '@/platform/dialog';
import { pageAddress } from '@/platform/files';
import { photoData } from '@/platform/photoFile';
import { loadWebView, WebPage } from '@/platform/webPage';
import { useIsInFront } from '@/services/screenInFront';
import { X } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { filmPage } from './clipRules';

const FILE = /^file:/i;
const VEIL = 'rgba(20,20,24,0.72)';

/** The downloaded film's address for a page without the app's origin: a browser's page can only get its content. */
async function filmAddress(
  { id, room_id: room }: SpaceMessage,
  { url, duration_ms }: SpaceVideo,
  onProgress: (part: number) => void,
): Promise<string> {
  // ensureLocal takes a chat attachment, so the film is described as one. Clip 7 gets the name
  // klip-7.mp4.
  const attachment = {
    id,
    kind: 'file' as const,
    url,
    thumb: null,
    mime: 'video/mp4',
    size: 0,
    name: `klip-${id}.mp4`,
    width: null,
    height: null,
    duration_ms,
  };
  // The room goes in as a negative conversation: room 12 becomes -12, which cannot coincide with a
  // positive conversation id.
  const file = await ensureLocal({ conversationId: -room, attachment }, onProgress);
  // A file: address can be used as it is. Anything else is read in full and written into the
  // address as base64, which takes about a third more room than the film itself.
  return FILE.test(file) ? file : `data:video/mp4;base64,${await photoData(pageAddress(file))}`;
}

interface VideoViewerProps {
  m: SpaceMessage | null;
  onClose: () => void;
}

/** Plays a gallery's video, full screen. */
export const VideoViewer = ({ m, onClose }: VideoViewerProps) =>
  m?.video ? <Viewer key={m.id} m={m} video={m.video} onClose={onClose} /> : null;

function Viewer({ m, video, onClose }: { m: SpaceMessage; video: SpaceVideo; onClose: () => void }) {
  const { top } = useSafeAreaInsets();
  const [progress, setProgress] = useState(0);
  // Without a web view the query stays disabled, so no film is downloaded that could not be
  // played.
  const canPlay = loadWebView() !== null;
  // With gcTime 0 the address leaves the cache soon after the viewer closes, which matters when it
  // holds a whole film. A failure shows at once, as nothing is retried.
  const film = useQuery({
    queryKey: ['spaces-film', m.room_id, m.id],
    queryFn: () => filmAddress(m, video, setProgress),
    enabled: canPlay,
    retry: false,
    staleTime: 0,
    gcTime: 0,
  });
  // Closing doesn't go through visible: onClose lets the parent clear the message, and that
  // unmounts the Viewer. An error with an empty message gets a fixed text, so the screen isn't
  // left blank.
  return (
    <Modal
      {...tabLeaves}
      aria-label="Video"
      visible={useIsInFront()}
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose}
    >
      <View style={styles.screen}>
        {film.data ? (
          <WebPage source={{ html: filmPage(film.data), baseUrl: 'file:///' }} localFile style={styles.film} />
        ) : (
          <View style={styles.wait} role="status" accessibilityLiveRegion="polite">
            {film.isError ? (
              <Text style={[styles.text, styles.error]}>
                {film.error.message ? errorMessage(film.error) : 'Video açılamadı'}
              </Text>
            ) : canPlay ? (
              <>
                <Wheel color={colors.white} />
                <Text style={styles.text}>
                  Video hazırlanıyor{progress > 0 ? ` · %${Math.round(100 * progress)}` : ''}
                </Text>
              </>
            ) : (
              <Text style={styles.text}>Video yalnızca telefon uygulamasında oynatılır.</Text>
            )}
          </View>
        )}
        <IconButton label="Kapat" size={44} tint={VEIL} onPress={onClose} style={[styles.close, { top: top + 10 }]}>
          <X size={22} color={colors.white} />
        </IconButton>
        <TapShield />
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.black },
  film: { flex: 1, backgroundColor: colors.black },
  wait: { ...layout.centred, flex: 1, gap: 12, padding: 24 },
  text: { fontSize: 14.5, lineHeight: 20, textAlign: 'center', color: colors.white },
  error: { color: colors.danger },
  close: { position: 'absolute', right: 14 },
});
