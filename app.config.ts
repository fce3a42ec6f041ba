import type { ExpoConfig } from 'expo/config';
import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidManifest,
  withMainActivity,
  withMainApplication,
} from 'expo/config-plugins';

// A release names its own addresses here; the fallbacks lead nowhere on purpose.
const server = process.env.MIRELO_SERVER ?? 'https://mirelo.example';
const site = process.env.MIRELO_SITE ?? server;
const { protocol, hostname } = new URL(site);
/** Where newer script bundles come from. Without it the app is only renewed by installing it anew. */
const updates = process.env.MIRELO_UPDATES;

if (updates && !updates.startsWith('https://')) throw new Error('MIRELO_UPDATES: code is only fetched over https.');

const GROUND = '#08080a';

/** Pages of the web site that are screens of the app. The others, such as legal texts, stay with the browser. */
const SITE_PAGES = [
  { path: '/mesajlar' },
  ...['/t/', '/alan/', '/sohbet/', '/topluluk', '/@'].map((pathPrefix) => ({ pathPrefix })),
];

const config: ExpoConfig = {
  name: 'Mirelo',
  slug: 'mirelo',
  scheme: 'mirelo',
  version: '2.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'dark',
  backgroundColor: GROUND,
  platforms: ['android', 'web'],
  icon: './assets/icon.png',
  // A bundle runs only in the version that it was made for. The app asks for new ones by itself.
  runtimeVersion: { policy: 'appVersion' },
  updates: updates ? { url: updates, checkAutomatically: 'ON_ERROR_RECOVERY' } : { enabled: false },
  android: {
    package: 'com.mirelo.app',
    versionCode: 200,
    // Of what a backup takes, nothing is of use on another phone, and the session must not get there.
    allowBackup: false,
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: GROUND },
    permissions: [
      'android.permission.CAMERA',
      'android.permission.RECORD_AUDIO',
      'android.permission.MODIFY_AUDIO_SETTINGS',
      'android.permission.POST_NOTIFICATIONS',
      'android.permission.VIBRATE',
      // Calls are heard in a wireless headset, and the phone stays awake for them.
      'android.permission.BLUETOOTH',
      'android.permission.BLUETOOTH_CONNECT',
      'android.permission.WAKE_LOCK',
      // A call goes on while the app is in the background. Since Android 14 the phone ends an app that does so without
      // the permission for each thing that it uses there.
      'android.permission.FOREGROUND_SERVICE',
      'android.permission.FOREGROUND_SERVICE_MICROPHONE',
      'android.permission.FOREGROUND_SERVICE_CAMERA',
      'android.permission.FOREGROUND_SERVICE_MEDIA_PROJECTION',
    ],
    // Packages ask for these on behalf of features that this app has not.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW', 'android.permission.READ_EXTERNAL_STORAGE'],
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: SITE_PAGES.map((page) => ({ scheme: protocol.replace(':', ''), host: hostname, ...page })),
      },
    ],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/favicon.png', lang: 'tr' },
  plugins: [
    // Without the router's own page that lists all routes.
    ['expo-router', { sitemap: false }],
    'expo-secure-store',
    ['expo-audio', { enableBackgroundPlayback: false }],
    'expo-image-picker',
    'expo-system-ui',
    ['expo-splash-screen', { image: './assets/splash.png', imageWidth: 128, backgroundColor: GROUND }],
    // A server in the shop's own network has no certificate.
    ['expo-build-properties', { android: { usesCleartextTraffic: true } }],
  ],
  experiments: { reactCompiler: true, chunking: { mode: 'granular' } },
  extra: { server, site, versionCode: 200 },
};

/** A phone begins the app's screen anew, and loses what is open on it, when something changes that is not named here. */
const TAKEN_IN_PLACE = ['fontScale', 'locale', 'layoutDirection', 'navigation'];

const withSteadyScreen: ConfigPlugin = (app) =>
  withAndroidManifest(app, (mod) => {
    // The app is Turkish on every phone. One that is set to Arabic would turn each screen from right to left.
    AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults).$['android:supportsRtl'] = 'false';
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults).$;
    const known = activity['android:configChanges']?.split('|') ?? [];
    activity['android:configChanges'] = [...new Set([...known, ...TAKEN_IN_PLACE])].join('|');
    return mod;
  });

/** Puts code into a generated file, each piece in front of a place that the file has once. */
function withCode(mod: { modResults: { contents: string } }, pieces: Record<string, string>): void {
  for (const [place, code] of Object.entries(pieces)) {
    const parts = mod.modResults.contents.split(place);
    if (parts.length !== 2) throw new Error(`The generated code has no single "${place}".`);
    mod.modResults.contents = parts.join(code + place);
  }
}

/** Opens the link that was tapped last, and only once. */
const withNewestLink: ConfigPlugin = (app) =>
  withMainActivity(app, (mod) => {
    withCode(mod, {
      'import android.os.Build\n': 'import android.content.Intent\n',
      '  override fun onCreate(': `  override fun onNewIntent(intent: Intent) {
    // Scripts that are still starting hear of no new link, but ask for this one.
    setIntent(intent)
    super.onNewIntent(intent)
  }

`,
      '    super.onCreate(': `    // An app that Android has ended begins anew with the link that once opened it.
    val isAgain = savedInstanceState != null || (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (isAgain) intent.data = null
`,
    });
    return mod;
  });

/**
 * Notices when a connection has not survived the phone's sleep or a change of networks, sends no change twice, and keeps
 * no copies of what the server has answered: they would outlive the session.
 */
const withLivingLine: ConfigPlugin = (app) =>
  withMainApplication(app, (mod) => {
    withCode(mod, {
      'import com.facebook.react.defaults.': 'import com.facebook.react.modules.network.OkHttpClientProvider\n',
      'import expo.modules.ApplicationLifecycleDispatcher\n':
        'import java.util.concurrent.TimeUnit\nimport okhttp3.RequestBody\nimport okhttp3.RequestBody.Companion.toRequestBody\nimport okio.BufferedSink\n',
      '    loadReactNative(this)\n': `    // Without it, each request would go on waiting for a dead connection, for minutes. A ping that has to wait behind an
    // upload on a slow line gets its time.
    OkHttpClientProvider.setOkHttpClientFactory {
      OkHttpClientProvider.createClientBuilder()
        .pingInterval(30, TimeUnit.SECONDS)
        // By itself it sends again what went out over a connection that broke. The server may have made a change already,
        // and would answer that it cannot be made: that goes out once. Without any repeating, nobody would get past an
        // address of the server that cannot be reached.
        .addInterceptor { chain ->
          val request = chain.request()
          val body = request.body ?: "".toRequestBody()
          val once = object : RequestBody() {
            override fun contentType() = body.contentType()
            override fun contentLength() = body.contentLength()
            override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
            override fun isOneShot() = true
          }
          val isReading = request.method == "GET" || request.method == "HEAD"
          val answer = chain.proceed(if (isReading) request else request.newBuilder().method(request.method, once).build())
          // Only to the address to which the server refers it, a change goes out again.
          val isReferred = answer.code == 307 || answer.code == 308
          if (isReferred) answer.close()
          if (isReferred) chain.proceed(request) else answer
        }
        .build()
    }
`,
    });
    return mod;
  });

export default withLivingLine(withNewestLink(withSteadyScreen(config)));
