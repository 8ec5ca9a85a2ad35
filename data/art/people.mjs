// Officers and other speakers. Faces are put together from people.json; coats, caps and helmets are drawn here.
import { P, path, stroke, part, readData } from './kit.mjs';

const parts = JSON.parse(readData('people.json'));
const heads = ['short1', 'noHair1', 'short3', 'grayShort', 'short5', 'flatTop', 'short2', 'short4'];
const faces = ['serious', 'calm', 'smile', 'suspicious', 'driven', 'explaining', 'blank', 'eyesClosed'];
const beards = ['', '', 'moustache1', '', '', 'moustache3', '', 'chin', '', 'moustache6', ''];
const glasses = ['', '', '', 'glasses', '', '', 'glasses3'];
const hairs = ['#4a312c', '#2c1b18', '#724133', '#8a6a3c', '#3a2a22'];
const skins = ['#e8bf98', '#f0cba6', '#dcae84', '#e3b58c'];

const coats = { 1: ['#6a6a3c', '#474824', P.red], 2: ['#59615f', '#3b4243', P.steel2], civil: ['#e9e4d4', '#b9b4a4', '#e9e4d4'] };
const line = 'stroke="#000" stroke-width="12" stroke-linejoin="round"';

const cap = (coat, dark) =>
    `<g ${line}>` +
    path('M196 214Q170 120 260 92Q420 30 600 96Q668 126 612 214Z', coat) +
    path('M206 206Q400 150 606 206L598 268Q400 218 214 272Z', dark) +
    path('M392 244Q520 232 600 262Q668 296 640 318Q540 280 398 292Z', '#1b1b18') +
    `<circle cx="452" cy="196" r="25" fill="${P.brass2}"/></g>`;
const helmet = (coat, dark) =>
    `<g ${line}>` +
    path('M204 236Q196 96 400 82Q606 92 612 232Z', coat) +
    path('M150 262Q170 224 214 226Q400 186 606 222Q664 226 690 266Q600 262 400 250Q240 256 150 262Z', dark) +
    '</g>' +
    stroke('M262 190Q280 120 360 110', '#fff', 10, 'opacity=".25"') +
    stroke('M232 262Q250 420 372 470', '#2d2b22', 9);

// Who it is decides the face: the same number always gives the same man.
export const person = (who, side, hat = 'cap') => {
    const id =
        typeof who == 'object'
            ? who
            : {
                  head: heads[(who * 3) % 8],
                  face: faces[(who * 5 + (who >> 3)) % 8],
                  beard: beards[(who * 7) % 11],
                  glasses: glasses[(who * 2) % 7],
                  hair: hairs[(who * 3) % 5],
                  skin: skins[who % 4]
              };
    const [coat, dark, tab] = coats[side];
    const put = (kind, name, place) => (name ? `<g transform="${place}">${parts[kind][name]}</g>` : '');
    const face =
        parts.body.body +
        put('head', id.head, 'matrix(.99789 0 0 1 156 62)') +
        put('face', id.face, 'translate(315 248)') +
        put('beard', id.beard, 'translate(279 400)') +
        put('glasses', id.glasses, 'translate(203 303)');
    return (
        face
            .replace(/\{skin\}/g, id.skin)
            .replace(/\{clothing\}/g, coat)
            .replace(/\{headContrast\}/g, id.hair) +
        `<g ${line}>` +
        path('M246 596Q380 720 512 600L470 873H316Z', '#d9d0b0') +
        path('M372 690H410L424 873H360Z', '#2d2b22') +
        path('M240 590L198 640L334 873H392ZM516 596L566 640L452 873H392Z', coat) +
        '</g>' +
        `<rect x="222" y="640" width="54" height="26" transform="rotate(52 222 640)" fill="${tab}" stroke="#000" stroke-width="6"/>` +
        ({ helmet, cap }[hat]?.(coat, dark) ?? '')
    );
};

// Speakers with a face of their own.
const adviser = { head: 'short2', face: 'calm', beard: 'moustache6', hair: '#2c1b18', skin: '#e8bf98' };
export const speakers = {
    adviser1: [adviser, 1],
    adviser2: [adviser, 2],
    soldier: [{ head: 'short1', face: 'explaining', hair: '#8a6a3c', skin: '#f0cba6' }, 1, 'helmet'],
    waiter: [{ head: 'short4', face: 'smile', beard: 'moustache3', hair: '#2c1b18', skin: '#dcae84' }, 'civil', 'none'],
    general1: [
        { head: 'grayShort', face: 'serious', beard: 'moustache1', hair: '#8f8a80', skin: '#e8bf98' },
        1
    ],
    general2: [{ head: 'short5', face: 'driven', beard: 'moustache3', hair: '#3a2a22', skin: '#e3b58c' }, 2]
};

const frame = (w, h, box, body) => part(0, 0, w, h, box, body, 'xMidYMax slice');
export const headOf = (w, h, who, side) => frame(w, h, '60 40 664 664', person(+who, +side));
export const halfOf = (w, h, who, side) =>
    frame(w, h, '20 0 704 873', speakers[who] ? person(...speakers[who]) : person(+who, +side));
