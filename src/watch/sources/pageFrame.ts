import { scriptJson } from './playerMessages';

// What every page has: sending to the app, and fetching a script. A script with an integrity value runs only if it is
// exactly the one that we know.
const FRAME = `
const post = (message) => { try { ReactNativeWebView.postMessage(JSON.stringify(message)); } catch {} };
function load(src, then, otherwise = then, integrity = '') {
  const script = document.createElement('script');
  if (integrity) Object.assign(script, { integrity, crossOrigin: 'anonymous' });
  Object.assign(script, { src, onload: then, onerror: otherwise });
  document.head.append(script);
}
`;

const STYLE = `html,body{margin:0;height:100%;background:#000;overflow:hidden}
#box{display:block;width:100%;height:100%;border:0}`;

/** A player's page. The values are constants of its script. */
export function pageOf(body: string, script: string, values: Record<string, unknown>): string {
  const constants = Object.entries(values).map(([name, value]) => `const ${name} = ${scriptJson(value)};`);
  return `<!doctype html><html><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1,maximum-scale=1,user-scalable=no">
<meta name="referrer" content="strict-origin-when-cross-origin"><style>${STYLE}</style></head>
<body>${body}<script>{${constants.join('')}${FRAME}${script}}</script></body></html>`;
}
