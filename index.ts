function start(): void {
  require('@expo/metro-runtime');
  // Polyfills have to come before the app's modules.
  require('expo');
  // Starts loading the session and the first screen before the rest.
  require('@/shell/firstScreens');
  // Every start needs these two layouts, so they belong to the main bundle.
  require('@/app/_layout');
  require('@/app/(tabs)/_layout');
  require('expo-router/entry');
}

// When a package throws and catches an error, a browser reads the whole function anew in which it happened, and each
// one that called it. The outermost function of a bundle is the bundle, so nothing may start from there.
if (process.env.EXPO_OS === 'web') queueMicrotask(start);
else start();

/** Most starts show one of these screens: the main bundle has their code, too, and runs it when it is drawn. */
export const startScreens = () => [
  require('@/app/(tabs)/index'),
  require('@/app/(tabs)/mesajlar'),
  require('@/app/karsilama'),
  require('@/app/giris'),
];
