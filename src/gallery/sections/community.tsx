import { useState } from 'react';
import { View } from 'react-native';
import type { CommunityMe, CommunityUser, FollowState } from '@/api/records/community';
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
import { Frame, Specimen } from '../parts';

export const title = 'Topluluk';

const LONG = 'Muvaffakiyetsizleştiricileştiriveremeyebileceklerimizdenmişsinizcesine';

const people: CommunityUser[] = [
  { id: 91, username: 'ece', name: 'Ece Şahin', verified: true, following: 'none' },
  { id: 92, username: 'gizem', name: 'Gizem Arslan', is_private: true, following: 'pending' },
  { id: 93, username: 'uzun', name: LONG, verified: true, is_private: true, following: 'active' },
  { id: 94, username: 'deniz', name: 'Deniz Aksoy' },
];

const STATES: FollowState[] = ['none', 'pending', 'active'];

// The banner reads the own record, which nobody fetches here.
const restricted = { until: '2100-05-01T12:30:00Z', note: 'Topluluk kurallarına aykırı yorumlar.' };
queryClient.setQueryData(CK.me, { restricted } as CommunityMe);

export default function CommunitySection() {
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
        <ListFooter loading />
        <ListFooter loading={false} end endText="Hepsi bu kadar" />
      </Specimen>
      <FeedSkeleton width={width} count={1} />
      <GridSkeleton width={width} />
    </View>
  );
}
