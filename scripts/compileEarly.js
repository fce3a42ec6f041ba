const MODULE = /^__d\((function.*\}),((?:\d+|"[^"]*"),[[{].*)$/gm;

/** Which of a build's files a page runs at its start. */
const isFirst = ({ type, metadata }) => type === 'js' && metadata.isAsync !== true;

/**
 * A browser first only skims a function, and reads it properly when it runs. One in parentheses it reads properly at
 * once, which spares the modules of the start the first reading.
 */
module.exports = (serialize) =>
  async function compileEarly(...build) {
    const result = await serialize(...build);
    const { dev, platform } = build[2].transformOptions;
    if (dev || platform !== 'web' || !result.artifacts) return result;
    const artifacts = result.artifacts.map((file) =>
      isFirst(file) ? { ...file, source: file.source.replace(MODULE, '__d(($1),$2') } : file,
    );
    return { ...result, artifacts };
  };
