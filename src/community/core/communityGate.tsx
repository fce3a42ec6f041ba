/*
 * Decides from the configuration and the own record whether the community's content may be shown,
 * and puts an explanation, a question for the age or a retry in its place when it may not. The
 * configuration comes first, and the own record is asked for only once it has arrived.
 * useGateState turns both queries into one value, which CommunityGate renders. The banner for
 * restricted accounts reads the same own record but does not close the gate.
 */
import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { currentHome } from '@/api/accountHooks';
import { getApi } from '@/api/apiFactory';
import type { CommunityMe } from '@/api/records/community';
import { useNow } from '@/services/useNow';
import { MessageCircle, ShieldAlert, ShieldOff, Sparkles } from '@/ui/icons';
import { colors, layout, radius, space } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner } from '@/ui/uiKit';
import { AgeGate } from './AgeGate';
import { useColumn } from './column';
import { communityErrorKind, communityErrorText } from './communityErrors';
import { isFuture } from './communityFigures';
import { isCommunityRefused, useCommunityConfig, useCommunityMe } from './communityQueries';
import { restrictedText } from './communityWrites';
import { FeedSkeleton } from './placeholders';

/**
 * Stands in until the configuration brings its own min_age.
 */
const MIN_AGE = 16;

interface CommunityGateProps {
  children: ReactNode;
  /** Shown while the gate cannot decide yet. */
  loading?: ReactNode;
  /** A header that belongs to `children`, shown above whatever takes their place. */
  chrome?: ReactNode;
}

/**
 * Stands in front of all content of the community. Content that has been open stays alive behind the gate when it
 * closes again, so that a check that fails in the background costs nobody a text, a picture or an upload.
 */
export function CommunityGate({ children, loading, chrome }: CommunityGateProps) {
  const state = useGateState();
  const isOpen = state === 'open';
  // Remembers that the gate has been open and is not set back while it is mounted. Setting it
  // during render makes React render again at once, and the condition keeps that from looping.
  const [wasOpen, setWasOpen] = useState(isOpen);
  if (isOpen && !wasOpen) setWasOpen(true);
  // The children keep their place in the tree whether the gate is open or closed; only the style
  // of the View around them changes. Rendering them in two separate branches would mount them anew
  // and lose what was typed.
  return (
    <>
      {!isOpen && chrome}
      {!isOpen && (state ?? loading ?? <GateSkeleton />)}
      {(isOpen || wasOpen) && <View style={isOpen ? styles.open : styles.closed}>{children}</View>}
    </>
  );
}

/** "open", what to show instead, or null while it cannot be told. */
function useGateState(): ReactNode {
  const config = useCommunityConfig();
  // Without data the community counts as offered, so the gate waits instead of flashing "closed"
  // during the first request.
  const isOffered = !config.data || (config.data.enabled && getApi().community.available);
  const isOff = !isOffered || isCommunityRefused(config.error);
  const me = useCommunityMe(!isOff && Boolean(config.data));
  const minAge = config.data?.min_age ?? MIN_AGE;

  // Has to come before the check for errors: a refused configuration is an error, too, but trying
  // again is no help there.
  if (isOff) return <CommunityOff />;
  // Also true when a refetch fails while older data is held, so a check in the background can
  // close an open gate.
  if (config.isError) {
    const text = communityErrorText(config.error, 'Topluluk bilgileri alınamadı.');
    return <ErrorBanner text={text} onRetry={() => void config.refetch()} />;
  }
  if (me.isError) {
    // Some failures are answers about the account: 'gone' means there is no own record, and the
    // two age kinds lead to the same screens as the fields of a record that did arrive.
    switch (communityErrorKind(me.error)) {
      case 'gone':
        return <CommunityOff />;
      case 'age_restricted':
        return <AgeRestricted minAge={minAge} />;
      case 'age_required':
        return <AgeGate minAge={minAge} />;
      default: {
        const text = communityErrorText(me.error, 'Topluluk açılamadı.');
        return <ErrorBanner text={text} onRetry={() => void me.refetch()} />;
      }
    }
  }
  // Null stands for "still loading" and lets CommunityGate fall back to its loading prop or the
  // skeleton.
  return me.data ? stateOfAge(me.data, minAge) : null;
}

/**
 * required is looked at before ok, so a record that has both set still asks for the year of birth.
 */
function stateOfAge({ age }: CommunityMe, minAge: number): ReactNode {
  if (age.required) return <AgeGate minAge={minAge} />;
  return age.ok ? 'open' : <AgeRestricted minAge={minAge} />;
}

/**
 * A component of its own, so that the hook for the column's width runs only while the skeleton is
 * shown.
 */
function GateSkeleton() {
  return <FeedSkeleton width={useColumn().width} />;
}

const toMessages = (open: () => void) => (
  <Button
    title="Mesajlar’a git"
    variant="secondary"
    size="md"
    icon={<MessageCircle size={18} color={colors.text} />}
    onPress={open}
  />
);

/** The server has no community, or has closed it. */
export function CommunityOff() {
  return (
    <EmptyState
      icon={<Sparkles size={30} color={colors.textMuted} />}
      title="Topluluk şu an kapalı"
      text="Bağlı olduğun sunucuda Mirelo Topluluk açık değil. Mesajlar’ı kullanmaya devam edebilirsin."
      action={toMessages(() => router.replace('/mesajlar'))}
    />
  );
}

export function AgeRestricted({ minAge }: { minAge: number }) {
  return (
    <EmptyState
      icon={<ShieldOff size={30} color={colors.textMuted} />}
      title="Topluluk şu an sana kapalı"
      text={`Topluluk ${minAge} yaş ve üzeri içindir. Mesajlar’ı kullanmaya devam edebilirsin.`}
      action={toMessages(() => router.replace(currentHome()))}
    />
  );
}

/** Tells a restricted account that it cannot write. */
export function RestrictionBanner() {
  const restricted = useCommunityMe().data?.restricted;
  // A restriction without an end is not over at any time. One with an end is over from that moment
  // on, and the banner goes away.
  const isOver = useNow((now) => Boolean(restricted?.until) && !isFuture(restricted?.until, now));
  if (!restricted || isOver) return null;
  return (
    <View role="alert" accessibilityLiveRegion="polite" style={styles.restriction}>
      <ShieldAlert size={20} color={colors.warning} />
      <Text style={styles.restrictionText}>{restrictedText(restricted)}</Text>
    </View>
  );
}

/**
 * "contents" lets the children lay out as if the View were not there, and "none" hides them while
 * they stay mounted.
 */
const styles = StyleSheet.create({
  open: { display: 'contents' },
  closed: { display: 'none' },
  restriction: {
    ...layout.row,
    gap: space.sm,
    margin: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.warningSoft,
  },
  restrictionText: { flex: 1, color: colors.warningText, fontSize: 13.5, lineHeight: 18 },
});
