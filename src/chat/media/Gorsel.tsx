/*
 * Shows one photo over the whole screen, as described by the route's parameters, with a bar for
 * closing, sharing and saving. The picture comes from the phone's own copy if the route names one,
 * and from the server otherwise or once that copy fails to load. The gesture hook supplies the
 * moving styles of backdrop and photo, and calls back to close the viewer or, on a tap, to hide or
 * show the bar. Sharing and saving work on an attachment that is put together again from the same
 * parameters.
 */
import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import type { Attachment } from '@/api/records/chat';
import { type AttachmentRef, saveAttachment, shareAttachment } from '@/chat/engine/files/attachmentFiles';
import { useRouteTexts } from '@/chat/shared/useRouteTexts';
import { pageAddress } from '@/platform/files';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { Download, Share2, X } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { closeViewer } from './closeViewer';
import { usePhotoGestures } from './usePhotoGestures';

/**
 * Route parameters travel as texts, so ids and measures have to be turned back into numbers before
 * use.
 */
type ViewerParam = 'conv' | 'url' | 'thumb' | 'local' | 'id' | 'mime' | 'w' | 'h';

/** One photo, full screen. */
export default function Gorsel() {
  const params = useRouteTexts<ViewerParam>();
  const { url, thumb, local } = params;
  const [showsBar, setShowsBar] = useState(true);
  // The phone may have cleared its copy, and a browser forgets it with the page.
  const [lostCopy, setLostCopy] = useState(false);
  const { gesture, backdrop, photo } = usePhotoGestures({
    onClose: closeViewer,
    onTap: () => setShowsBar((shown) => !shown),
  });
  // A failed load sets `lostCopy`, this becomes null, and the image changes to the server's
  // address. If that fails too, the flag is already set and nothing changes, so the two sources
  // cannot alternate for ever.
  const copy = local && !lostCopy ? local : null;

  return (
    <View style={styles.screen}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, backdrop]} />
      <GestureDetector gesture={gesture}>
        <View style={styles.touched}>
          <Animated.View style={[StyleSheet.absoluteFill, photo]}>
            <Image
              source={copy ? { uri: pageAddress(copy) } : getApi().fileSource(url)}
              placeholder={thumb ? getApi().fileSource(thumb) : null}
              placeholderContentFit="contain"
              contentFit="contain"
              cachePolicy="memory-disk"
              draggable={false}
              onError={() => setLostCopy(true)}
              accessibilityLabel="Fotoğraf"
              style={StyleSheet.absoluteFill}
            />
          </Animated.View>
        </View>
      </GestureDetector>
      {showsBar && <TopBar file={local ? null : fileFrom(params)} />}
    </View>
  );
}

type ViewerParams = Partial<Record<ViewerParam, string>>;

/**
 * Rebuilds the attachment that the file functions take. `Number(w) || null` turns "1280" into
 * 1280, while a missing or unreadable text gives NaN and so null. The route carries no byte size,
 * name or duration, hence the fixed values.
 */
const fileFrom = ({ conv, url, thumb, id, mime, w, h }: ViewerParams): AttachmentRef & { attachment: Attachment } => ({
  conversationId: Number(conv),
  attachment: {
    id: Number(id),
    kind: 'image',
    url: url ?? '',
    thumb: thumb || null,
    mime: mime || 'image/webp',
    size: 0,
    name: null,
    width: Number(w) || null,
    height: Number(h) || null,
    duration_ms: null,
  },
});

/** Without a file there is nothing to hand on: a photo from this phone is there already. */
function TopBar({ file }: { file: AttachmentRef | null }) {
  // The inset keeps the buttons clear of the status bar or a notch, with 10 more as a margin.
  const { top } = useSafeAreaInsets();
  // `saved` may be missing and may lack a value; success is announced only when there is a value
  // to show with it.
  const save = async (one: AttachmentRef) => {
    const saved = await orToast('Kaydedilemedi', saveAttachment(one));
    if (saved?.value) toast.success('Kaydedildi', saved.value);
  };
  return (
    <View style={[styles.bar, { top: top + 10 }]}>
      <IconButton label="Kapat" size={44} tint={TINT} onPress={closeViewer}>
        <X size={23} color={colors.white} />
      </IconButton>
      {file && (
        <View style={styles.right}>
          <IconButton
            label="Paylaş"
            size={44}
            tint={TINT}
            onPress={() => void orToast('Paylaşılamadı', shareAttachment(file))}
          >
            <Share2 size={20} color={colors.white} />
          </IconButton>
          <IconButton label="Kaydet" size={44} tint={TINT} onPress={() => void save(file)}>
            <Download size={21} color={colors.white} />
          </IconButton>
        </View>
      )}
    </View>
  );
}

/** Dark enough for white symbols on any photo. */
const TINT = 'rgba(0,0,0,0.45)';

/**
 * `box-none` lets touches between the buttons through to the photo, so gestures begun there still
 * work. `overflow` clips a photo that is moved or enlarged past the edges.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden' },
  backdrop: { backgroundColor: colors.black },
  touched: { flex: 1, userSelect: 'none' },
  bar: {
    position: 'absolute',
    left: 12,
    right: 12,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  right: { flexDirection: 'row', gap: 10 },
});
