/*
 * Checks the pure helpers behind the tenant list: dropping repeats, the line of details, the
 * search term and the end of the list. Nothing is rendered.
 */
import type { PlatformTenant } from '@/api/records/business';
import { once } from '../core/kit/PagedList';
import { listEnd, tenantMeta, tenantTerm } from './tenantPages';

/**
 * The cast lets a tenant do with three fields, so a case states only what it changes.
 */
const tenant = (id: number, changes: Partial<PlatformTenant> = {}) =>
  ({ id, slug: 'sahil-kafe', plan: 'pro', ...changes }) as PlatformTenant;

test('a tenant that comes on two pages is listed once, where it first came', () => {
  expect(once([3, 1, 1, 2, 3].map((id) => tenant(id))).map(({ id }) => id)).toEqual([3, 1, 2]);
});

test.each([
  [{}, '#12 · sahil-kafe · Pro'],
  [{ plan: 'işletme' }, '#12 · sahil-kafe · İşletme'],
  [{ plan: null }, '#12 · sahil-kafe'],
  [{ plan: '', slug: '' }, '#12'],
])('the line under the name leaves out what is missing %j', (changes, line) => {
  expect(tenantMeta(tenant(12, changes))).toBe(line);
});

test('a number is found as the list writes it', () => {
  expect([' #23 ', '#moda', 'Moda #2'].map(tenantTerm)).toEqual(['23', '#moda', 'Moda #2']);
});

/**
 * A fully loaded list that each case below alters. Loading wins over a failure, and a failure
 * without rows gives null, as the screen then shows its failure in place of the list.
 */
const whole = { rows: 11, total: 11, loadsMore: false, failed: false, hasMore: false };

test.each([
  [{}, 'end'],
  [{ rows: 10, total: 10 }, null],
  [{ hasMore: true }, null],
  [{ failed: true, hasMore: true }, 'failed'],
  [{ failed: true, loadsMore: true }, 'loading'],
  [{ rows: 0, failed: true }, null],
])('the list ends with %j: %s', (changes, end) => {
  expect(listEnd({ ...whole, ...changes })).toBe(end);
});
