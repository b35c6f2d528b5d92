/** Creates a US letter page with these lines. Only Latin-1 characters are supported. */
export function drawPdf([title = '', ...lines]: readonly string[]): Uint8Array<ArrayBuffer> {
  // Parentheses delimit strings in a PDF and the backslash escapes, so "a(b)" has to become
  // "a\(b\)".
  const escape = (line: string) => line.replace(/[\\()]/g, String.raw`\$&`);
  const text = lines.map(line => `0 -26 Td (${escape(line)}) Tj`).join('\n');
  const content = `BT /F1 26 Tf 72 700 Td (${escape(title)}) Tj\n/F1 14 Tf 0 -20 Td\n${text} ET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 612 792]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${content.length}>>\nstream\n${content}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
  ];
  let pdf = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    // Offsets in the table count bytes. The string length works because Latin-1 writes one byte
    // per character, and another encoding would break the table.
    const offset = pdf.length;
    pdf += `${index + 1} 0 obj\n${object}\nendobj\n`;
    // Each entry must be exactly 20 bytes long, hence the padding and the space before the line
    // break.
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const count = objects.length + 1;
  const table = `xref\n0 ${count}\n0000000000 65535 f \n${offsets.join('')}`;
  const end = `trailer\n<</Size ${count}/Root 1 0 R>>\nstartxref\n${pdf.length}\n%%EOF\n`;
  return Uint8Array.from(Buffer.from(pdf + table + end, 'latin1'));
}
