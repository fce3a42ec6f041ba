/*
 * Lists the people waiting to follow the user and lets each request be accepted or declined. A row
 * sends its answer through decide and reports the outcome to the list, which keeps it by request
 * id and hands it back as the row's decision. The answered row then shows a text in place of its
 * buttons until a refresh succeeds. An answer also updates the unread count and refreshes the
 * other cached data that it affects.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { FollowRequest } from '@/api/records/community';
import { useChange } from '@/services/useChange';
import { useNow } from '@/services/useNow';
import { UserPlus } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout } from '@/ui/theme';
import { Button, EmptyState, Header, haptic, ListSkeleton } from '@/ui/uiKit';
import { CK, refresh, reportWriteError, useCommunityList } from '../core/communityCore';
import { communityErrorKind } from '../core/communityErrors';
import { shortAgo } from '../core/communityFigures';
import { CommunityGate } from '../core/communityGate';
import { PagedList, UserRow } from '../core/communityKit';
import { useCommunityUnread } from '../core/communityStores';
import { type Decision, decide } from './requestDecisions';

const STALE_MS = 5000;

/** Those who want to follow the user. */
export default function TakipIstekleri() {
  return (
    <View style={layout.screen}>
      <Header title="Takip istekleri" />
      <CommunityGate loading={<ListSkeleton rows={6} />}>
        <Requests />
      </CommunityGate>
    </View>
  );
}

/**
 * Replaced by a copy at each change, so that React sees a new value. Each copy starts from the
 * latest map, so two answers that finish close together are both kept.
 */
type Decisions = ReadonlyMap<number, Decision>;

const keyOf = ({ id }: FollowRequest) => String(id);

function Requests() {
  const list = useCommunityList(
    CK.requests,
    (cursor, signal) => getApi().community.followRequests(cursor, { signal }),
    ({ requests }) => requests,
    { staleTime: STALE_MS },
  );
  // Answered requests stay in the list until it is fetched anew.
  const [decisions, setDecisions] = useState<Decisions>(new Map());
  // The marks are dropped only after a refresh that succeeded. Clearing them after a failed one
  // would put the buttons back on requests already answered.
  const fetchAnew = async () => {
    if (await list.refresh()) setDecisions(new Map());
  };

  if (list.isPending) return <ListSkeleton rows={6} />;
  return (
    <PagedList
      list={list}
      keyExtractor={keyOf}
      renderItem={({ item }) => (
        // Its own key, too: a row that is used for the next request would take its running answer along.
        <RequestRow
          key={item.id}
          request={item}
          decision={decisions.get(item.id)}
          onDecided={(decision) => setDecisions((before) => new Map(before).set(item.id, decision))}
        />
      )}
      fetchAnew={() => [fetchAnew()]}
      empty={
        <EmptyState
          icon={<UserPlus size={30} color={colors.textMuted} />}
          title="Bekleyen istek yok"
          text="Hesabın gizliyse, seni takip etmek isteyenler burada görünür."
        />
      }
    />
  );
}

const DECIDED: Record<Decision, string> = { accepted: 'Artık seni takip ediyor', declined: 'İstek silindi' };

interface RequestRowProps {
  request: FollowRequest;
  decision: Decision | undefined;
  onDecided: (decision: Decision) => void;
}

function RequestRow({ request, decision, onDecided }: RequestRowProps) {
  const { user, created_at } = request;
  // Worked out through useNow rather than once, because the text depends on the current time.
  const age = useNow(() => shortAgo(created_at));
  // Each row has its own change, so a running answer blocks the buttons of that row and no other.
  const answer = useChange({
    repeatable: true,
    send: (decision: Decision) => decide(request, decision),
    // "waiting" is what decide returned: { requests: 2 } when two are left, or {} when an earlier
    // attempt had already answered and the number is not known.
    done(waiting, decision) {
      haptic.success();
      onDecided(decision);
      useCommunityUnread.getState().set(waiting);
      // CK.requests is not named here, so the answered row can stay in place with its mark.
      for (const key of [CK.me, CK.allPeople, CK.notifications]) refresh(key);
    },
    // A request that is gone can no longer be answered, so the list is fetched anew to let its row
    // go. The error is reported in either case.
    failed(error) {
      if (communityErrorKind(error) === 'gone') refresh(CK.requests);
      return reportWriteError(error);
    },
  });
  // Builds the props that both buttons share. The wheel shows only on the button whose decision is
  // being sent, while both are disabled, so one request cannot get two answers at once.
  const button = (title: string, decision: Decision) => ({
    title,
    size: 'md' as const,
    loading: answer.input === decision,
    disabled: answer.busy,
    onPress: () => answer.run(decision),
  });
  return (
    <View>
      <UserRow
        u={user}
        subtitle={decision ? DECIDED[decision] : age}
        right={
          decision ? null : (
            <View style={styles.buttons}>
              <Button {...button('Onayla', 'accepted')} style={styles.accept} />
              <Button {...button('Sil', 'declined')} variant="secondary" style={styles.decline} />
            </View>
          )
        }
      />
      {/* The way to the person's profile takes the place of the buttons. */}
      {decision && <TapShield />}
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { ...layout.row, gap: 8 },
  accept: { minWidth: 84 },
  decline: { minWidth: 60 },
});
