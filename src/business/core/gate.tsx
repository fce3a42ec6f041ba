/*
 * Decides what a business screen shows in place of its content when the account may not see it or
 * a load has failed. `ModuleGate` judges the access record before the content mounts, and
 * `QueryError` judges the error of a request afterwards. Both choose among the same full-page
 * notices, so a refusal looks alike whether the app or the server noticed it.
 */
import { router } from 'expo-router';
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { refreshMeSoon } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { CloudOff, Lock, Store } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button, EmptyState, LoadFailure } from '@/ui/uiKit';
import { type BizAccess, isEndpointMissing, isForbidden, isTenantRequiredError } from './bizAccessRules';
import { useBizAccess } from './bizHooks';

const ICON = 30;

/** Tells that the server is too old for this section; `compact` is for the list of sections. */
export function ServerUpdateNote({ compact = false }: { compact?: boolean }) {
  if (!compact) {
    return (
      <EmptyState
        icon={<CloudOff size={ICON} color={colors.textMuted} />}
        title="Sunucu güncellemesi bekleniyor"
        text="Bu bölüm sunucu güncellendiğinde açılacak. Şimdilik aynı işlemleri web panelden yapabilirsiniz."
      />
    );
  }
  return (
    <View style={styles.note}>
      <CloudOff size={22} color={colors.textMuted} />
      <View style={styles.noteText}>
        <Text style={type.bodyStrong}>Sunucu güncellemesi bekleniyor</Text>
        <Text style={type.small}>
          Bu bölümler sunucu güncellendiğinde açılacak. Şimdilik web paneli kullanabilirsiniz.
        </Text>
      </View>
    </View>
  );
}

export function NoAccess({
  text = 'Rolünüz bu bölümü görmeye izin vermiyor ya da modül işletmede kapalı. Yöneticinize danışın.',
}: {
  /**
   * The default text applies when the gate itself refuses; `QueryError` passes the server's own
   * message instead.
   */
  text?: string;
}) {
  // The phone may know an old role of the user: the section may be open by now.
  useEffect(() => refreshMeSoon(), []);
  return <EmptyState icon={<Lock size={ICON} color={colors.textMuted} />} title="Bu bölüm size kapalı" text={text} />;
}

export function PickTenant() {
  return (
    <EmptyState
      icon={<Store size={ICON} color={colors.textMuted} />}
      title="Önce bir işletme seçin"
      text="Platform sahibi olarak bu bölümü görmek için bir işletmeye girin."
      action={<Button title="İşletme seç" size="md" onPress={() => router.push('/isletme-sec')} />}
    />
  );
}

interface ModuleGateProps {
  allowed: (access: BizAccess) => boolean;
  children?: ReactNode;
}

/** Shows its content only to users with access. Keep the screen's header outside. */
export function ModuleGate({ allowed, children }: ModuleGateProps) {
  // Follows the account record in the session store, so the gate decides again whenever that
  // record changes, without a new visit to the screen.
  const access = useBizAccess();
  // The order counts: an owner without a tenant on an older server gets the update note, since
  // choosing a tenant wouldn't open the section.
  if (!access.v11) return <ServerUpdateNote />;
  if (access.needsTenant) return <PickTenant />;
  // The children mount only here. While the gate is closed their hooks don't run, so they start no
  // requests.
  return allowed(access) ? children : <NoAccess />;
}

interface QueryErrorProps {
  error: unknown;
  /**
   * Reaches only the general failure view; the other notices offer no retry.
   */
  onRetry?: () => void;
  /** The screen shows a single record: "not found" then means that it was deleted. */
  record?: boolean;
}

export function QueryError({ error, onRetry, record = false }: QueryErrorProps) {
  // Has to come before the check for missing rights: a 403 with the code 'tenant_required' would
  // otherwise end as a closed section instead of the tenant prompt.
  if (isTenantRequiredError(error)) return <PickTenant />;
  if (isForbidden(error)) return <NoAccess text={error.message} />;
  if (!isEndpointMissing(error)) {
    return <LoadFailure text={errorMessage(error)} onRetry={onRetry} />;
  }
  // From here on the server didn't know the address. For a list or section that means an older
  // server, while a single record may simply be gone, so a 404 reads differently with `record`.
  if (!record) return <ServerUpdateNote />;
  return (
    <EmptyState
      icon={<CloudOff size={ICON} color={colors.textMuted} />}
      title="Kayıt bulunamadı"
      text="Silinmiş, başka bir şubeye ait ya da artık görme yetkiniz yok."
    />
  );
}

/**
 * The named values follow the spreads on purpose, since later keys win over those of the shared
 * row and card styles.
 */
const styles = StyleSheet.create({
  note: { ...layout.row, ...layout.card, gap: space.md, padding: space.lg, borderRadius: radius.lg },
  noteText: { flex: 1, gap: 2 },
});
