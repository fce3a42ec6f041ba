// A phone rebuilds worklets from their text, on a second thread. A browser runs them as they are, so the text would
// only make its download longer.
const forBrowsers = { omitNativeOnlyData: true, substituteWebPlatformChecks: true };

module.exports = (api) => {
  const web = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', { web: { worklets: false, reanimated: false } }]],
    plugins: web ? [['react-native-worklets/plugin', forBrowsers]] : [],
  };
};
