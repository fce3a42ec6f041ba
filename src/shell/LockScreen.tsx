import { StyleSheet, View } from 'react-native';
import { unregisterPush } from '@/account/core/pushRegistration';
import { getApi } from '@/api/apiFactory';
import { type SessionLock, useSession } from '@/api/sessionStore';
import { isLive, useCall } from '@/calls/core/callStore';
import { groupBusy, useGroupCall } from '@/calls/core/groupCallStore';
import { leaveCalls } from '@/calls/core/loadCalls';
import { FullScreenNotice } from '@/ui/FullScreenNotice';
import { Download, PhoneOff } from '@/ui/icons';
import { NewVersionButton } from '@/ui/NewVersionButton';
import { colors } from '@/ui/theme';
import { Button } from '@/ui/uiKit';

const ignore = () => {};

function signOut(): void {
  // Don't wait for the requests: the server refuses this version anyway.
  unregisterPush().catch(ignore);
  getApi().logout().catch(ignore);
  useSession.getState().signOut().catch(ignore);
}

/** Covers the whole app while the server refuses its version. */
export function LockScreen({ lock }: { lock: SessionLock }) {
  const isCalled = useCall(({ phase }) => isLive(phase) && phase !== 'incoming');
  const isInGroup = useGroupCall(({ phase }) => groupBusy(phase));
  return (
    <View style={StyleSheet.absoluteFill}>
      <FullScreenNotice icon={Download} tint={colors.brand} title="Güncelleme gerekli" text={lock.message} top={40}>
        {(isCalled || isInGroup) && (
          <Button
            title="Bitir"
            variant="danger"
            icon={<PhoneOff size={18} color={colors.white} />}
            onPress={leaveCalls}
          />
        )}
        <NewVersionButton />
        <Button title="Çıkış yap" variant="ghost" onPress={signOut} />
      </FullScreenNotice>
    </View>
  );
}
