/** Puts scripts that are always needed together into one file: on a slow line each file costs its own way there and back. */
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Answers where each script of the folder went. One file at a time: two would share a third one, which both wait for. */
export async function packScripts(
  folder: string,
  main: string,
  together: readonly string[],
): Promise<(file: string) => string> {
  const bundle = await rolldown({
    input: { [main.replace(/\.js$/, '')]: main },
    // `main` gives the others what they share
    preserveEntrySignatures: 'allow-extension',
    plugins: [
      {
        name: 'scripts of the build',
        resolveId(source) {
          const file = source.replace(/^\.\//, '');
          return file.endsWith('.js') && existsSync(join(folder, file)) ? file : { id: source, external: true };
        },
        load: (file) => readFileSync(join(folder, file), 'utf8'),
      },
    ],
  });
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    chunkFileNames: 'chunk-[hash].js',
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [{ name: 'together', test: (file) => file !== main && together.includes(file) }],
    },
  });
  await bundle.close();

  const places = new Map<string, string>();
  const scripts = output.filter((file) => file.type === 'chunk');
  for (const { fileName, moduleIds } of scripts) for (const old of moduleIds) places.set(old, fileName);
  for (const old of places.keys()) if (existsSync(join(folder, old))) rmSync(join(folder, old));
  for (const { fileName, code } of scripts) writeFileSync(join(folder, fileName), code);
  return (file) => places.get(file) ?? file;
}
