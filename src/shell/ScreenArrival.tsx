import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { fetchScreens, isFetched } from '@/platform/screenFiles';
import { colors } from '@/ui/theme';
import { Header, LoadingWheel } from '@/ui/uiKit';

/** Nobody needs a wheel for what comes sooner. */
const LATE_MS = 400;

interface ScreenArrivalProps {
  /** The screen's route. */
  name: string;
  /** A tab has the other tabs instead. */
  back?: boolean;
  children: ReactNode;
}

/** Covers a screen with a wheel and the way back while its code is on its way, which a browser fetches by screen. */
export function ScreenArrival({ name, back, children }: ScreenArrivalProps) {
  const [isThere, setThere] = useState(() => isFetched(name));
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    if (isThere) return;
    const timer = setTimeout(setLate, LATE_MS, true);
    // What failed is told by the screen's own boundary.
    const end = () => setThere(true);
    fetchScreens([name]).then(end, end);
    return () => clearTimeout(timer);
  }, [name, isThere]);
  return (
    <>
      {children}
      {isLate && !isThere && (
        <View style={styles.cover}>
          <Header back={back} />
          <LoadingWheel />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({ cover: { ...StyleSheet.absoluteFill, backgroundColor: colors.bg } });
