/*
 * Opens an invitation by its code, shows what it leads to and lets the user join, go in or read as
 * a guest. Someone signed out is sent to the start, with the code kept as a pending invite so that
 * it can open after the sign-in. Once the server has answered for a code, the pending invite is
 * dropped. WaysIn does the joining, puts the new space into the cache and then replaces this
 * screen with it.
 */
import { useQuery } from '@tanstack/react-query';
import { type Href, router, useIsFocused, useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { errorMessage, isUnanswered } from '@/api/errors';
import type { SpaceHome, SpaceInvitePreview } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { safeBack } from '@/services/backNavigation';
import { dropPendingInvite, parseInvite, setPendingInvite } from '@/services/inviteStore';
import { useChange } from '@/services/useChange';
import { X } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Button, haptic, IconButton, LoadFailure, Skeleton } from '@/ui/uiKit';
import { BG, LINE } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { SK } from '../core/spaceRules';
import { GuestSheet } from './GuestSheet';
import { Invitation } from './Invitation';

/**
 * Replaces the screen, so going back from the space doesn't lead to the used invitation.
 */
const toSpace = (id: number) => router.replace(SpaceRoutes.home(id) as Href);

/** What an invitation leads to, and the way in. */
export default function InviteScreen() {
  // A missing code becomes an empty string, which keeps the query below disabled.
  const { code = '' } = useLocalSearchParams<{ code: string }>();
  const { top } = useSafeAreaInsets();
  const signedIn = useSession((session) => Boolean(session.token));
  const isFocused = useIsFocused();
  // The last code whose preview was loaded. It is a ref because only the sign-out effect reads it,
  // and a change needs no new render.
  const shownCode = useRef('');
  useEffect(() => {
    // Only the screen in front may redirect; one lying beneath waits until it has the focus again,
    // which runs the effect anew.
    if (signedIn || !isFocused) return;
    // The invitation opens again after the sign-in, unless it was shown already: somebody else may sign in next.
    const valid = parseInvite(code);
    // If a code was previewed and the user then signs out, it equals shownCode and isn't stored. A
    // code opened while signed out was not shown yet, so it is.
    if (valid && shownCode.current !== code) setPendingInvite(valid);
    router.replace('/');
  }, [signedIn, isFocused, code]);
  const [guest, setGuest] = useState(false);
  const { data, error, isError, isFetching, refetch } = useQuery({
    queryKey: SK.invite(code),
    queryFn: () => getApi().spaces.invitePreview(code),
    enabled: signedIn && code !== '',
    retry: false,
  });
  // A lost request says nothing about the invitation, so it is kept apart from a refusal: it
  // leaves the pending invite in place and offers another try.
  const isLost = isUnanswered(error);
  const isAnswered = Boolean(data) || (isError && !isLost);
  // A preview and a refusal both settle the matter. Without this, the pending invite would outlive
  // its use.
  useEffect(() => {
    if (isAnswered) dropPendingInvite(code);
  }, [isAnswered, code]);
  useEffect(() => {
    if (data) shownCode.current = code;
  }, [data, code]);

  // Only a lost request gets a retry button, because asking again would not mend a refused code.
  return (
    <View style={styles.screen}>
      <View style={[styles.top, { paddingTop: top + 8 }]}>
        <IconButton label="Kapat" tint="#1c1c21" onPress={safeBack}>
          <X size={21} color={colors.text} />
        </IconButton>
      </View>
      {data ? (
        <>
          <ScrollView style={layout.fill} contentContainerStyle={styles.body}>
            <Invitation preview={data} />
          </ScrollView>
          <WaysIn code={code} preview={data} onGuest={() => setGuest(true)} />
        </>
      ) : isError ? (
        <LoadFailure
          title="Davet açılamadı"
          text={
            isLost
              ? errorMessage(error)
              : `Bağlantı geçersiz, süresi dolmuş ya da topluluk kapatılmış olabilir. ${errorMessage(error)}`
          }
          onRetry={isLost ? () => void refetch() : undefined}
          busy={isFetching}
        />
      ) : (
        <View role="status" accessibilityLiveRegion="polite" aria-label="Davet açılıyor" style={styles.body}>
          <Skeleton width="60%" height={16} />
          <Skeleton width={64} height={64} radius={18} />
          <Skeleton width="75%" height={28} />
          <Skeleton height={120} radius={16} />
        </View>
      )}
      <GuestSheet code={code} visible={guest} onClose={() => setGuest(false)} />
    </View>
  );
}

interface WaysInProps {
  code: string;
  preview: SpaceInvitePreview;
  onGuest: () => void;
}

function WaysIn({ code, preview: { member, space_id }, onGuest }: WaysInProps) {
  const { bottom } = useSafeAreaInsets();
  const navigation = useNavigation();
  const join = useChange({
    repeatable: true,
    send: () => getApi().spaces.join(code),
    // The answer already holds the space's home, so it goes into the cache under that space's key
    // before the move there. The list of spaces is only marked stale.
    done(home: SpaceHome) {
      void queryClient.invalidateQueries({ queryKey: SK.list });
      queryClient.setQueryData(SK.home(home.space.id), home);
    },
    onScreen(home) {
      haptic.success();
      // The focus is read when the answer arrives: a user who has opened another screen meanwhile
      // isn't pulled away from it.
      if (navigation.isFocused()) toSpace(home.space.id);
    },
    failed: haptic.error,
    failure: 'Katılınamadı',
  });
  // A member whose preview names the space goes straight in without a request. Everybody else
  // joins first.
  const enter = () => {
    if (member && space_id) toSpace(space_id);
    else join.run();
  };
  return (
    <View style={[styles.ways, { paddingBottom: bottom + 12 }]}>
      <Button
        title={member ? 'Topluluğa git' : join.busy ? 'Katılınıyor…' : 'Katıl'}
        loading={join.busy}
        onPress={enter}
      />
      {member ? null : <Button title="Önce misafir olarak göz at" size="md" variant="ghost" onPress={onGuest} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  top: { alignItems: 'flex-end', paddingHorizontal: 16 },
  body: { gap: 18, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 24 },
  ways: { gap: 6, paddingHorizontal: 16, paddingTop: 12, borderTopWidth: 1, borderTopColor: LINE },
});
