/*
 * Starts the first-run introduction and chooses between the personal and the team inbox.
 */
import { useFirstRunOnboarding } from '@/account/core/firstRunOnboarding';
import { usePersonal } from '@/api/accountHooks';
import { isPlatformOwner, useSession } from '@/api/sessionStore';
import { PersonalMessages } from './personal/PersonalMessages';
import { TeamMessages } from './TeamMessages';

export default function Mesajlar() {
  useFirstRunOnboarding();
  const personal = usePersonal();
  const platform = useSession(({ me }) => isPlatformOwner(me));
  // The owner of the platform gets the team's list even when the account is personal.
  return personal && !platform ? <PersonalMessages /> : <TeamMessages />;
}
