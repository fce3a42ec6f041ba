const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Tests lie beside the code they test and must never reach a bundle.
config.resolver.blockList = [/\.test\.tsx?$/, /[\\/](dist|android|test-results)[\\/].*/];
config.resolver.assetExts.push('wav');

module.exports = config;
