// npm run server: the test server by hand, with the built app beside it when there is one.
import { existsSync } from 'node:fs';
import { PASSWORD, TestServer } from './testServer.ts';

const app = existsSync('dist/web/index.html') ? 'dist/web' : undefined;
const server = new TestServer({ app });
server.hire('cashier', 'Elif Tan');
server.hire('viewer', 'Selim Uçar');
server.hire('super-admin', 'Mirelo Yönetim');
const url = await server.listen(Number(process.env.PORT ?? 4080));

console.log(`${url}${app ? ' (with the built app)' : ''}`);
for (const { name, email, twoFactor } of server.world.accounts.values())
  console.log(`  ${email}  ${PASSWORD}  ${name}${twoFactor ? `, code ${twoFactor}` : ''}`);
