/*
 * Shows the community's rows, buttons, post cards, gates and list endings with invented records.
 * People and posts are built once when the module loads, and the own record is put into the query
 * cache so that the restriction banner has something to read. The component itself only measures
 * its width, which the cards and skeletons need as a number.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ApiError } from '@/api/errors';
import {
  type CommunityMe,
  type CommunityPost,
  type CommunityUser,
  communityPost,
  type FollowState,
  type MusicTrack,
} from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { AgeGate } from '@/community/core/AgeGate';
import { CK } from '@/community/core/communityCore';
import { AgeRestricted, CommunityOff, RestrictionBanner } from '@/community/core/communityGate';
import {
  FeedSkeleton,
  GridSkeleton,
  ListFooter,
  RowFollow,
  SmallFollowButton,
  UserRow,
} from '@/community/core/communityKit';
import { MusicChip } from '@/community/core/music/musicPicker';
import { PostCard } from '@/community/core/post/postCard';
import { Frame, Specimen } from '../parts';

export const title = 'Topluluk';

/**
 * A single unbroken word, used as a name and within a caption, to show whether rows and cards keep
 * their shape.
 */
const LONG = 'Muvaffakiyetsizleştiricileştiriveremeyebileceklerimizdenmişsinizcesine';

/**
 * Between them these cover verified and private accounts and the three follow states; the last one
 * leaves `following` out altogether. The first is also the author of the posts below.
 */
const people: CommunityUser[] = [
  { id: 91, username: 'ece', name: 'Ece Şahin', verified: true, following: 'none' },
  { id: 92, username: 'gizem', name: 'Gizem Arslan', is_private: true, following: 'pending' },
  { id: 93, username: 'uzun', name: LONG, verified: true, is_private: true, following: 'active' },
  { id: 94, username: 'deniz', name: 'Deniz Aksoy' },
];

/**
 * A list at rest, with just the fields handed to ListFooter. The samples at the end of the page
 * switch on one condition each: loading, a failed next page, and a finished list with its closing
 * text.
 */
const LIST = { isFetchingNextPage: false, isFetchNextPageError: false, error: null, fetchNextPage: async () => {} };

const STATES: FollowState[] = ['none', 'pending', 'active'];

// The banner reads the own record, which nobody fetches here.
const restricted = { until: '2100-05-01T12:30:00Z', note: 'Topluluk kurallarına aykırı yorumlar.' };
// Runs when the module loads, and so before the banner first renders. The cast is needed because
// only `restricted` is given; the year 2100 keeps the restriction in the future.
queryClient.setQueryData(CK.me, { restricted } as CommunityMe);

const song: MusicTrack = { provider: 'spotify', id: '1', title: 'Gülpembe', artist: 'Barış Manço', url: '', embed: '' };

/**
 * What the three samples of the user's own posts have in common.
 */
const OWN: Partial<CommunityPost> = { is_mine: true, views_count: 120, saves_count: 4 };
/**
 * The keys become the headings of the specimens, the values are what sets each post apart from a
 * plain one.
 */
const posts = Object.entries<Partial<CommunityPost>>({
  'Şarkı, yer ve gizli metin': {
    music: song,
    place: { id: 1, label: 'Moda Sahili', name: 'Moda Sahili', mirelo: {} },
    caption: `Bu sahile *her sabah* inen var mı? ||Yarın sürpriz var.|| #moda ${LONG}`,
    liked: true,
    likes_count: 12_345,
    comments_count: 33,
    can_repost: true,
  },
  'İşletme duyurusu': { page: { name: 'Moda Kahve', slug: 'moda-kahve', verified: true }, saved: true },
  Taslak: { ...OWN, status: 'draft' },
  'Yalnızca kendisine': { ...OWN, visibility: 'private', edited_at: '2026-05-01T12:30:00Z' },
  İncelemede: { ...OWN, status: 'hidden', comments_enabled: false },
}).map(([name, fields], index) => {
  const base = { id: index + 1, author: people[0], caption: 'Fotoğrafsız, kısa bir not.', comments_enabled: true };
  // communityPost turns the common base into a full record, and the sample's fields are laid over
  // it afterwards, so they reach the card exactly as written above. The ids run from 1 to 5.
  return { name, post: { ...communityPost({ ...base, created_at: '2026-05-01T12:00:00Z' })!, ...fields } };
});

export default function CommunitySection() {
  // Stays 0 until the first layout reports a width. The cards get 32 less, for the padding of 16
  // on either side of a Specimen: 390 leaves 358. The skeletons stand outside a Specimen and take
  // the full width.
  const [width, setWidth] = useState(0);
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Specimen name="Kişiler">
        <Frame>
          {people.map((user) => (
            <UserRow key={user.id} u={user} right={<RowFollow u={user} />} />
          ))}
        </Frame>
      </Specimen>
      <Specimen name="Takip düğmeleri" row>
        {STATES.map((state) => (
          <SmallFollowButton key={state} state={state} followedBy onPress={() => {}} />
        ))}
        <SmallFollowButton state="none" busy onPress={() => {}} />
      </Specimen>
      {posts.map(({ name, post }) => (
        <Specimen key={name} name={name}>
          <PostCard post={post} width={width - 32} />
        </Specimen>
      ))}
      <Specimen name="Gönderinin şarkısı">
        <MusicChip music={null} onPick={() => {}} onClear={() => {}} />
        <MusicChip music={song} onPick={() => {}} onClear={() => {}} />
      </Specimen>
      <Specimen name="Kısıtlı hesap">
        <RestrictionBanner />
      </Specimen>
      <Specimen name="Doğum yılı">
        <Frame height={520}>
          <AgeGate minAge={16} />
        </Frame>
      </Specimen>
      <Specimen name="Kapalı">
        <Frame>
          <CommunityOff />
          <AgeRestricted minAge={16} />
        </Frame>
      </Specimen>
      <Specimen name="Liste sonu">
        <ListFooter list={{ ...LIST, isFetchingNextPage: true }} />
        <ListFooter list={{ ...LIST, isFetchNextPageError: true, error: new ApiError('', 0, 'network') }} />
        <ListFooter list={LIST} endText="Hepsi bu kadar" />
      </Specimen>
      <FeedSkeleton width={width} count={1} />
      <GridSkeleton width={width} />
    </View>
  );
}
