import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSession } from '@/api/sessionStore';
import { useCoversSiblings } from '@/platform/dialog';
import { usePageSource } from '@/platform/pageSource';
import { keepPhoto, photoData } from '@/platform/photoFile';
import { loadWebView, WebPage, type WebPageHandle } from '@/platform/webPage';
import { useBackOverlay } from '@/services/backNavigation';
import { useMountedRef } from '@/services/useMountedRef';
import { useAccent } from '@/ui/accent';
import { motion } from '@/ui/motionTokens';
import { TapShield } from '@/ui/TapShield';
import { alpha, colors, layout, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { type EditorMessage, editorMessage, openMessage } from './editorMessages';
import type { EditedPhoto } from './photoList';

const PAGE = '/foto-duzenle';

type Status = 'loading' | 'ready' | 'saving' | 'error';

/** Numbers the edited files of the whole run. */
let count = 0;

interface PhotoEditorProps {
  /** The photo as it was picked, never an edited one. */
  source: { uri: string; type: string };
  /** Where the last edit ended. */
  state: unknown;
  onDone: (photo: EditedPhoto) => void;
  onClose: () => void;
}

/** False when the installed app cannot show pages. */
export const photoEditorAvailable = (): boolean => loadWebView() !== null;

/**
 * The server's page for editing a photo. It gets the photo and nothing else of the app. Draw it last in its screen: a
 * window of its own would have to close for a call, and what has been done to the photo is known only to the page.
 */
export function PhotoEditor({ source, state, onDone, onClose }: PhotoEditorProps) {
  const { top, bottom } = useSafeAreaInsets();
  const server = useSession((session) => session.server).replace(/\/+$/, '');
  const page = useRef<WebPageHandle>(null);
  const mounted = useMountedRef();
  const [status, setStatus] = useState<Status>('loading');
  const isSaving = useRef(false);
  const layer = useRef<ViewInstance>(null);
  useBackOverlay(true, onClose);
  useCoversSiblings(layer, true);
  const fail = () => setStatus('error');
  const pageSource = usePageSource(server + PAGE, fail);

  // Also for a page that begins anew, as after the phone has ended it for want of memory.
  const open = async () => {
    setStatus('loading');
    const data = await photoData(source.uri);
    page.current?.post(openMessage(data, source.type, state));
    setStatus('ready');
  };
  const save = async ({ data, ...edited }: Extract<EditorMessage, { type: 'done' }>) => {
    if (isSaving.current) return;
    isSaving.current = true;
    setStatus('saving');
    const file = await keepPhoto(data, `duzenlenen-${Date.now()}-${count++}.jpg`);
    const { width, height, state: next } = edited;
    if (mounted.current) onDone({ ...file, width, height, state: next });
  };
  const receive = (text: string) => {
    const message = editorMessage(text);
    if (message?.type === 'ready') open().catch(fail);
    else if (message?.type === 'cancel') onClose();
    else if (message) save(message).catch(fail);
  };

  return (
    <View ref={layer} role="dialog" aria-label="Fotoğrafı düzenle" style={styles.layer}>
      <Animated.View entering={motion.sheetIn} style={[styles.window, { paddingTop: top, paddingBottom: bottom }]}>
        {status !== 'error' && pageSource && (
          <WebPage
            ref={page}
            source={pageSource}
            onMessage={receive}
            onError={fail}
            allowNavigation={(url) => url.startsWith(`${originOf(server)}/`)}
            style={styles.page}
          />
        )}
        {status !== 'ready' && <Cover status={status} onClose={onClose} />}
      </Animated.View>
      <TapShield />
    </View>
  );
}

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0] ?? address;

function Cover({ status, onClose }: { status: Status; onClose: () => void }) {
  const accent = useAccent();
  if (status === 'error')
    return (
      <View role="alert" accessibilityLiveRegion="assertive" style={styles.cover}>
        <Text style={[type.heading, styles.centred]}>Düzenleyici açılamadı</Text>
        <Text style={[type.small, styles.centred]}>
          İnternet bağlantını kontrol edip yeniden dene. Fotoğrafın değişmedi.
        </Text>
        <Button title="Kapat" size="md" onPress={onClose} />
      </View>
    );
  return (
    <View accessibilityLiveRegion="polite" style={[styles.cover, styles.passing]}>
      <Wheel color={accent} />
      <Text style={type.body}>{status === 'saving' ? 'Kaydediliyor…' : 'Düzenleyici açılıyor…'}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 20 },
  window: { flex: 1, backgroundColor: colors.black },
  page: { flex: 1, backgroundColor: colors.black },
  cover: {
    ...StyleSheet.absoluteFill,
    ...layout.centred,
    gap: 12,
    padding: space.xxl,
    backgroundColor: alpha(colors.black, 0.75),
  },
  passing: { pointerEvents: 'none' },
  centred: { textAlign: 'center' },
});
