import { useEffect } from 'react';
import { useApk, useOta, wireUpdateChecks } from '@/services/appUpdates';
import { ApkSheet } from './ApkSheet';
import { OtaSheet } from './OtaSheet';

/** Looks for updates while the app is open, and shows the prompt of one of them. */
export function UpdateHost() {
  const apk = useApk((state) => state.sheet);
  const ota = useOta((state) => state.sheet);
  useEffect(wireUpdateChecks, []);
  if (apk) return <ApkSheet />;
  return ota ? <OtaSheet /> : null;
}
