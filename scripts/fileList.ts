import type { Plugin } from 'vite';

/** Lists the app's scripts and styles in a file of their own, so that the app can fetch them before it needs them. */
export function fileList(fileName: string): Plugin {
  return {
    name: 'file-list',
    apply: 'build',
    generateBundle(_output, bundle) {
      const files = Object.keys(bundle).filter((name) => /\.(js|css)$/.test(name));
      this.emitFile({ type: 'asset', fileName, source: JSON.stringify(files) });
    },
  };
}
