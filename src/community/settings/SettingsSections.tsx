/*
 * Lists the community's other settings as rows in titled sections. `LeadingRow` turns a path into
 * a push and a chevron, and a null path into a row that only informs. Two parts depend on data:
 * the business section on whether the user has a page, and the row for takedown requests on an
 * address from the community's configuration. That address opens as a web page and not as a route.
 */
import { type Href, router } from 'expo-router';
import type { CommunityMe, OwnCommunityPage } from '@/api/records/community';
import { openWebPage } from '@/services/openWebPage';
import { toast } from '@/services/toastStore';
import {
  Award,
  Ban,
  Bell,
  Bookmark,
  ChevronRight,
  ExternalLink,
  FileText,
  Flag,
  type LucideIcon,
  Store,
  User,
  UserPlus,
} from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Row, type RowProps, Section } from '@/ui/uiKit';
import { useCommunityConfig } from '../core/communityQueries';
import { CommunityRoutes } from '../core/communityRoutes';
import { pageStatus } from './settingsRules';

interface LeadingRowProps extends Pick<RowProps, 'title' | 'subtitle' | 'last'> {
  icon: LucideIcon;
  /** The screen that the row opens. */
  to: string | null;
}

/**
 * The icon is renamed with a capital because JSX takes lower-case names for built-in elements. The
 * other props are spread first, so the icon, the handler and the chevron set here win. A null `to`
 * removes handler and chevron together, so a row never looks as if it led somewhere when it does
 * not.
 */
const LeadingRow = ({ icon: Icon, to, ...row }: LeadingRowProps) => (
  <Row
    {...row}
    icon={<Icon size={18} color={colors.text} />}
    onPress={to === null ? undefined : () => router.push(to as Href)}
    right={to !== null && <ChevronRight size={18} color={colors.textFaint} />}
  />
);

const IDENTITY =
  'Profil fotoğrafın, adın ve @kullanıcı adın Mesajlar kimliğinle aynıdır. Gerçek adın Toplulukta gösterilmez.';

/** The community's other settings, each on its own screen. */
export function SettingsSections({ me: { requests, page } }: { me: CommunityMe }) {
  // The count of waiting requests is part of the subtitle: 3 reads '3 bekleyen istek', and 0 has a
  // sentence of its own. A user without a business page gets no section for it.
  return (
    <>
      <Section title="Kimlik" footer={IDENTITY}>
        <LeadingRow icon={User} title="Profilim (fotoğraf, ad, kullanıcı adı)" to="/profil" />
        <LeadingRow icon={Award} title="Rozetlerim ve vitrin" to="/rozetlerim" last />
      </Section>
      <Section title="Topluluk">
        <LeadingRow icon={Bookmark} title="Kaydedilenler" subtitle="Yalnızca sen görürsün" to={CommunityRoutes.saved} />
        <LeadingRow icon={FileText} title="Taslaklar" subtitle="Yalnızca sen görürsün" to={CommunityRoutes.drafts} />
        <LeadingRow
          icon={UserPlus}
          title="Takip istekleri"
          subtitle={requests > 0 ? `${requests} bekleyen istek` : 'Bekleyen istek yok'}
          to={CommunityRoutes.requests}
        />
        <LeadingRow
          icon={Bell}
          title="Bildirim ayarları"
          subtitle="Takip, beğeni, yorum, bahsetme ve işletme duyuruları"
          to="/bildirim-ayarlari"
          last
        />
      </Section>
      {page && <OwnPage page={page} />}
      <SafetySection />
    </>
  );
}

/**
 * Only a published page can be opened from here. With any other status, such as draft or hidden,
 * the row still shows name and status but cannot be pressed.
 */
const OwnPage = ({ page }: { page: OwnCommunityPage }) => (
  <Section
    title="İşletme sayfası"
    footer="İşletme sayfası web panelinde (Topluluk sayfası) yönetilir; burada yalnızca görüntülenir."
  >
    <LeadingRow
      icon={Store}
      title={page.name}
      subtitle={pageStatus(page)}
      to={page.status === 'published' ? CommunityRoutes.page(page.slug) : null}
      last
    />
  </Section>
);

/**
 * `openWebPage` reports by its result whether the page opened, and a false one becomes a toast.
 * The row does not wait for this, hence the `void` at the call.
 */
async function openTakedown(address: string): Promise<void> {
  if (!(await openWebPage(address))) toast.error('Açılamadı');
}

function SafetySection() {
  // Undefined until the configuration has loaded, and the row is left out until then. The row
  // above takes over `last` in the meantime, so the section has exactly one last row either way.
  const takedown = useCommunityConfig().data?.takedown_url;
  return (
    <Section title="Güvenlik ve yasal">
      <LeadingRow icon={Ban} title="Engellediklerim" subtitle="Mesajlar → Profilim bölümünden yönetilir" to="/profil" />
      <LeadingRow
        icon={Flag}
        title="Bildirimlerim"
        subtitle="Gönderdiğin bildirimlerin durumu"
        to="/bildirimlerim"
        last={!takedown}
      />
      {takedown ? (
        <Row
          icon={<ExternalLink size={18} color={colors.text} />}
          title="İçerik kaldırma talebi"
          subtitle="Hukuka aykırı bir içerik için yasal başvuru"
          onPress={() => void openTakedown(takedown)}
          last
        />
      ) : null}
    </Section>
  );
}
