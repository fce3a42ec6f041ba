import * as SplashScreen from 'expo-splash-screen';

// Showing and hiding fail when the splash screen is already gone.
const ignore = () => {};

export async function holdSplash(): Promise<void> {
  await SplashScreen.preventAutoHideAsync().catch(ignore);
}

export async function hideSplash(): Promise<void> {
  await SplashScreen.hideAsync().catch(ignore);
}
