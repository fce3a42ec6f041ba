import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { currentHome } from '@/api/accountHooks';
import { FitText } from '@/platform/fitText';
import { ChevronLeft } from '../icons';
import { colors, layout, space, type } from '../theme';
import { IconButton } from './IconButton';

export interface HeaderProps {
  title?: string;
  /** A text is shown in two lines at most; other content is drawn as given. */
  subtitle?: ReactNode;
  back?: boolean;
  /** Icon buttons, whose touch area reaches to the edge of the screen. */
  right?: ReactNode;
  /** A button with an outline of its own. It ends where the page below does, or moves under a title that needs room. */
  action?: ReactNode;
  onBack?: () => void;
  large?: boolean;
  /** Replaces title and subtitle. */
  children?: ReactNode;
}

const SIDE = 8;
/** Back button and the longest word of a title, in plain letters. */
const BACK_ROOM = 42;
const WORD_ROOM = 92;

function goBack(): void {
  if (router.canGoBack()) router.back();
  else router.replace(currentHome());
}

export function Header({
  title,
  subtitle,
  back = true,
  right,
  action,
  onBack = goBack,
  large = false,
  children,
}: HeaderProps) {
  const { top } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      <View style={[styles.row, action ? styles.wrapping : null]}>
        <View style={[styles.lead, action ? { flexBasis: BACK_ROOM + WORD_ROOM * fontScale } : null]}>
          {back && (
            <IconButton label="Geri" onPress={onBack}>
              <ChevronLeft size={26} color={colors.text} />
            </IconButton>
          )}
          <View style={[layout.fill, { marginLeft: back ? 2 : 6 }]}>
            {children ?? (
              <>
                {title ? <Title text={title} large={large} /> : null}
                {typeof subtitle === 'string' ? (
                  <Text numberOfLines={2} style={styles.subtitle}>
                    {subtitle}
                  </Text>
                ) : (
                  subtitle
                )}
              </>
            )}
          </View>
        </View>
        {right ? <View style={styles.right}>{right}</View> : null}
        {action ? <View style={styles.action}>{action}</View> : null}
      </View>
    </View>
  );
}

const Title = ({ text, large }: { text: string; large: boolean }) =>
  large ? (
    <FitText role="heading" style={type.display}>
      {text}
    </FitText>
  ) : (
    <Text role="heading" numberOfLines={2} style={styles.title}>
      {text}
    </Text>
  );

const styles = StyleSheet.create({
  bar: { paddingHorizontal: SIDE, paddingBottom: 8 },
  row: { ...layout.row, minHeight: 48 },
  wrapping: { flexWrap: 'wrap', rowGap: 4 },
  lead: { ...layout.row, flex: 1 },
  title: { ...type.heading, fontSize: 18 },
  subtitle: { ...type.caption, marginTop: 1 },
  right: { ...layout.row, gap: 2 },
  action: { marginLeft: SIDE, marginRight: space.lg - SIDE },
});
