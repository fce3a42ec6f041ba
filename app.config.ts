import type { ExpoConfig } from 'expo/config';

// A release names its own addresses here; the fallbacks lead nowhere on purpose.
const server = process.env.MIRELO_SERVER ?? 'https://mirelo.example';
const site = process.env.MIRELO_SITE ?? server;

const config: ExpoConfig = {
  name: 'Mirelo',
  slug: 'mirelo',
  scheme: 'mirelo',
  version: '2.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'dark',
  backgroundColor: '#0b0b0f',
  platforms: ['android', 'web'],
  icon: './assets/icon.png',
  android: {
    package: 'com.mirelo.app',
    versionCode: 200,
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: '#0b0b0f' },
    permissions: [
      'android.permission.CAMERA',
      'android.permission.RECORD_AUDIO',
      'android.permission.MODIFY_AUDIO_SETTINGS',
      'android.permission.POST_NOTIFICATIONS',
    ],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/favicon.png', lang: 'tr' },
  plugins: [
    // Without the router's own page that lists all routes.
    ['expo-router', { sitemap: false }],
    'expo-secure-store',
    'expo-audio',
    'expo-image-picker',
    'expo-system-ui',
    'expo-splash-screen',
  ],
  experiments: { reactCompiler: true, chunking: { mode: 'granular' } },
  extra: { server, site, versionCode: 200 },
};

export default config;
