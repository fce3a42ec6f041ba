// An app of one empty page: what the framework and its router cost by themselves.
import { cpSync, existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { getConfig } from 'expo/config';
import { bundle } from './build.ts';

const FOLDER = 'dist/emptyPage';
export const EMPTY_TEXT = 'Boş sayfa';

// The builder finds the packages in the folders above.
const METRO = `const { resolve } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');
const config = getDefaultConfig(__dirname);
config.watchFolders = [resolve('../../node_modules')];
const { getTransformOptions, minifierConfig } = require('../../metro.config.js').transformer;
Object.assign(config.transformer, { getTransformOptions, minifierConfig });
module.exports = config;
`;

const SOURCES = {
  'src/app/_layout.tsx': `import { Stack } from 'expo-router';
export default () => <Stack screenOptions={{ headerShown: false }} />;
`,
  'src/app/index.tsx': `import { Text } from 'react-native';
export default () => <Text>${EMPTY_TEXT}</Text>;
`,
};

/** Builds it as the app is built, with the same packages, unless it is there. Gives the folder of the built page. */
export function buildEmptyPage(): string {
  const built = join(FOLDER, 'web');
  if (existsSync(join(built, 'index.html'))) return built;
  rmSync(FOLDER, { recursive: true, force: true });
  mkdirSync(join(FOLDER, 'src/app'), { recursive: true });
  const { web, experiments, plugins = [] } = getConfig(process.cwd()).exp;
  const expo = {
    name: EMPTY_TEXT,
    slug: 'empty',
    platforms: ['web'],
    web: { ...web, favicon: undefined },
    plugins: plugins.filter((plugin) => plugin[0] === 'expo-router'),
    experiments,
  };
  const files = {
    ...SOURCES,
    'metro.config.js': METRO,
    'babel.config.js': "module.exports = require('../../babel.config.js');\n",
    'package.json': JSON.stringify({ name: 'empty-page', main: 'expo-router/entry' }),
    'app.json': JSON.stringify({ expo }),
  };
  for (const [name, text] of Object.entries(files)) writeFileSync(join(FOLDER, name), text);
  cpSync('public/index.html', join(FOLDER, 'public/index.html'));
  bundle(['export', '-p', 'web', '--output-dir', 'web'], FOLDER);
  return built;
}
