/*
 * Shows a skeleton until the request for an approximate position has finished, then a notice that
 * nearby posts are still to come. No posts are fetched here.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { MapPin } from '@/ui/icons';
import { EmptyState } from '@/ui/uiKit';
import { FeedSkeleton } from '../core/communityKit';
import { getApproxPosition } from './approxPosition';

interface NearbyProps {
  width: number;
  side: number;
  /** Covered at the top. */
  top: number;
  accent: string;
}

/** Posts from around here, which a later version of the app will show. */
export function Nearby({ width, side, top, accent }: NearbyProps) {
  // Only records that the request is done; the position itself is not kept.
  const [isAsked, setAsked] = useState(false);
  useEffect(() => {
    // The empty dependency list makes this run once per mount, so a new width or accent does not
    // ask again.
    void getApproxPosition().then(() => setAsked(true));
  }, []);

  if (!isAsked)
    return (
      <View style={{ paddingHorizontal: side, paddingTop: top }}>
        <FeedSkeleton width={width} />
      </View>
    );
  return (
    <View style={{ flex: 1, paddingTop: top }}>
      <EmptyState
        icon={<MapPin size={30} color={accent} />}
        title="Yakınında yakında burada"
        text="Yakınındaki gönderiler uygulamanın bir sonraki sürümüyle açılacak."
      />
    </View>
  );
}
