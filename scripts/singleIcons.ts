/*
 * Each named import from ionicons/icons becomes default imports of virtual modules, which
 * resolveId claims and load fills with one icon apiece.
 */
import * as icons from 'ionicons/icons';
import type { Plugin } from 'vite';

const prefix = 'virtual:icon/';

/** Gives each icon a module of its own, so that a first screen carries only those that it shows. */
export function singleIcons(): Plugin {
  return {
    name: 'single-icons',
    apply: 'build',
    resolveId: (id) => (id.startsWith(prefix) ? `\0${id}` : undefined),
    load(id) {
      // An id without the prefix leaves name undefined, so load passes it on.
      const [, name] = id.split(`\0${prefix}`);
      return name && `export default ${JSON.stringify(icons[name as keyof typeof icons])};`;
    },
    transform(code, id) {
      if (id.includes('node_modules')) return undefined;
      // For example, `{ add, close as shut }` yields add from 'virtual:icon/add' and shut from
      // 'virtual:icon/close'.
      const split = code.replace(
        /import \{([^}]+)\} from ['"]ionicons\/icons['"]/g,
        (_whole, names: string) =>
          names
            .split(',')
            .map((name) => name.trim().split(/\s+as\s+/))
            .filter(([name]) => name)
            .map(([name, local = name]) => `import ${local} from '${prefix}${name}'`)
            .join(';'),
      );
      return split === code ? undefined : { code: split, map: null };
    },
  };
}
