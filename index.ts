import '@expo/metro-runtime';
// Polyfills have to come before the app's modules.
import 'expo';
// Starts loading the first screen before the rest.
import '@/shell/firstScreens';
// Every start needs these two layouts, so they belong to the main bundle.
import '@/app/_layout';
import '@/app/(tabs)/_layout';
import 'expo-router/entry';

/** Most starts show one of these screens: the main bundle has their code, too, and runs it when it is drawn. */
export const startScreens = () => [
  require('@/app/(tabs)/index'),
  require('@/app/(tabs)/mesajlar'),
  require('@/app/karsilama'),
  require('@/app/giris'),
];
