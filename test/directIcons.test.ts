import { transformSync } from '@babel/core';
import directIcons from '../scripts/directIcons';

const imports = (code: string, filename = `${process.cwd()}/src/chat/Screen.tsx`) =>
  transformSync(code, { filename, configFile: false, babelrc: false, plugins: [directIcons] })
    ?.code?.split('\n')
    .filter((line) => line.startsWith('import'));

test('a file imports its icons from their own modules, under its own names', () => {
  const direct = [
    "import Bell from 'lucide-react-native/icons/bell';",
    "import Close from 'lucide-react-native/icons/x';",
  ];
  const asWritten = direct.map((line) => line.replaceAll("'", '"'));
  expect(imports("import { Bell, X as Close } from '@/ui/icons';")).toEqual(asWritten);
  expect(imports("import { Bell, X as Close } from './icons';", `${process.cwd()}/src/ui/Chip.tsx`)).toEqual(asWritten);
});

test('other files called "icons" are left alone', () => {
  expect(imports("import { Bell } from './icons';")).toEqual(["import { Bell } from './icons';"]);
});
