import { expect, it } from 'vitest';
import { RemoteDocuments, toPdfBytes, withDocument } from './remote-documents';

it('keeps the newest documents, whatever their ids look like and however late the older ones come', () => {
  const bytes = new ArrayBuffer(1);
  // an object lists whole numbers first, in their own order
  const ids = ['20', 'b', 'a', '10'];
  const opened = ids.reduce<RemoteDocuments>((all, id) => withDocument(all, id), {});
  const answered = ids.reduce((all, id) => withDocument(all, id, { bytes }), opened);
  expect(Object.keys(answered)).toHaveLength(3);
  expect(answered['10']).toEqual({ bytes, error: null });
  expect(withDocument(answered, '10')['10']).toEqual({ bytes: null, error: null });
});

it('takes a PDF and refuses everything else', async () => {
  await expect(toPdfBytes(new Blob(['\n%PDF-1.7 …']))).resolves.toHaveProperty('byteLength', 13);
  await expect(toPdfBytes(new Blob(['<html>Please sign in</html>']))).rejects.toThrow('no PDF');
  await expect(toPdfBytes(new Blob([]))).rejects.toThrow('no PDF');
});
