/**
 * In a browser, a module runs when something of it is first used, if that is imported by name. This does the same for
 * default imports, for those that a file only hands on, and for `import * as`.
 */
module.exports = ({ types }) => {
  const isDefault = (name) => (name.name ?? name.value) === 'default';

  /** The bundler's own function that loads this part of an import; null for what it loads late by itself. */
  function loaderOf(part) {
    if (types.isImportNamespaceSpecifier(part)) return '_$$_IMPORT_ALL';
    if (types.isExportNamespaceSpecifier(part) || part.importKind === 'type' || part.exportKind === 'type') return null;
    if (types.isImportDefaultSpecifier(part)) return '_$$_IMPORT_DEFAULT';
    return isDefault(part.imported ?? part.local) ? '_$$_IMPORT_DEFAULT' : null;
  }

  function change(path) {
    const { node, scope } = path;
    if (!node.source || !node.specifiers || node.importKind === 'type' || node.exportKind === 'type') return;
    const parts = node.specifiers.filter(loaderOf);
    if (!parts.length) return;
    const changed = parts.flatMap((part) => {
      const local = part.exported ? scope.generateUidIdentifier(part.exported.name) : part.local;
      const load = types.callExpression(types.identifier(loaderOf(part)), [types.cloneNode(node.source)]);
      // Some packages have a second copy for `require`. The bundler tells the two by the place of the import.
      load.loc = node.loc;
      const constant = types.variableDeclaration('const', [types.variableDeclarator(local, load)]);
      if (!part.exported) return constant;
      return [constant, types.exportNamedDeclaration(null, [types.exportSpecifier(local, part.exported)])];
    });
    const others = node.specifiers.filter((part) => !parts.includes(part));
    path.replaceWithMultiple(others.length ? [...changed, { ...node, specifiers: others }] : changed);
  }

  // At the end, when the packages' own plugins have seen the imports as they were.
  return { visitor: { Program: { exit: (program) => program.get('body').forEach(change) } } };
};
