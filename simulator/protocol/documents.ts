/*
 * Builds a small PDF and a small spreadsheet by hand and gives both as Base64. The PDF is written
 * as text while the position of each object is noted, because the table at its end must point to
 * them. The spreadsheet's rows become XML, which is packed into a ZIP archive with the parts that
 * tie a workbook together.
 */
import { crc32 } from 'node:zlib';

/** A PDF file of one page with one line, as Base64 text with line breaks. */
export function pdf(line: string): string {
  // Backslashes and parentheses would end or garble a PDF string, so `a(b` becomes `a\(b`.
  const content = `BT /F1 14 Tf 50 780 Td (${line.replaceAll(/[\\()]/g, '\\$&')}) Tj ET`;
  // The order matters: an object's number is its index plus one, and references such as `4 0 R`
  // rely on it.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    // Characters count as bytes here because latin1 writes one byte for each; the first object
    // thus begins at 9, after the header.
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    // An entry must be exactly 20 bytes long, so the space before the line break has to stay.
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`;
  file += `trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  return inLines(Buffer.from(file, 'latin1'));
}

/** A spreadsheet with one sheet, as Base64 text with line breaks. */
export function spreadsheet(rows: (string | number | null)[][]): string {
  const cells = rows.map(row => `<row>${row.map(cell).join('')}</row>`).join('');
  const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';
  const relations = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
  const packages = 'http://schemas.openxmlformats.org/package/2006';
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml';
  return inLines(
    zip({
      '[Content_Types].xml':
        `<Types xmlns="${packages}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>` +
        `<Override PartName="/xl/workbook.xml" ContentType="${type}.sheet.main+xml"/>` +
        `<Override PartName="/xl/worksheets/sheet1.xml" ContentType="${type}.worksheet+xml"/></Types>`,
      '_rels/.rels': `<Relationships xmlns="${packages}/relationships"><Relationship Id="r1" Type="${relations}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
      'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${relations}"><sheets><sheet name="Export" sheetId="1" r:id="r1"/></sheets></workbook>`,
      'xl/_rels/workbook.xml.rels': `<Relationships xmlns="${packages}/relationships"><Relationship Id="r1" Type="${relations}/worksheet" Target="worksheets/sheet1.xml"/></Relationships>`,
      'xl/worksheets/sheet1.xml': `<worksheet xmlns="${main}"><sheetData>${cells}</sheetData></worksheet>`,
    }),
  );
}

/**
 * Null becomes an empty text cell. The ampersand is replaced first, or else the one in `&lt;`
 * would be escaped again.
 */
function cell(value: string | number | null): string {
  if (typeof value === 'number') {
    return `<c><v>${value}</v></c>`;
  }
  const text = (value ?? '').replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  return `<c t="inlineStr"><is><t>${text}</t></is></c>`;
}

/** Files in an uncompressed archive. */
function zip(files: Record<string, string>): Buffer {
  const parts: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [name, text] of Object.entries(files)) {
    const path = Buffer.from(name);
    const content = Buffer.from(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>${text}`);
    // These 26 bytes are the same in a file's local header and in its directory entry. Fields left
    // at zero include the method, which means stored, so both sizes are the content's length.
    const common = Buffer.alloc(26);
    common.writeUInt16LE(20, 0);
    common.writeUInt16LE(0x21, 8); // 1 January 1980
    common.writeUInt32LE(crc32(content), 10);
    common.writeUInt32LE(content.length, 14);
    common.writeUInt32LE(content.length, 18);
    common.writeUInt16LE(path.length, 22);
    const entry = Buffer.alloc(14);
    // Readers find the file by this position of its local header, so `offset` may only grow
    // afterwards.
    entry.writeUInt32LE(offset, 10);
    directory.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), common, entry, path);
    const local = Buffer.concat([Buffer.from('PK\x03\x04', 'latin1'), common, path, content]);
    parts.push(local);
    offset += local.length;
  }
  const list = Buffer.concat(directory);
  // The end record tells the number of files, the directory's size and, as `offset` has by now
  // passed all files, where the directory begins.
  const end = Buffer.alloc(22);
  end.write('PK\x05\x06', 0, 'latin1');
  end.writeUInt16LE(parts.length, 8);
  end.writeUInt16LE(parts.length, 10);
  end.writeUInt32LE(list.length, 12);
  end.writeUInt32LE(offset, 16);
  return Buffer.concat([...parts, list, end]);
}

/**
 * 100 characters give a line of 76 and one of 24; a full last line gets a break, too.
 */
function inLines(file: Buffer): string {
  return file.toString('base64').replaceAll(/.{76}/g, '$&\n');
}
