import * as SplashScreen from 'expo-splash-screen';

// A splash screen that is already gone refuses both; the start goes on either way.
const ignore = () => {};

export async function holdSplash(): Promise<void> {
  await SplashScreen.preventAutoHideAsync().catch(ignore);
}

export async function hideSplash(): Promise<void> {
  await SplashScreen.hideAsync().catch(ignore);
}
