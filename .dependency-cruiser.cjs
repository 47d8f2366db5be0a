/** The rooms and their floors, lowest first: a floor imports itself and what lies below it. See ARCHITECTURE.md. */
const areas =
  'src/app/(?:pay|time|people|embedded|inbox|news|talent|hr-help|giving|administration|playground)|src/wfm-timesheets';
/**
 * Each entry is a piece of a pattern that the rules below wrap as `^(?:…)/`, so an entry may hold
 * alternatives of its own. The order is the rule: floor i is forbidden to import any floor after
 * it. 'src/app/core' stands at index 2, so `only-downwards-from-floor-2` keeps it from auth,
 * ui-kit, the areas and the shell. The last floor needs no rule, as nothing lies above it. A new
 * entry shifts the numbers in the rule names after it.
 */
const floors = [
  'design-system',
  'src/ds|src/app/(?:elements|platform)',
  'src/app/core',
  'src/app/auth',
  'src/app/ui-kit',
  areas,
  'src/app/shell',
];
/** The folders of core, lowest first. */
const core = [
  'configuration',
  'numbers',
  'dates',
  'text',
  'ids',
  'app-state',
  'session',
  'logging',
  'quillon',
  'browser',
  'network',
  'http',
  'lists',
  'app-rating',
  'graphql',
  'storage-sync',
  'flags',
  'pages',
  'navigation',
  'errors',
  'overlays',
  'location',
  'calls',
  'hand-over',
  'employee-data',
  'news',
  'push',
  'code-tables',
  'changes',
];
// The two spread lists make one rule per floor and per core folder: http may import network, which
// stands before it, but not lists. In `areas-by-index` the brackets around `areas` in `from`
// capture the importing area, and `$1` puts it into `pathNot`: pay may import its own files and
// the index.ts of time, but no other file of time. `administration-by-topic` captures the topic in
// the same way.
module.exports = {
  forbidden: [
    { name: 'no-circular', severity: 'error', from: {}, to: { circular: true } },
    ...floors.slice(0, -1).map((floor, i) => ({
      name: `only-downwards-from-floor-${i}`,
      severity: 'error',
      from: { path: `^(?:${floor})/` },
      to: { path: `^(?:${floors.slice(i + 1).join('|')})/` },
    })),
    ...core.slice(0, -1).map((folder, i) => ({
      name: `core-only-downwards-from-${folder}`,
      severity: 'error',
      from: { path: `^src/app/core/${folder}/` },
      to: { path: `^src/app/core/(?:${core.slice(i + 1).join('|')})/` },
    })),
    {
      name: 'areas-by-index',
      severity: 'error',
      from: { path: `^(${areas})/` },
      to: { path: `^(?:${areas})/`, pathNot: ['^$1/', '/index\\.ts$'] },
    },
    {
      name: 'administration-by-topic',
      comment: 'Topics of the administration share what lies in administration/shared, and nothing else.',
      severity: 'error',
      from: { path: '^src/app/administration/([^/]+)/' },
      to: { path: '^src/app/administration/[^/]+/', pathNot: '^src/app/administration/(?:$1|shared)/' },
    },
    {
      name: 'modals-come-later',
      comment: "Ionic's own controllers aren't provided: take those of core/overlays.",
      severity: 'error',
      from: { path: '^src/app/', pathNot: '^src/app/core/overlays/' },
      to: { path: '@ionic/angular/.*/(?:modal|popover)-controller|@ionic/angular/(?:modal|popover)-controller' },
    },
    {
      name: 'page-tables-stay-small',
      comment: 'Page tables are part of the first download: no components, no effects.',
      severity: 'error',
      from: { path: '\\.pages\\.ts$' },
      to: { path: '\\.(?:page|component|effects|service)\\.ts$' },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    exclude: { path: '^design-system/(?:dist|loader)|\\.spec\\.ts$' },
    tsPreCompilationDeps: true,
    tsConfig: { fileName: 'tsconfig.app.json' },
  },
};
