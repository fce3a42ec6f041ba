import { use, useEffect } from 'react';
import { isLive, useCall } from '@/calls/core/callStore';
import { groupBusy, useGroupCall } from '@/calls/core/groupCallStore';
import { useApk, useOta, wireUpdateChecks } from '@/services/appUpdates';
import { PathInFront } from '@/services/screenInFront';
import { webViewAvailable } from '@/watch/core/watchAvailability';
import { useWatch } from '@/watch/core/watchStore';
import { ApkSheet } from './ApkSheet';
import { OtaSheet } from './OtaSheet';

/** Whether a call, a voice room or a film would be cut short. */
function useIsTogether(): boolean {
  const path = use(PathInFront);
  const isCalled = useCall(({ phase }) => isLive(phase));
  const isInGroup = useGroupCall(({ phase }) => groupBusy(phase));
  const film = /^\/izle\/(-?\d+)/.exec(path)?.[1] ?? '';
  const isWatching = useWatch(({ mini, convs }) => mini !== null || Boolean(convs[film]?.session));
  // Without a player, the film itself asks for the update.
  return path.startsWith('/arama/') || isCalled || isInGroup || (isWatching && webViewAvailable());
}

/** Looks for updates while the app is open, and shows the prompt of one of them once it disturbs nobody. */
export function UpdateHost() {
  const apk = useApk((state) => state.sheet);
  const ota = useOta((state) => state.sheet);
  const isTogether = useIsTogether();
  useEffect(wireUpdateChecks, []);
  if (isTogether) return null;
  if (apk) return <ApkSheet />;
  return ota ? <OtaSheet /> : null;
}
