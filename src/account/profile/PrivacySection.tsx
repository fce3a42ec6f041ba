/*
 * Shows the privacy settings of the profile as rows that save on their own, without a common save
 * button. An audience row opens a sheet of choices, and a switch row sends the opposite of the
 * last wanted value. The rows display what the profile prop holds, so they move only when the
 * server's answer has been applied to it. Each row has its own change object and therefore its own
 * wheel, but the changes share one order.
 */
import { usePersonal } from '@/api/accountHooks';
import type { Audience, ChatProfile } from '@/api/records/people';
import { useProConfig } from '@/chat/engine/config/proChatSettings';
import { actionSheet } from '@/ui/actionSheets';
import { ChevronRight } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Row, Section } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { audienceLabel, audienceOf, audiencesFor } from './audiences';
import { useProfileChange } from './useProfileChange';

export function PrivacySection({ profile }: { profile: ChatProfile }) {
  const personal = usePersonal();
  // False also while no config is there. The row for read receipts is then the last of the
  // section.
  const hasAssistant = useProConfig()?.kio.available === true;
  return (
    <Section title="Gizlilik">
      <AudienceRow profile={profile} field="allow_requests" title="Kimler mesaj isteği gönderebilir" />
      <AudienceRow profile={profile} field="about_visibility" title="Hakkımda'yı kimler görebilir" />
      {!personal && (
        <SwitchRow
          profile={profile}
          field="show_business"
          title="İşletme adımı göster"
          subtitle="Başka işletmelerden bakanlar işletmenizi görür"
        />
      )}
      <SwitchRow
        profile={profile}
        field="show_last_seen"
        title="Son görülme ve çevrimiçi"
        subtitle="Kapatırsanız siz de başkalarınınkini görmezsiniz"
      />
      <SwitchRow
        profile={profile}
        last={!hasAssistant}
        field="read_receipts"
        title="Okundu bilgisi"
        subtitle="Kapatırsanız siz de başkalarının okuduğunu görmezsiniz (gruplar dahil)"
      />
      {hasAssistant && (
        <SwitchRow
          profile={profile}
          last
          field="kio_opt_in"
          title="Kio (yapay zekâ) sohbet izni"
          subtitle="Özetle / çevir / yazıya çevir yalnızca istenince çalışır; isimler gizlenir, çıktı saklanmaz"
        />
      )}
    </Section>
  );
}

const Sending = () => <Wheel size="small" color={colors.textMuted} aria-label="Kaydediliyor" />;

interface AudienceRowProps {
  profile: ChatProfile;
  /**
   * The name doubles as the key in the request, so it must be a field of both the profile and its
   * changes.
   */
  field: 'allow_requests' | 'about_visibility';
  title: string;
}

function AudienceRow({ profile, field, title }: AudienceRowProps) {
  // A personal account that still has 'business' stored sees 'nobody' as its label and as the
  // chosen option. The stored value itself changes only when an option is tapped.
  const personal = usePersonal();
  const change = useProfileChange();
  const choose = (value: Audience) => change.run({ [field]: value });
  return (
    <Row
      title={title}
      subtitle={audienceLabel(profile[field], personal)}
      right={change.busy ? <Sending /> : <ChevronRight size={18} color={colors.textFaint} />}
      onPress={() =>
        actionSheet.show({
          title: `${title}?`,
          options: audiencesFor(personal).map(([value, label]) => ({
            label,
            chosen: value === audienceOf(profile[field], personal),
            onPress: () => choose(value),
          })),
        })
      }
    />
  );
}

interface SwitchRowProps {
  profile: ChatProfile;
  field: 'show_business' | 'show_last_seen' | 'read_receipts' | 'kio_opt_in';
  title: string;
  subtitle: string;
  last?: boolean;
}

/** Moves when the server has answered. There is no switch for a field that the server does not know. */
function SwitchRow({ profile, field, title, subtitle, last }: SwitchRowProps) {
  const change = useProfileChange();
  // This return has to stay below the hook, which must run on each render. Only undefined hides
  // the row; null shows it as off.
  if (profile[field] === undefined) return null;
  // With the switch on, the first tap sends false. The switch still stands on, but the pending
  // input now says false, so a second tap sends true and not false again.
  const on = profile[field] === true;
  // Whoever taps again before the answer takes the first tap back.
  const wanted = change.input ? change.input[field] === true : on;
  return (
    <Row
      title={title}
      subtitle={subtitle}
      last={last}
      on={on}
      right={change.busy && <Sending />}
      onPress={() => change.run({ [field]: !wanted })}
    />
  );
}
