import { expect, it } from 'vitest';
import { RemoteDocuments, toPdfBytes, withDocument } from './remote-documents';

it('keeps the newest documents, whatever their ids look like', () => {
  const bytes = new ArrayBuffer(1);
  // an object lists whole numbers first, in their own order
  const opened = ['20', 'b', 'a', '10'].reduce<RemoteDocuments>((all, id) => withDocument(all, id, { bytes }), {});
  expect(Object.keys(opened)).toHaveLength(3);
  expect(opened['10']).toEqual({ bytes, error: null });
  expect(withDocument(opened, '10')['10']).toEqual({ bytes: null, error: null });
});

it('takes a PDF and refuses everything else', async () => {
  await expect(toPdfBytes(new Blob(['\n%PDF-1.7 …']))).resolves.toHaveProperty('byteLength', 13);
  await expect(toPdfBytes(new Blob(['<html>Please sign in</html>']))).rejects.toThrow('no PDF');
  await expect(toPdfBytes(new Blob([]))).rejects.toThrow('no PDF');
});
