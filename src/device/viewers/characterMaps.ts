/**
 * Addresses of the maps from character codes to glyphs that documents in Chinese, Japanese and Korean may name without
 * containing them. Each is fetched when a document needs it, and none is stored with the app.
 */
export const characterMaps = import.meta.glob<string>('/node_modules/pdfjs-dist/cmaps/*.bcmap', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
})
