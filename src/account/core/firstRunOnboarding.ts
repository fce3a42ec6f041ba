import { router, useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { usePersonal } from '@/api/accountHooks';
import type { ChatProfile } from '@/api/records/people';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { pendingInvite } from '@/services/inviteStore';
import { useMyProfile } from './ownProfile';

const OPENS_AFTER_MS = 350;

type Completeness = Pick<ChatProfile, 'confirmed' | 'avatar'>;

/** Whether a profile still lacks its chosen username or its photo. */
const needsOnboarding = (profile: Completeness | null | undefined): boolean =>
  Boolean(profile && !(profile.confirmed && profile.avatar));

/** The welcome step comes once for each account on each server. */
function doneKey(): string | null {
  const { server, me } = useSession.getState();
  return me ? `onboarding.done.${server}.${me.user.id}` : null;
}

export function markOnboardingDone(): void {
  const key = doneKey();
  if (key) kv.set(key, '1');
}

/** Marks the step as done. True only the first time, for whoever then opens it. */
function takeFirstRun(): boolean {
  const key = doneKey();
  if (!key || kv.getString(key) === '1') return false;
  kv.set(key, '1');
  return true;
}

/** Leads a new personal account to the welcome step. An invitation comes first: the step waits for the way back. */
export function useFirstRunOnboarding(): void {
  const personal = usePersonal();
  const { data: profile } = useMyProfile(personal);
  const isFocused = useIsFocused();
  /** The profile for which the step is about to open: the effect may be started again before it does. */
  const opening = useRef<ChatProfile | null>(null);

  useEffect(() => {
    if (!personal || !profile || !needsOnboarding(profile)) return;
    if (!isFocused || pendingInvite()) return;
    if (opening.current !== profile && !takeFirstRun()) return;
    opening.current = profile;
    const timer = setTimeout(() => {
      opening.current = null;
      router.push('/hosgeldin');
    }, OPENS_AFTER_MS);
    return () => clearTimeout(timer);
  }, [personal, profile, isFocused]);
}
