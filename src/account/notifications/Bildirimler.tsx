/*
 * Picks the notifications screen by account: the personal one if usePersonal says so, otherwise
 * the team's.
 */
import { usePersonal } from '@/api/accountHooks';
import { PersonalNotifications } from './PersonalNotifications';
import { TeamNotifications } from './TeamNotifications';

export default function Bildirimler() {
  return usePersonal() ? <PersonalNotifications /> : <TeamNotifications />;
}
