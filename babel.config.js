const directIcons = require('./scripts/directIcons');
const lazyImports = require('./scripts/lazyImports');

// A phone rebuilds worklets from their text, on a second thread. A browser runs them as they are, so the text would
// only make its download longer.
const forBrowsers = { omitNativeOnlyData: true, substituteWebPlatformChecks: true };

module.exports = (api) => {
  const web = api.caller((caller) => caller?.platform === 'web');
  // Tests run without the bundler.
  const bundled = api.caller((caller) => caller?.supportsStaticESM === true);
  return {
    presets: [['babel-preset-expo', { web: { worklets: false, reanimated: false } }]],
    plugins: [
      directIcons,
      ...(web ? [['react-native-worklets/plugin', forBrowsers]] : []),
      ...(web && bundled ? [lazyImports] : []),
    ],
  };
};
