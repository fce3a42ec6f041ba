import { use, useEffect } from 'react';
import { useApk, useOta, wireUpdateChecks } from '@/services/appUpdates';
import { PathInFront } from '@/services/screenInFront';
import { ApkSheet } from './ApkSheet';
import { OtaSheet } from './OtaSheet';

/** Looks for updates while the app is open, and shows the prompt of one of them, but not over a call. */
export function UpdateHost() {
  const apk = useApk((state) => state.sheet);
  const ota = useOta((state) => state.sheet);
  const isCall = use(PathInFront).startsWith('/arama/');
  useEffect(wireUpdateChecks, []);
  if (isCall) return null;
  if (apk) return <ApkSheet />;
  return ota ? <OtaSheet /> : null;
}
