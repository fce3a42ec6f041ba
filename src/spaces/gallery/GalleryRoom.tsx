import type { RoomView, SpaceMessage } from '@/api/records/spaces';
import { ComingScreen } from '@/ui/ComingScreen';

export interface GalleryRoomProps {
  roomId: number;
  /** What the room's screen has fetched already: the best clips first. */
  initial: RoomView;
  /** Opens the menu of a clip. */
  onLongPress: (clip: SpaceMessage) => void;
}

/** Photos and clips that compete for votes. */
export function GalleryRoom(_props: GalleryRoomProps) {
  return <ComingScreen title="Galeri" />;
}
