import { getApi } from '@/api/apiFactory';
import type { ProfileChanges } from '@/api/records/people';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { applyMyProfile } from '../core/ownProfile';

/** Every change of the profile waits for the one before: each answer holds the whole record. */
export const PROFILE_ORDER = 'own profile';

/** Sends one field. What is shown changes with the server's answer. */
export const useProfileChange = () =>
  useChange({
    order: PROFILE_ORDER,
    repeatable: true,
    send: (changes: ProfileChanges) => getApi().updateProfile(changes),
    done(profile) {
      applyMyProfile(profile);
      haptic.success();
    },
    failure: 'Kaydedilemedi',
  });
