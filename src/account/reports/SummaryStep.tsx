import { StyleSheet, Text, View } from 'react-native';
import type { ReportCategory } from '@/api/records/people';
import { openAddress } from '@/platform/links';
import { toast } from '@/services/toastStore';
import { CircleAlert, Globe, Shield } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import type { ReportTarget } from '../core/reportTarget';
import { CheckMark, FieldError, FramedRow, Note, type StepProps } from './parts';
import { canBlock, isCommunityTarget } from './reportRules';
import type { ReportStep } from './reportState';

const PRIVACY =
  'Bildiriminiz yalnızca Mirelo ekibine iletilir. Bildirdiğiniz kişiye adınız ve kanıtlarınız gösterilmez.';
const KEPT_CHAT = 'Kanıt olarak bu sohbetteki son mesajların bir kopyası saklanır.';
const KEPT_CONTENT = 'İçeriğin bildirim anındaki hâli (metin ve fotoğraflar) kanıt olarak saklanır.';

interface SummaryStepProps extends StepProps {
  target: ReportTarget;
  categories: ReportCategory[];
  takedown?: string;
}

export function SummaryStep({ state, dispatch, target, categories, takedown }: SummaryStepProps) {
  const { category, impersonating, description, images, messageIds, limits, error } = state;
  const community = isCommunityTarget(target);
  const evidence = [
    images.length && `${images.length} ekran görüntüsü`,
    messageIds.length && `${messageIds.length} seçili mesaj`,
  ].filter(Boolean);
  const edit = (step: ReportStep) => () => dispatch({ type: 'goto', step });
  return (
    <View style={styles.step}>
      <Card title="Kategori" onEdit={edit('category')}>
        <Text style={type.body}>{categories.find(({ code }) => code === category)?.label ?? '—'}</Text>
        {impersonating.trim() ? <Text style={type.small}>Taklit edilen: {impersonating.trim()}</Text> : null}
      </Card>
      <Card title="Açıklama" onEdit={edit('description')}>
        <Text numberOfLines={4} style={type.body}>
          {description.trim() || '—'}
        </Text>
      </Card>
      <Card title="Kanıt" onEdit={edit('evidence')}>
        <Text style={type.body}>{evidence.join(' · ') || 'Eklenmedi'}</Text>
        {!limits.legacy && (
          <Text style={type.caption}>
            {community
              ? 'İçeriğin bildirim anındaki hâli kendiliğinden eklenir.'
              : 'Sohbetin son mesajlarının bir kopyası kendiliğinden eklenir.'}
          </Text>
        )}
      </Card>
      {canBlock(target) && <BlockRow state={state} dispatch={dispatch} name={target.name} />}
      <Note
        icon={<Shield size={16} color={colors.textSubtle} />}
        text={`${PRIVACY} ${community ? KEPT_CONTENT : KEPT_CHAT}`}
      />
      {community && takedown && /^https?:\/\//i.test(takedown) ? <TakedownRow address={takedown} /> : null}
      {error && error.kind !== 'validation' && (
        <View role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
          <CircleAlert size={18} color={colors.dangerText} />
          <Text style={[type.small, styles.errorText]}>{error.message}</Text>
        </View>
      )}
      {error?.kind === 'validation' && <FieldError text={error.fields.block ?? error.message} />}
    </View>
  );
}

interface CardProps {
  title: string;
  onEdit: () => void;
  children: React.ReactNode;
}

const Card = ({ title, onEdit, children }: CardProps) => (
  <View style={styles.card}>
    <View style={styles.head}>
      <Text style={[type.label, layout.fill]}>{title}</Text>
      <PlainButton aria-label={`${title} düzenle`} hitSlop={12} onPress={onEdit}>
        <Text style={styles.link}>Düzenle</Text>
      </PlainButton>
    </View>
    {children}
  </View>
);

function BlockRow({ state, dispatch, name }: StepProps & { name: string }) {
  const label = `${name} kişisini engelle`;
  return (
    <FramedRow
      role="checkbox"
      aria-checked={state.block}
      aria-label={label}
      onPress={() => {
        haptic.select();
        dispatch({ type: 'block', value: !state.block });
      }}
      style={state.block && styles.blocked}
    >
      <CheckMark on={state.block} color={colors.danger} />
      <View style={layout.fill}>
        <Text style={type.bodyStrong}>{label}</Text>
        <Text style={type.caption}>Size mesaj yazamaz ve sizi arayamaz. İstediğiniz zaman kaldırabilirsiniz.</Text>
      </View>
    </FramedRow>
  );
}

const TakedownRow = ({ address }: { address: string }) => (
  <FramedRow
    role="link"
    aria-label="İçerik kaldırma talebi sayfasını aç"
    onPress={() => void openAddress(address).catch(() => toast.error('Açılamadı', 'Bağlantı açılamadı.'))}
  >
    <Globe size={18} color={colors.text} />
    <View style={layout.fill}>
      <Text style={type.body}>İçerik kaldırma talebi</Text>
      <Text style={type.caption}>Hukuka aykırı bir içerik için yasal başvuru sayfası</Text>
    </View>
  </FramedRow>
);

const styles = StyleSheet.create({
  step: { gap: space.md },
  card: { gap: 4, padding: space.md, borderRadius: radius.md, backgroundColor: colors.surface2 },
  head: { ...layout.row, gap: space.sm },
  link: { ...type.small, color: colors.link, fontWeight: '600' },
  blocked: { borderColor: colors.danger, backgroundColor: alpha(colors.danger, 0.08) },
  error: {
    flexDirection: 'row',
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.dangerSoft,
  },
  errorText: { flex: 1, color: colors.dangerText },
});
