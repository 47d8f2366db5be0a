/** The build for older web views has the same interface as the modern one, but no declarations of its own. */
declare module 'pdfjs-dist/legacy/build/pdf.min.mjs' {
  export * from 'pdfjs-dist';
}
