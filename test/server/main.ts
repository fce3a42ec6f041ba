// npm run server: the test server by hand, with the built app beside it when there is one.
import { existsSync } from 'node:fs';
import { PASSWORD, TestServer } from './testServer.ts';

/**
 * Looked up relative to the working directory; without the page the server runs with the API
 * alone.
 */
const app = existsSync('dist/web/index.html') ? 'dist/web' : undefined;
const server = new TestServer({ app });
server.hire('cashier', 'Elif Tan');
server.hire('viewer', 'Selim Uçar');
server.hire('super-admin', 'Mirelo Yönetim');
server.openCommunity();
/**
 * `PORT` wins over 4080, and `PORT=0` lets the system choose, so the address printed below comes
 * from `listen`.
 */
const url = await server.listen(Number(process.env.PORT ?? 4080));

console.log(`${url}${app ? ' (with the built app)' : ''}`);
console.log(`Everybody's password is ${PASSWORD}. The community is fullest for deniz@mirelo.test.`);
const accounts = [...server.world.accounts.values()];
const neighbours = accounts.filter(({ username }) => username.startsWith('komsu'));
// The neighbours are left out here because one line below sums them up by their count.
for (const { name, email, twoFactor } of accounts.filter((one) => !neighbours.includes(one)))
  console.log(`  ${email}  ${name}${twoFactor ? `, code ${twoFactor}` : ''}`);
console.log(`  komsu1@mirelo.test to komsu${neighbours.length}@mirelo.test, neighbours in the community`);
