const FILE = /[\\/]expo-router[\\/]build[\\/]fork[\\/]getStateFromPath\.js$/;
const NAME = 'prepareConfigResources';

/**
 * To read an address, the router makes, sorts and checks the patterns of all routes. At a start it does so four times,
 * mostly for the same place. This keeps the last result.
 */
module.exports = ({ template }) => {
  const keep = template.statements(`
    let kept;
    function ${NAME}(options, segments) {
      const place = segments?.join('/');
      if (!kept || kept.options !== options || kept.place !== place) {
        kept = { options, place, made: MAKE(options, segments) };
      }
      // Whoever reads an address may sort them anew.
      return { ...kept.made, configWithRegexes: [...kept.made.configWithRegexes] };
    }
  `);
  return {
    visitor: {
      Program(path, { filename }) {
        if (!FILE.test(filename ?? '')) return;
        const maker = path.node.body.find((one) => one.type === 'FunctionDeclaration' && one.id.name === NAME);
        if (!maker) throw new Error(`The router has no "${NAME}" any more: ${filename}`);
        const MAKE = path.scope.generateUidIdentifier(NAME);
        maker.id = MAKE;
        path.unshiftContainer('body', keep({ MAKE }));
      },
    },
  };
};
