const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Tests lie beside the code they test and must never reach a bundle.
// Only the project's own build folders are closed: packages have folders of these names too.
const built = new RegExp(`^${RegExp.escape(__dirname)}[\\\\/](dist|android|test-results)[\\\\/]`);
config.resolver.blockList = [/\.test\.tsx?$/, built];
config.resolver.assetExts.push('wav');

module.exports = config;
