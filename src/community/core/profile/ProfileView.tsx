import { ComingScreen } from '@/ui/ComingScreen';

export interface ProfileViewProps {
  username: string;
  /** It is the settings tab: there is nothing to go back to, and the gear opens the account's settings. */
  asTab?: boolean;
}

/** A member's profile. */
export function ProfileView(_props: ProfileViewProps) {
  return <ComingScreen title="Profil" />;
}
