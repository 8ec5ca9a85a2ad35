// Just enough PNG to cut one drawn sheet into its pictures: 8 bits, red green blue alpha.
import { promisify } from 'node:util';
import { deflate, inflateSync } from 'node:zlib';

const pack = promisify(deflate);
const signature = Buffer.from('89504e470d0a1a0a', 'hex');

const crcs = Int32Array.from({ length: 256 }, (_, n) => {
    for (let k = 0; k < 8; k++) n = n & 1 ? 0xedb88320 ^ (n >>> 1) : n >>> 1;
    return n;
});
const crcOf = bytes => ~bytes.reduce((crc, byte) => crcs[(crc ^ byte) & 255] ^ (crc >>> 8), -1);

const chunk = (type, body) => {
    const out = Buffer.alloc(body.length + 12);
    out.writeUInt32BE(body.length);
    out.write(type, 4, 'latin1');
    body.copy(out, 8);
    out.writeInt32BE(crcOf(out.subarray(4, body.length + 8)), body.length + 8);
    return out;
};

// What the filters 0 to 4 add to a byte: nothing, the left, the upper, their mean, or the nearest of three neighbours.
const paeth = (left, up, corner) => {
    const guess = left + up - corner;
    const [a, b, c] = [Math.abs(guess - left), Math.abs(guess - up), Math.abs(guess - corner)];
    return a <= b && a <= c ? left : b <= c ? up : corner;
};
const filters = [() => 0, left => left, (_, up) => up, (left, up) => (left + up) >> 1, paeth];

/** { w, h, pixels } of a PNG file's bytes. */
export function decode(file) {
    const packed = [];
    let w, h;
    for (let at = 8; at < file.length; at += file.readUInt32BE(at) + 12) {
        const type = file.toString('latin1', at + 4, at + 8);
        const body = file.subarray(at + 8, at + 8 + file.readUInt32BE(at));
        if (type == 'IDAT') packed.push(body);
        if (type != 'IHDR') continue;
        [w, h] = [body.readUInt32BE(0), body.readUInt32BE(4)];
        if (body.readUInt16BE(8) != 0x0806) throw Error('not 8 bits of red, green, blue and alpha');
    }
    const raw = inflateSync(Buffer.concat(packed));
    const line = w * 4;
    const pixels = Buffer.alloc(line * h);
    for (let y = 0; y < h; y++) {
        const filter = filters[raw[y * (line + 1)]];
        const from = y * (line + 1) + 1;
        const to = y * line;
        for (let i = 0; i < line; i++) {
            const left = i > 3 ? pixels[to + i - 4] : 0;
            const up = y ? pixels[to + i - line] : 0;
            const corner = i > 3 && y ? pixels[to + i - line - 4] : 0;
            pixels[to + i] = raw[from + i] + filter(left, up, corner);
        }
    }
    return { w, h, pixels };
}

/** The PNG file of the w x h pixels from row 'top' on in the left corner of a sheet. */
export async function cutOut(sheet, top, w, h) {
    const raw = Buffer.alloc((w * 4 + 1) * h);
    for (let y = 0; y < h; y++) {
        const to = y * (w * 4 + 1);
        const from = (top + y) * sheet.w * 4;
        raw[to] = 2; // each byte less the one above it
        for (let i = 0; i < w * 4; i++)
            raw[to + 1 + i] = sheet.pixels[from + i] - (y ? sheet.pixels[from + i - sheet.w * 4] : 0);
    }
    const head = Buffer.from('0000000000000000' + '0806000000', 'hex');
    head.writeUInt32BE(w, 0);
    head.writeUInt32BE(h, 4);
    const parts = [chunk('IHDR', head), chunk('IDAT', await pack(raw)), chunk('IEND', Buffer.alloc(0))];
    return Buffer.concat([signature, ...parts]);
}
