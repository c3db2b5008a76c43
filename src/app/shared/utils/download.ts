const SPREADSHEET = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet;charset=UTF-8';

/** Saves the spreadsheet that an answer carries as Base64 text. */
export function downloadXlsx(response: { readonly result: { readonly payload: string } }, filename: string): void {
  saveFile(decodeBase64(response.result.payload, SPREADSHEET), `${filename}.xlsx`);
}

/** Fails when the text is no Base64. Blanks and line breaks in it do no harm. */
export function decodeBase64(text: string, type: string): Blob {
  return new Blob([Uint8Array.from(atob(text), byte => byte.charCodeAt(0))], { type });
}

/** Offers the file as a download. */
export function saveFile(content: Blob, filename: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = filename;
  link.click();
  // Some browsers read the file only after the click has been handled.
  setTimeout(() => URL.revokeObjectURL(link.href), 10_000);
}
