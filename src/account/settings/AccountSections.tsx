/*
 * Two groups of rows for the settings page: the account with its devices and deletion, and the
 * reports the user has made. What the account section offers depends on the account's type, while
 * the report row carries the count of unseen changes.
 */
import { useAccountType } from '@/api/accountHooks';
import { useSession } from '@/api/sessionStore';
import { Building2, Flag, Smartphone, User, UserX } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { CountBadge, Row, Section } from '@/ui/uiKit';
import { useReportUnseen } from '../core/reportTarget';
import { LinkRow } from './LinkRow';

export function AccountSection() {
  const account = useAccountType();
  // Only an explicit false forbids deletion; a session without account data, or without this flag,
  // counts as deletable.
  const deletable = useSession(({ me }) => me?.account?.deletable !== false);
  // The row to delete and the business note exclude each other, since account has one value. The
  // devices row is marked last when neither follows it, so a new row below has to be added to that
  // condition.
  const canDelete = account === 'personal' && deletable;
  return (
    <Section title="Hesap">
      <LinkRow
        icon={User}
        title="Profil ve gizlilik"
        subtitle="Ad, kullanıcı adı, fotoğraf, kimler yazabilir"
        to="/profil"
      />
      <LinkRow
        icon={Smartphone}
        title="Oturumlar ve cihazlar"
        subtitle="Hesabınızın açık olduğu cihazlar"
        to="/cihazlar"
        last={!canDelete && account !== 'business'}
      />
      {canDelete && (
        <LinkRow
          icon={UserX}
          tint={colors.danger}
          title="Hesabımı sil"
          subtitle="Profilin, mesajların ve oturumların kalıcı olarak silinir"
          to="/hesap-sil"
          danger
          last
        />
      )}
      {account === 'business' && (
        <Row
          icon={<Building2 size={18} color={colors.textMuted} />}
          title="Hesabı silme"
          subtitle="İşletme hesapları panelden yönetilir. Hesabınızın silinmesi için işletme yöneticinizle görüşün."
          last
        />
      )}
    </Section>
  );
}

export function PrivacySection() {
  const unseen = useReportUnseen(({ n }) => n);
  return (
    <Section title="Gizlilik ve güvenlik">
      <LinkRow
        icon={Flag}
        title="Bildirimlerim"
        subtitle="Bildirdiğiniz kişi, mesaj ve grupların durumu"
        note={<CountBadge n={unseen} />}
        to="/bildirimlerim"
        last
      />
    </Section>
  );
}
