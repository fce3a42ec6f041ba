const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Tests lie beside the code they test and must never reach a bundle.
// Only the project's own build folders are closed: packages have folders of these names too.
const built = new RegExp(`^${RegExp.escape(__dirname)}[\\\\/](dist|android|test-results)[\\\\/]`);
config.resolver.blockList = [/\.test\.tsx?$/, built];
config.resolver.assetExts.push('wav');
// Animations check the versions of their packages while the app is developed. No user has to load that.
const DEVELOPERS_CHECK = 'react-native-reanimated/scripts/validate-worklets-version';
// Tests of the phone's bundle open every screen by its address.
const LINKS = '@/shell/appLinks';
config.resolver.resolveRequest = (context, name, platform) => {
  if (name === DEVELOPERS_CHECK && !context.dev) return { type: 'empty' };
  const isReplaced = name === LINKS && Boolean(process.env.MIRELO_EVERY_LINK);
  return context.resolveRequest(context, isReplaced ? '@test/phone/everyLink' : name, platform);
};
// In a browser a module runs when it is first used, not when the app starts. A phone's engine, which compiles nothing
// while it runs, would pay for that each time it draws.
config.transformer.getTransformOptions = async (_entries, { platform }) => ({
  transform: { experimentalImportSupport: true, inlineRequires: platform === 'web' },
});

module.exports = config;
