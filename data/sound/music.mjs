// A small band for the pieces of music.txt: horn, strings, bass and drums, mixed to 16-bit sound.
import { dice } from '../art/kit.mjs';

const rate = 22050;
const notes = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
const pitch = note => {
    const [, letter, sharp, octave] = note.match(/^([A-G])([#b]?)(\d)$/);
    return 440 * 2 ** ((notes[letter] + (sharp == '#') - (sharp == 'b') + 12 * (+octave + 1) - 69) / 12);
};

// One cycle of a tone from its overtones.
const wave = loudness =>
    Float32Array.from({ length: 2048 }, (_, i) =>
        loudness.reduce((sum, a, h) => sum + a * Math.sin((2 * Math.PI * (h + 1) * i) / 2048), 0)
    );
const soft = wave([1, 0.45, 0.2, 0.08, 0.03]);
const bright = wave([1, 0.8, 0.75, 0.55, 0.45, 0.3, 0.2, 0.12]);
const bow = wave([1, 0.5, 0.36, 0.26, 0.2, 0.15, 0.11, 0.08]);
const deep = wave([1, 0.5, 0.25, 0.1]);

export function readPieces(text) {
    const pieces = {};
    let piece;
    let part;
    for (const line of text.split('\n')) {
        const words = line.trim().split(/\s+/);
        if (!words[0] || line.startsWith('#')) continue;
        if (words.length == 1) part = piece.parts[words[0]] = [];
        else if (/^\d+$/.test(words[1]))
            piece = pieces[words[0]] = {
                tempo: +words[1],
                bass: words[2],
                drums: words[3],
                order: words.slice(4),
                parts: {}
            };
        else part.push({ chord: words[0], melody: words.slice(1) });
    }
    return pieces;
}

// The tail of the last bar runs into the first, so that the piece can be repeated without a gap; a 'once' piece ends.
export function play({ tempo, bass, drums, order, parts }, once) {
    const bars = order.flatMap(name => parts[name]);
    const step = 30 / tempo;
    const length = Math.round(bars.length * 8 * step * rate) + (once ? rate : 0);
    const out = new Float32Array(length);
    const roll = dice(tempo);
    const sound = (at, seconds, sample) => {
        const from = Math.round(at * rate);
        for (let k = 0; k < seconds * rate; k++) out[(from + k) % length] += sample(k / rate, k);
    };
    const tone = (table, hz, t) => table[Math.floor(hz * t * 2048) & 2047];
    const horn = (at, hz, seconds) =>
        sound(at, seconds + 0.12, t => {
            const p = t + 7.5e-5 * Math.min(1, Math.max(0, t * 4 - 1)) * Math.sin(33 * t);
            const blare = Math.min(1, t / 0.05) * Math.exp(-2.2 * t);
            const held = Math.min(1, t / 0.03) * Math.min(1, Math.max(0, (seconds + 0.12 - t) / 0.14));
            return 0.2 * held * (tone(soft, hz, p) * (1 - blare * 0.7) + tone(bright, hz, p) * blare * 0.5);
        });
    const strings = (at, hz, seconds) =>
        sound(
            at,
            seconds + 0.3,
            t =>
                0.028 *
                Math.min(1, t / 0.2) *
                Math.min(1, (seconds + 0.3 - t) / 0.35) *
                (tone(bow, hz * 0.9985, t) + tone(bow, hz * 1.0017, t))
        );
    const pluck = (at, hz) =>
        sound(at, 0.7, t => 0.3 * Math.min(1, t / 0.006) * Math.exp(-4.5 * t) * tone(deep, hz, t));
    const drum = {
        b: at =>
            sound(
                at,
                0.4,
                t => 0.42 * Math.exp(-11 * t) * Math.sin(2 * Math.PI * (48 * t - 2.2 * Math.exp(-28 * t)))
            ),
        s: at => snare(at, 0.2),
        r: at => {
            snare(at, 0.06);
            snare(at + step / 2, 0.045);
        }
    };
    let last = 0;
    const snare = (at, loud) =>
        sound(at, 0.2, t => {
            const hiss = roll() * 2 - 1;
            const crisp = hiss - last * 0.6;
            last = hiss;
            return (
                loud * (crisp * Math.exp(-24 * t) + 0.5 * Math.exp(-34 * t) * Math.sin(2 * Math.PI * 185 * t))
            );
        });

    const melody = bars.flatMap(bar => bar.melody);
    melody.forEach((note, i) => {
        if (note == '.' || note == '-') return;
        let held = 1;
        while (melody[i + held] == '.') held++;
        horn(i * step, pitch(note), held * step * 0.94);
    });
    bars.forEach(({ chord }, bar) => {
        const [, root, minor] = chord.match(/^([A-G][#b]?)(m?)$/);
        const hz = pitch(root + 2);
        const at = bar * 8 * step;
        for (const half of [12, minor ? 15 : 16, 19]) strings(at, hz * 2 ** (half / 12), 8 * step);
        [...bass].forEach((beat, i) => {
            if (beat == 'x') pluck(at + i * step, i == 4 ? (hz * 1.5) / 2 : hz);
        });
        [...drums].forEach((beat, i) => drum[beat]?.(at + i * step));
    });
    const loudest = out.reduce((most, v) => Math.max(most, Math.abs(v)), 0);
    return Buffer.from(Int16Array.from(out, v => (v / loudest) * 29000).buffer);
}
export const soundRate = rate;
