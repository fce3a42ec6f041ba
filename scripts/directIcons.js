const { readFileSync } = require('node:fs');
const { dirname, resolve } = require('node:path');

const ICONS = resolve(__dirname, '../src/ui/icons');

/** The module of each icon, by the name under which `ui/icons.ts` hands it on. */
const modules = new Map(
  [...readFileSync(`${ICONS}.ts`, 'utf8').matchAll(/\{ default as (\w+) \} from '(.+)'/g)].map(([, name, module]) => [
    name,
    module,
  ]),
);

const isIcons = (source, file) =>
  source === '@/ui/icons' || (source.startsWith('.') && resolve(dirname(file), source) === ICONS);

/**
 * Lets each file import its icons from their own modules instead of `ui/icons.ts`. Through that file, the first icon
 * on a screen would load and run the modules of all others.
 */
module.exports = ({ types }) => ({
  visitor: {
    ImportDeclaration(path, { filename }) {
      const { source, specifiers, importKind } = path.node;
      if (importKind === 'type' || !isIcons(source.value, filename)) return;
      const direct = specifiers.filter((one) => one.importKind !== 'type' && modules.has(one.imported?.name));
      if (!direct.length) return;
      path.insertBefore(
        direct.map(({ imported, local }) =>
          types.importDeclaration(
            [types.importDefaultSpecifier(types.identifier(local.name))],
            types.stringLiteral(modules.get(imported.name)),
          ),
        ),
      );
      const others = specifiers.filter((one) => !direct.includes(one));
      if (others.length) path.node.specifiers = others;
      else path.remove();
    },
  },
});
