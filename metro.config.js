const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Tests lie beside the code they test and must never reach a bundle.
// Only the project's own build folders are closed: packages have folders of these names too.
const built = new RegExp(`^${RegExp.escape(__dirname)}[\\\\/](dist|android|test-results)[\\\\/]`);
config.resolver.blockList = [/\.test\.tsx?$/, built];
config.resolver.assetExts.push('wav');
// In a browser a module runs when it is first used, not when the app starts.
config.transformer.getTransformOptions = async (_entries, { platform }) => ({
  transform: { experimentalImportSupport: true, inlineRequires: platform === 'web' },
});

module.exports = config;
