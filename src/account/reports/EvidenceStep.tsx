import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { ChevronRight, ImagePlus, MessageSquare, X } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import type { ReportTarget } from '../core/reportTarget';
import { FieldError, FramedRow, Note, type StepProps } from './parts';
import { isCommunityTarget } from './reportRules';
import { useEvidencePicker } from './useEvidencePicker';

const THUMBNAIL = 92;

/** What the server keeps as evidence without being asked. */
function keptAnyway(target: ReportTarget): string {
  if (isCommunityTarget(target)) {
    return 'İçeriğin bildirim anındaki hâli (metin ve fotoğraflar) kendiliğinden kanıt olarak saklanır; sonradan silinse de kaybolmaz.';
  }
  if (target.type === 'message') {
    return 'Bildirdiğiniz mesaj ve öncesi / sonrasındaki birkaç mesaj kendiliğinden kanıt olarak eklenir.';
  }
  return target.type === 'group'
    ? 'Grubun son mesajlarının bir kopyası kendiliğinden kanıt olarak saklanır.'
    : 'Bu kişiyle aranızdaki son mesajların bir kopyası kendiliğinden kanıt olarak saklanır.';
}

export function EvidenceStep({ state, dispatch, target }: StepProps & { target: ReportTarget }) {
  const { messageIds, limits, error } = state;
  const count = messageIds.length;
  return (
    <View style={styles.step}>
      <Text style={type.small}>Kanıt eklemek isteğe bağlıdır ama incelemeyi hızlandırır.</Text>
      {!limits.legacy && limits.maxImages > 0 && <Screenshots state={state} dispatch={dispatch} />}
      {target.conversationId !== undefined && (
        <View style={styles.part}>
          <Text style={type.bodyStrong}>Mesajlar</Text>
          <FramedRow
            role="button"
            aria-label={`Mesaj seç, ${count} seçili`}
            onPress={() => dispatch({ type: 'openPicker' })}
          >
            <MessageSquare size={20} color={colors.text} />
            <View style={layout.fill}>
              <Text style={type.body}>Mesaj seç</Text>
              <Text style={type.caption}>
                {count
                  ? `${count} mesaj seçildi (en fazla ${limits.maxMessages})`
                  : `Bu sohbetten en fazla ${limits.maxMessages} mesaj ekleyin`}
              </Text>
            </View>
            <ChevronRight size={18} color={colors.textFaint} />
          </FramedRow>
          <FieldError text={error?.fields.message_ids} />
        </View>
      )}
      {!limits.legacy && <Note text={keptAnyway(target)} />}
    </View>
  );
}

function Screenshots({ state, dispatch }: StepProps) {
  const { images, limits, error } = state;
  const { pick, isPicking, remaining } = useEvidencePicker({ state, dispatch });
  return (
    <View style={styles.part}>
      <Text style={type.bodyStrong}>
        Ekran görüntüleri ({images.length}/{limits.maxImages})
      </Text>
      <View style={styles.grid}>
        {images.map(({ uri }, i) => (
          <View key={uri}>
            <Image
              source={{ uri }}
              contentFit="cover"
              accessible
              accessibilityLabel={`Ekran görüntüsü ${i + 1}`}
              style={styles.thumbnail}
            />
            <PlainButton
              aria-label={`Ekran görüntüsü ${i + 1} kaldır`}
              hitSlop={8}
              onPress={() => dispatch({ type: 'removeImage', uri })}
              style={styles.remove}
            >
              <X size={14} color={colors.white} />
            </PlainButton>
          </View>
        ))}
        {remaining > 0 && (
          <PlainButton
            aria-label="Galeriden ekran görüntüsü ekle"
            aria-busy={isPicking}
            onPress={pick}
            style={[styles.thumbnail, styles.add]}
          >
            {isPicking ? <Wheel color={colors.textMuted} /> : <ImagePlus size={22} color={colors.textMuted} />}
            <Text maxFontSizeMultiplier={1.6} style={type.caption}>
              Ekle
            </Text>
          </PlainButton>
        )}
      </View>
      <Text style={type.caption}>
        JPG, PNG ya da WEBP · her biri en fazla {limits.imageMb} MB. Konum ve cihaz bilgileri silinir.
      </Text>
      <FieldError text={error?.fields.images} />
    </View>
  );
}

const styles = StyleSheet.create({
  step: { gap: space.lg },
  part: { gap: space.sm },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  thumbnail: { width: THUMBNAIL, height: THUMBNAIL, borderRadius: radius.md, backgroundColor: colors.surface3 },
  remove: {
    ...layout.centred,
    position: 'absolute',
    top: 4,
    right: 4,
    width: 24,
    height: 24,
    borderRadius: 12,
    backgroundColor: 'rgba(0,0,0,0.7)',
  },
  add: {
    ...layout.centred,
    gap: 4,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    backgroundColor: 'transparent',
  },
});
