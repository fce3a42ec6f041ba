/*
 * Lists people for one of three purposes, chosen by the address: followers, followed accounts, or
 * those who like a post. The screen turns the parameters into a kind and a subject, and the list
 * inside the gate uses that pair both as its cache key and to pick the endpoint. On the user's own
 * follower list each row also gets a button to remove that follower, and removed ids are filtered
 * out locally.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityUser, Cursor, UserPage } from '@/api/records/community';
import { Lock, UserMinus, Users } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { EmptyState, Header, IconButton, ListSkeleton } from '@/ui/uiKit';
import { confirmRemoveFollower } from '../core/communityActions';
import { CK, type PeopleKind, useCommunityList, useCommunityMe } from '../core/communityCore';
import { CommunityGate } from '../core/communityGate';
import { PagedList, RowFollow, UserRow } from '../core/communityKit';

const STALE_MS = 15_000;

const TITLES: Record<PeopleKind, string> = {
  takip: 'Takip edilenler',
  takipciler: 'Takipçiler',
  begenenler: 'Beğenenler',
};
const NOBODY: Record<PeopleKind, string> = {
  takip: 'Henüz kimseyi takip etmiyor.',
  takipciler: 'Henüz takipçi yok.',
  begenenler: 'Bu gönderiyi henüz kimse beğenmedi.',
};

/**
 * A missing or unknown value falls back to the followers, so TITLES and NOBODY are always asked
 * for a kind they have.
 */
const kindOf = (asked: string | undefined): PeopleKind =>
  asked === 'takip' || asked === 'begenenler' ? asked : 'takipciler';

/** Followers, those whom somebody follows, or those who like a post. */
export default function Kisiler() {
  const { tur, u = '', gonderi } = useLocalSearchParams<{ tur?: string; u?: string; gonderi?: string }>();
  const kind = kindOf(tur);
  // Likes belong to a post, so the username is neither shown nor used for them. The id comes from
  // "gonderi": "42" gives 42, while a missing or non-numeric value gives 0.
  const isOfPost = kind === 'begenenler';
  return (
    <View style={layout.screen}>
      <Header title={TITLES[kind]} subtitle={!isOfPost && u ? `@${u}` : undefined} />
      <CommunityGate loading={<ListSkeleton />}>
        <People kind={kind} of={isOfPost ? Number(gonderi) || 0 : u} />
      </CommunityGate>
    </View>
  );
}

interface PeopleProps {
  kind: PeopleKind;
  /** A username, or for "begenenler" a post's id. */
  of: string | number;
}

/**
 * The subject is converted to what each endpoint takes, a number for likes and a string for the
 * other two. The signal is passed on so that a dropped query can cancel its request.
 */
function fetchPeople({ kind, of }: PeopleProps, cursor: Cursor, signal: AbortSignal): Promise<UserPage> {
  const { community } = getApi();
  if (kind === 'begenenler') return community.likes(Number(of), cursor, { signal });
  return kind === 'takip'
    ? community.following(String(of), cursor, { signal })
    : community.followers(String(of), cursor, { signal });
}

const keyOf = ({ id }: CommunityUser) => String(id);

function People({ kind, of }: PeopleProps) {
  const list = useCommunityList(
    CK.people(kind, of),
    (cursor, signal) => fetchPeople({ kind, of }, cursor, signal),
    ({ users }) => users,
    { staleTime: STALE_MS },
  );
  const { items, firstPage, isPending } = list;
  const ownName = useCommunityMe().data?.profile.username;
  // Names are compared without regard to case, so "Ece" in the address matches "ece". It stays
  // false for an empty name and until the user's own profile has loaded, which keeps the remove
  // button hidden.
  const isOwn = kind === 'takipciler' && Boolean(of) && String(of).toLowerCase() === ownName?.toLowerCase();
  // An answer that was under way may still hold them.
  const [removed, setRemoved] = useState<ReadonlySet<number>>(new Set());
  // The id is added to a copy of the set, since React would skip the render if the same set came
  // back. The row goes when confirmRemoveFollower calls back, not at the press.
  const remove = (user: CommunityUser) =>
    confirmRemoveFollower(user, () => setRemoved((before) => new Set(before).add(user.id)));

  if (isPending) return <ListSkeleton />;
  // A locked first page shows no rows, whatever items holds, so the list falls to its empty view.
  return (
    <PagedList
      list={list}
      data={firstPage?.locked ? [] : items.filter(({ id }) => !removed.has(id))}
      keyExtractor={keyOf}
      renderItem={({ item }) => (
        <UserRow
          u={item}
          right={
            <View style={styles.buttons}>
              <RowFollow u={item} />
              {isOwn && (
                <IconButton label={`${item.name} takipçilerinden çıkar`} onPress={() => remove(item)}>
                  <UserMinus size={20} color={colors.textMuted} />
                </IconButton>
              )}
            </View>
          }
        />
      )}
      empty={<Nobody kind={kind} isLocked={firstPage?.locked} />}
    />
  );
}

/**
 * Before a first page exists isLocked is undefined, which counts as not locked.
 */
const Nobody = ({ kind, isLocked }: { kind: PeopleKind; isLocked: boolean | undefined }) =>
  isLocked ? (
    <EmptyState
      icon={<Lock size={30} color={colors.textMuted} />}
      title="Bu hesap gizli"
      text="Listeyi görmek için hesabı takip etmen gerekir."
    />
  ) : (
    <EmptyState icon={<Users size={30} color={colors.textMuted} />} title="Henüz kimse yok" text={NOBODY[kind]} />
  );

const styles = StyleSheet.create({
  buttons: { ...layout.row, gap: 4 },
});
