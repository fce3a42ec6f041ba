/*
 * Draws the part of the settings that concerns the app itself: effects, support, cached downloads,
 * server, legal page, updates, error logs and version. AppSection reads session and server config
 * and hands the offer of a new build to OfferRow, while the other rows keep their own state and
 * requests. There are two separate ways to update: OfferRow deals with a new build through useApk,
 * and UpdateRow with updates that come over the air through useOta.
 */
import { useQuery } from '@tanstack/react-query';
import { router, useNavigation } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import { appBuild } from '@/api/appConfig';
import { formatBytes } from '@/api/formatters';
import { legalAddress } from '@/api/legalAddress';
import { serverLabel } from '@/api/serverNames';
import { useSession } from '@/api/sessionStore';
import { cacheSize, clearCache } from '@/chat/engine/files/attachmentFiles';
import { openAddress } from '@/platform/links';
import { otaEnabled, runningUpdate, useApk, useOta } from '@/services/appUpdates';
import { toast } from '@/services/toastStore';
import { availableUpdate } from '@/services/updateRules';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { fx, setFxEnabled, useFxSettings } from '@/ui/effectsSetting';
import { Bug, Download, Gamepad2, Info, LifeBuoy, RefreshCw, Scale, Server, Trash2 } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Row, Section } from '@/ui/uiKit';
import { LinkRow } from './LinkRow';
import { versionLine } from './settingsTexts';
import { checkUpdates, useUpdateCheck } from './updateCheck';

const CONFIG_FRESH_MS = 3_600_000;

export function AppSection() {
  // False as well while nobody is known to be signed in, so the support row shows then.
  const ofPlatform = useSession(({ me }) => me?.user.platform_owner === true);
  const server = useSession((session) => session.server);
  const demo = useSession((session) => session.demo);
  // config stays undefined until the server has answered, and if it fails. The section is drawn
  // all the same, so whatever reads config has to cope without it.
  const { data: config } = useQuery({
    queryKey: ['config'],
    queryFn: () => getApi().config(),
    staleTime: CONFIG_FRESH_MS,
  });
  // Can be tapped before config is there; legalAddress then gets undefined as its third value and
  // has the server to go by.
  const openLegalPage = () =>
    openAddress(legalAddress('kvkk', server, config?.legal?.kvkk)).catch(() => toast.error('Sayfa açılamadı'));
  return (
    <Section title="Uygulama">
      <EffectsRow />
      {!ofPlatform && <SupportRow />}
      <DownloadsRow />
      <Row
        icon={<Server size={18} color={colors.text} />}
        title="Sunucu"
        subtitle={demo ? 'Tanıtım modu (sahte veri)' : serverLabel(server)}
      />
      <LinkRow icon={Scale} title="KVKK ve gizlilik" onPress={openLegalPage} />
      <OfferRow offer={availableUpdate(config?.app, appBuild, server)} />
      <UpdateRow />
      <LinkRow
        icon={Bug}
        title="Hata kayıtları"
        subtitle="Destek için uygulama hata kayıtlarını görün / paylaşın"
        to="/hata-kayitlari"
      />
      <Row
        icon={<Info size={18} color={colors.text} />}
        title="Sürüm"
        subtitle={versionLine(runningUpdate(), otaEnabled())}
        last
      />
    </Section>
  );
}

function EffectsRow() {
  const enabled = useFxSettings((settings) => settings.enabled);
  const flip = () => {
    // Comes before the sound, which goes by the setting as it stands at that moment. Turned round,
    // switching on would be silent and switching off would play.
    setFxEnabled(!enabled);
    // Plays only when the effects have just been turned on.
    fx.pop();
  };
  return (
    <Row
      icon={<Gamepad2 size={18} color={colors.text} />}
      title="Oyun efektleri"
      subtitle={
        enabled ? 'Gönderme, tepki ve rozet anlarında 8-bit sesler ve titreşim' : 'Kapalı — ses ve titreşim yok'
      }
      on={enabled}
      onPress={flip}
    />
  );
}

function SupportRow() {
  const navigation = useNavigation();
  // openSupport answers with the id of the conversation, which onScreen receives and puts into the
  // route.
  const support = useChange({
    send: () => getApi().openSupport(),
    onScreen(id) {
      // On a slow line the user may have gone elsewhere.
      if (navigation.isFocused()) router.push(`/sohbet/${id}`);
    },
    failure: 'Açılamadı',
  });
  return (
    <LinkRow
      icon={LifeBuoy}
      title="Mirelo Destek’e yaz"
      subtitle="Sorularınız için resmî destek"
      onPress={support.run}
    />
  );
}

const DOWNLOADS = ['downloads-size'];

function DownloadsRow() {
  // Reads as 0 until the size has been measured, which the subtitle shows as '0 KB' if formatBytes
  // returns nothing for it.
  const { data: size = 0, refetch } = useQuery({
    queryKey: DOWNLOADS,
    // A failed measurement counts as 0, so the row never has an error to show. With gcTime 0 the
    // result is dropped when the row goes, and coming back measures anew, since files may have
    // been downloaded in the meantime.
    queryFn: () => cacheSize().catch(() => 0),
    gcTime: 0,
  });
  const clear = useChange({
    send: clearCache,
    done: () => {
      toast.success('Önbellek temizlendi');
      return refetch();
    },
    // Measures after a failure too, because part of the files may have gone before the error.
    failed: () => refetch(),
    failure: 'Önbellek temizlenemedi',
  });
  return (
    <Row
      icon={<Trash2 size={18} color={colors.text} />}
      title="Önbelleği temizle"
      subtitle={`İndirilen ekler: ${formatBytes(size) || '0 KB'}`}
      onPress={clear.run}
    />
  );
}

/** A newer build of the whole app. */
function OfferRow({ offer }: { offer: ReturnType<typeof availableUpdate> }) {
  // The hook has to run before the early return, or the number of hooks would change when an offer
  // appears.
  const accent = useAccent();
  if (!offer) return null;
  return (
    <LinkRow
      icon={Download}
      tint={accent}
      title="Yeni sürüm var"
      titleStyle={{ color: accent }}
      subtitle={`Mirelo ${offer.version || 'yeni sürüm'} · uygulamanın içinden güncellemek için dokunun`}
      onPress={() => useApk.setState({ info: offer, sheet: true })}
    />
  );
}

function UpdateRow() {
  const checking = useUpdateCheck((check) => check.checking);
  const phase = useOta((ota) => ota.phase);
  // Decides what a tap does, whatever the subtitle says: a ready update opens its sheet, and
  // otherwise a check begins.
  const isReady = phase === 'ready';
  const state = () => {
    // Comes first, so a check that the user started is shown even when phase already says
    // something else. Either store can report a check: useUpdateCheck or useOta.
    if (checking || phase === 'checking') return 'Denetleniyor…';
    if (phase === 'downloading') return 'Güncelleme indiriliyor…';
    if (isReady) return 'Güncelleme hazır — uygulamak için dokunun';
    return 'Yeni sürümler kendiliğinden gelir; şimdi bakmak için dokunun';
  };
  return (
    <Row
      icon={<RefreshCw size={18} color={colors.text} />}
      title="Güncellemeleri denetle"
      subtitle={state()}
      onPress={() => (isReady ? useOta.setState({ sheet: true }) : void checkUpdates())}
    />
  );
}
