/*
 * Builds the community's settings screen: a header, and behind the community gate one scrolling
 * column with the pictures, the profile form and the other settings. `Settings` reads the user's
 * own record once and hands it down, so all parts draw from the same data.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { layout, space } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { isFuture } from '../core/communityFigures';
import { CommunityGate, RestrictionBanner } from '../core/communityGate';
import { useCommunityMe } from '../core/communityQueries';
import { CoverPart } from './CoverPart';
import { PhotosPart } from './PhotosPart';
import { ProfileForm } from './ProfileForm';
import { SettingsSections } from './SettingsSections';

const COLUMN_MAX = 640;

/** The user's profile in the community, and the way to its other settings. */
export default function ToplulukAyarlari() {
  return (
    <View style={layout.screen}>
      <Header title="Topluluk ayarları" />
      <CommunityGate>
        <Settings />
      </CommunityGate>
    </View>
  );
}

function Settings() {
  const me = useCommunityMe().data;
  const { side } = useColumn(COLUMN_MAX);
  const { bottom } = useSafeAreaInsets();
  // The hooks stand above this return because React needs them in the same order on each render.
  if (!me) return null;
  const { profile } = me;
  // These values make up the form's key. The form copies the profile into its state only on mount,
  // so a changed value must give a new key to be seen. `JSON.stringify` keeps the values apart: a
  // null biography and one that reads 'null' give different keys.
  const { id, bio, website, is_private } = profile;
  return (
    <KeyboardScroll contentContainerStyle={{ paddingHorizontal: side, paddingBottom: bottom + space.xxl }}>
      <RestrictionBanner />
      <View style={styles.pictures}>
        <CoverPart profile={profile} />
        <PhotosPart profile={profile} />
      </View>
      <ProfileForm
        // A new picture leaves a half-written biography alone.
        key={JSON.stringify([id, bio, website, is_private])}
        profile={profile}
        isNew={isFuture(me.new_account_until)}
      />
      <SettingsSections me={me} />
    </KeyboardScroll>
  );
}

const styles = StyleSheet.create({
  pictures: { gap: space.xl, paddingHorizontal: space.lg, paddingTop: space.sm, paddingBottom: space.xl },
});
