import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { type NodePath, parseSync, types as t, traverse } from '@babel/core';

// A phone runs worklets on its UI thread, where every function they call has to be a worklet, too. Otherwise the app
// ends there. A browser runs them as they are and shows nothing of it.

const ON_UI = /^use(AnimatedStyle|AnimatedProps|AnimatedReaction|AnimatedScrollHandler|DerivedValue|FrameCallback)$/;
const GESTURE = /^use\w+Gesture$/;

const trees = new Map<string, NodePath<t.Program>>();

function programOf(file: string): NodePath<t.Program> {
  let program = trees.get(file);
  if (!program) {
    const parserOpts = { plugins: ['typescript' as const, 'jsx' as const] };
    const tree = parseSync(readFileSync(file, 'utf8'), {
      filename: file,
      configFile: false,
      babelrc: false,
      parserOpts,
    });
    traverse(tree!, {
      Program(path) {
        program = path;
        path.stop();
      },
    });
    trees.set(file, program!);
  }
  return program!;
}

/** The file of this app that an import leads to on a phone. */
function fileOf(source: string, from: string): string | undefined {
  if (!/^(\.|@\/)/.test(source)) return undefined;
  const path = source.startsWith('@/') ? join('src', source.slice(2)) : join(dirname(from), source);
  return [`${path}.ts`, `${path}.tsx`].find((file) => existsSync(file));
}

const isMarked = (node: t.Node | null | undefined): boolean =>
  t.isFunction(node) &&
  t.isBlockStatement(node.body) &&
  node.body.directives.some(({ value }) => value.value === 'worklet');

/** Whether the function of this name may be called on the UI thread, as far as its file tells. */
function isWorklet(path: NodePath, name: string, file: string): boolean {
  const binding = path.scope.getBinding(name);
  if (!binding) return true;
  const { node, parent } = binding.path;
  if (t.isImportDeclaration(parent)) {
    const target = fileOf(parent.source.value, file);
    if (!target) return true;
    return t.isImportSpecifier(node) && handsOnWorklet(target, t.isIdentifier(node.imported) ? node.imported.name : '');
  }
  if (t.isFunctionDeclaration(node)) return isMarked(node);
  if (!t.isVariableDeclarator(node) || !t.isIdentifier(node.id)) return true;
  return t.isFunction(node.init) ? isMarked(node.init) : true;
}

function isImported(path: NodePath, name: string, file: string): boolean {
  const from = path.scope.getBinding(name)?.path.parent;
  return t.isImportDeclaration(from) && fileOf(from.source.value, file) !== undefined;
}

function handsOnWorklet(file: string, name: string): boolean {
  const program = programOf(file);
  if (program.scope.hasOwnBinding(name)) return isWorklet(program, name, file);
  return program.node.body.some((line) => {
    if (!t.isExportAllDeclaration(line) && !(t.isExportNamedDeclaration(line) && line.source)) return false;
    const target = fileOf(line.source!.value, file);
    const own = t.isExportNamedDeclaration(line) ? originOf(line, name) : name;
    return target !== undefined && own !== undefined && handsOnWorklet(target, own);
  });
}

/** What `export { own as name } from …` hands on. */
function originOf({ specifiers }: t.ExportNamedDeclaration, name: string): string | undefined {
  const one = specifiers.find(({ exported }) => t.isIdentifier(exported, { name }));
  return t.isExportSpecifier(one) ? one.local.name : undefined;
}

function runsOnUi(path: NodePath<t.Function>): boolean {
  const { parent } = path;
  const name = t.isVariableDeclarator(parent) && t.isIdentifier(parent.id) ? parent.id.name : '';
  const uses = path.parentPath?.scope.getBinding(name)?.referencePaths ?? [];
  return isMarked(path.node) || [path, ...uses].some(isHandedOver);
}

/** Whether a function stands where the packages take one over to the UI thread. */
function isHandedOver({ parentPath }: NodePath): boolean {
  const call = parentPath?.isObjectProperty() ? parentPath.parentPath?.parentPath : parentPath;
  if (!call?.isCallExpression() || !t.isIdentifier(call.node.callee)) return false;
  const { name } = call.node.callee;
  const [first] = call.node.arguments;
  const staysHere = t.isObjectExpression(first) && first.properties.some((one) => isNamed(one, 'disableReanimated'));
  return ON_UI.test(name) || (GESTURE.test(name) && !staysHere);
}

const isNamed = (one: t.Node, name: string) => t.isObjectProperty(one) && t.isIdentifier(one.key, { name });

/** Calls that would end the app on a phone. */
function strayCalls(file: string): string[] {
  const found = new Set<string>();
  programOf(file).traverse({
    Function(path) {
      if (!runsOnUi(path)) return;
      path.traverse({
        CallExpression(call) {
          const { callee, loc } = call.node;
          // Of an object that another file hands on, no function can be called there.
          if (
            t.isMemberExpression(callee) &&
            t.isIdentifier(callee.object) &&
            isImported(call, callee.object.name, file)
          )
            found.add(`${file}:${loc?.start.line} ${callee.object.name}`);
          if (!t.isIdentifier(callee) || isWorklet(call, callee.name, file)) return;
          // What is written inside a worklet belongs to it.
          if (call.scope.getBinding(callee.name)?.path.findParent((parent) => parent === path)) return;
          found.add(`${file}:${loc?.start.line} ${callee.name}`);
        },
      });
    },
  });
  return [...found];
}

test('what moves on a phone’s UI thread calls nothing that stays on the other', () => {
  const files = globSync('src/**/*.{ts,tsx}').filter(
    (file) => !/\.(test|web)\./.test(file) && /reanimated|gesture-handler|'worklet'/.test(readFileSync(file, 'utf8')),
  );
  expect(files.length).toBeGreaterThan(50);
  expect(files.flatMap(strayCalls)).toEqual([]);
});
