import { startTransition, use, useEffect, useState } from 'react';
import { useSession } from '@/api/sessionStore';
import { ViewOnceHost } from '@/chat/message/ViewOnceViewer';
import { AvatarViewerHost, closeAvatar } from '@/community/core/avatarViewer';
import { AnimatedSplash } from '@/opening/AnimatedSplash';
import { whenIdle } from '@/platform/whenIdle';
import { ScreenInFront } from '@/services/screenInFront';
import { ActionSheetHost, actionSheet } from '@/ui/actionSheets';
import { useBadgeSheet } from '@/ui/badges/badgeSheetStore';
import { RewardBurst } from '@/ui/rewards/RewardBurst';
import { TapShield } from '@/ui/TapShield';
import { MiniPlayerHost } from '@/watch/miniPlayer';
import { BackController } from './BackController';
import { BadgeSheet } from './BadgeSheetHost';
import { CallReturnPill } from './CallReturnPill';
import { LockScreen } from './LockScreen';
import { ToastHost } from './ToastHost';
import { UpdateHost } from './UpdateHost';

/** What the hosts show belongs to the screen on which it was opened. */
function closePanels(): void {
  actionSheet.hide();
  closeAvatar();
  useBadgeSheet.getState().close();
}

/** The hosts above all screens. Later ones are on top. Those that start out empty come once the first screen stands. */
export function GlobalHosts() {
  const signedIn = useSession((session) => Boolean(session.token));
  const lock = useSession((session) => (session.token ? session.lock : null));
  const open = signedIn && !lock;
  const screen = use(ScreenInFront);
  const [opening, setOpening] = useState(true);
  const [calm, setCalm] = useState(false);
  useEffect(() => whenIdle(() => startTransition(() => setCalm(true))), []);
  useEffect(() => closePanels, [screen]);
  return (
    <>
      <TapShield key={screen} />
      <BackController />
      {calm ? <LaterHosts open={open} /> : null}
      {lock ? <LockScreen lock={lock} /> : null}
      {opening ? <AnimatedSplash onFinish={() => setOpening(false)} /> : null}
    </>
  );
}

const LaterHosts = ({ open }: { open: boolean }) => (
  <>
    {open ? <CallReturnPill /> : null}
    <ToastHost />
    <BadgeSheet />
    <AvatarViewerHost />
    <ViewOnceHost />
    <ActionSheetHost />
    <RewardBurst />
    <UpdateHost />
    {open ? <MiniPlayerHost /> : null}
  </>
);
