import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import { appVersion } from '@/api/appConfig';
import { formatBytes, formatNumber } from '@/api/formatters';
import { bundleUpdates } from '@/platform/updates';
import { installApk, laterApk, openInstallPermission, startApk, useApk } from '@/services/appUpdates';
import { progressRatio, type UpdateInfo } from '@/services/updateRules';
import { CircleAlert, Download, PackageCheck, ShieldCheck } from '@/ui/icons';
import { colors, gradients, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { Caption, Notes, Prompt, Tip } from './updatePromptParts';

/** Offers a new build of the app, downloads and installs it. */
export function ApkSheet() {
  const info = useApk((apk) => apk.info);
  const phase = useApk((apk) => apk.phase);
  if (!info) return null;
  const close = info.mandatory || phase === 'downloading' ? null : laterApk;
  return (
    <Prompt
      icon={Download}
      title="Yeni sürüm var"
      line={versionLine(info)}
      onClose={close}
      actions={
        <>
          <MainButton />
          {close && <Button title="Sonra" variant="ghost" onPress={close} />}
          {(phase === 'idle' || phase === 'error') && (
            <Caption
              text={
                bundleUpdates.isPage
                  ? 'Sayfa yeniden açılır ve kaldığınız yerden devam edersiniz.'
                  : 'Uygulamanın içinde iner; silip yeniden kurmanız gerekmez.'
              }
            />
          )}
        </>
      }
    >
      <Notes text={info.changelog ?? 'Yeni özellikler, hız ve güvenlik iyileştirmeleri.'} />
      <Progress />
    </Prompt>
  );
}

function versionLine({ version, apk }: UpdateInfo): string {
  const size = apk ? ` · ${formatNumber(apk.size / 1_048_576, 1)} MB` : '';
  return `Mirelo ${appVersion} → ${version || 'yeni sürüm'}${size}`;
}

/** The state of the update and the next step. */
function Progress() {
  const phase = useApk((apk) => apk.phase);
  const error = useApk((apk) => apk.error);
  switch (phase) {
    case 'downloading':
      return <DownloadBar />;
    case 'permission':
      return (
        <Tip
          icon={ShieldCheck}
          tint={colors.warning}
          text="Bir kerelik izin gerekiyor: açılan ekranda "
          strong="“Bu kaynaktan izin ver”"
          rest=" anahtarını açın ve geri dönün. Kurulum kendiliğinden devam eder."
        />
      );
    case 'ready':
    case 'installing':
      return (
        <Tip
          icon={PackageCheck}
          tint={colors.success}
          text="İndirildi ve doğrulandı. Android bir onay soracak: "
          strong="“Güncelle”"
          rest="ye dokunun. Uygulama eskisinin üstüne kurulur; verileriniz ve girişiniz korunur."
        />
      );
    default:
      return error ? <Tip icon={CircleAlert} tint={colors.danger} danger text={error} /> : null;
  }
}

function MainButton() {
  const phase = useApk((apk) => apk.phase);
  const error = useApk((apk) => apk.error);
  const mandatory = useApk((apk) => apk.info?.mandatory);
  switch (phase) {
    case 'downloading':
      return mandatory ? null : <Button title="Durdur" variant="secondary" onPress={laterApk} />;
    case 'permission':
      return <Button title="İzin ekranını aç" variant="brand" onPress={openInstallPermission} />;
    case 'ready':
    case 'installing':
      return (
        <Button
          title="Kur"
          variant="brand"
          icon={<PackageCheck size={18} color={colors.white} />}
          onPress={() => void installApk()}
        />
      );
    default:
      return (
        <Button
          title={error ? 'Yeniden dene' : 'Güncelle'}
          variant="brand"
          icon={<Download size={18} color={colors.white} />}
          onPress={() => void startApk()}
        />
      );
  }
}

const LEAST_PERCENT = 3;

function DownloadBar() {
  const received = useApk((apk) => apk.received);
  const total = useApk((apk) => apk.total);
  const ratio = progressRatio(received, total);
  const percent = ratio === null ? null : Math.round(ratio * 100);
  const sizes = `${formatBytes(received) || '0 KB'}${total > 0 ? ` / ${formatBytes(total)}` : ''}`;
  return (
    <View
      role="progressbar"
      aria-label="İndirme"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent ?? 0}
      style={styles.progress}
    >
      <View style={styles.track}>
        <LinearGradient
          colors={gradients.brand}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={[styles.bar, { width: `${Math.max(LEAST_PERCENT, (ratio ?? 0) * 100)}%` }]}
        />
      </View>
      <Text style={[type.small, styles.sizes]}>
        {percent === null ? '' : `%${percent} · `}
        {sizes} indiriliyor…
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  progress: { gap: 8 },
  track: { height: 8, borderRadius: 4, backgroundColor: colors.surface3, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
  sizes: { textAlign: 'center', fontVariant: ['tabular-nums'] },
});
