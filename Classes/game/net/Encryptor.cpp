/*
 * Implements AES with a 16-byte key, a variant of Base64 and, on top of both, the form in which
 * answers travel. An answer is decoded from Base64, deciphered and unpacked by zlib, in this
 * order; AnswerLine goes the opposite way. The lookup tables are computed at compile time and the
 * round keys when an AES is constructed; ciphering then changes only the caller's buffer. The
 * cipher works on whole blocks, so texts are filled up with zero bytes, and the decoding has to
 * find the true end again.
 */
#include "game/net/Encryptor.h"

#include <NetSettings.h>
#include <algorithm>
#include <bit>
#include <cstring>
#include <optional>
#include <zlib.h>

namespace {

// Multiplication in GF(2^8) with the polynomial of the standard.
constexpr uint8_t FFmul(uint8_t a, uint8_t b) {
    uint8_t product = 0;
    // Doubles a for each bit of b. When the top bit falls out, 0x1b brings the result back into
    // the field: 0x80 doubled is 0x1b. So 0x57 times 0x13 is 0x57 ^ 0xae ^ 0x07 = 0xfe.
    for (; b; b >>= 1, a = a << 1 ^ (a & 0x80 ? 0x1b : 0))
        if (b & 1) product ^= a;
    return product;
}

// The state is four columns, each a word with its first row in the lowest byte.
using State = std::array<uint32_t, 4>;
using Rows = std::array<uint8_t, 4>; // of one column

constexpr uint32_t column(uint8_t row0, uint8_t row1, uint8_t row2, uint8_t row3) {
    // The last row is widened first, because shifted as an int it could reach the sign bit.
    return row0 | row1 << 8 | row2 << 16 | uint32_t(row3) << 24;
}

// Each row from a word of its own.
inline Rows rowsOf(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    return {uint8_t(a), uint8_t(b >> 8), uint8_t(c >> 16), uint8_t(d >> 24)};
}

// The column that a byte alone in the first row is mixed to. The other rows give the same, turned.
constexpr uint32_t MixColumns(uint8_t byte) { return column(FFmul(byte, 2), byte, byte, FFmul(byte, 3)); }
constexpr uint32_t InvMixColumns(uint8_t byte) {
    return column(FFmul(byte, 14), FFmul(byte, 9), FFmul(byte, 13), FFmul(byte, 11));
}

struct Tables {
    uint8_t box[256], invBox[256];
    uint32_t mixed[256], invMixed[256]; // a byte substituted and then mixed: two steps in one look

    constexpr Tables() : box(), invBox(), mixed(), invMixed() {
        // Powers of 3 pass through all 255 elements but zero before they return to 1, and 0xf6 is
        // the inverse of 3, so both variables stay inverse to each other. Zero has no inverse and
        // is set after the loop.
        uint8_t power = 1, inverse = 1; // walk through all elements by 3 and back by 1/3
        do {
            power = FFmul(power, 3);
            inverse = FFmul(inverse, 0xf6);
            // The inverse is combined with its four rotations and 0x63. For 3, the inverse 0xf6
            // gives 0xf6 ^ 0xed ^ 0xdb ^ 0xb7 ^ 0x6f ^ 0x63 = 0x7b.
            const auto turned = [&](int by) { return std::rotl(inverse, by); };
            set(power, inverse ^ turned(1) ^ turned(2) ^ turned(3) ^ turned(4) ^ 0x63);
        } while (power != 1);
        set(0, 0x63);
    }
    constexpr void set(uint8_t from, uint8_t to) {
        box[from] = to;
        invBox[to] = from;
        mixed[from] = MixColumns(to);
        // Indexed by the substituted byte, so that one look undoes the substitution and then mixes
        // backwards.
        invMixed[to] = InvMixColumns(from);
    }
};
constexpr Tables tables;

// Turning an entry by 8 bits moves it down one row, so a table made for the first row serves all
// four. An entry of a byte table just lands in its own row.
template<class Table> inline uint32_t lookUp(const Table& table, Rows rows) {
    return uint32_t(table[rows[0]]) ^ std::rotl(uint32_t(table[rows[1]]), 8) ^
           std::rotl(uint32_t(table[rows[2]]), 16) ^ std::rotl(uint32_t(table[rows[3]]), 24);
}

inline uint32_t SubBytes(Rows rows) { return lookUp(tables.box, rows); }
inline uint32_t InvSubBytes(Rows rows) { return lookUp(tables.invBox, rows); }

// What comes to stand in column c.
inline Rows ShiftRows(const State& s, int c) {
    // Row r comes from column c + r, and the mask wraps it: column 3 is made of columns 3, 0, 1
    // and 2.
    return rowsOf(s[c], s[(c + 1) & 3], s[(c + 2) & 3], s[(c + 3) & 3]);
}
inline Rows InvShiftRows(const State& s, int c) {
    // Adding 3 under the mask steps one column back without a negative index: column 0 is made of
    // columns 0, 3, 2 and 1.
    return rowsOf(s[c], s[(c + 3) & 3], s[(c + 2) & 3], s[(c + 1) & 3]);
}

// Ends a round whose other steps give its columns one by one.
template<class Steps> inline State AddRoundKey(const uint32_t* key, Steps column) {
    return {column(0) ^ key[0], column(1) ^ key[1], column(2) ^ key[2], column(3) ^ key[3]};
}

// All rounds on one block, in either direction. The last one doesn't mix.
template<auto shift, auto substitute>
void transform(uint8_t* block, const uint32_t* keys, const uint32_t* mixed) {
    constexpr int Rounds = 10;
    State s;
    // Needs a little-endian machine, where the first byte of the block becomes the lowest of the
    // word, as in column.
    std::memcpy(s.data(), block, sizeof s);
    s = AddRoundKey(keys, [&](int c) { return s[c]; });
    // AddRoundKey finishes a whole new state before it is assigned, so the steps may read the old
    // one through their reference.
    for (int round = 1; round < Rounds; ++round)
        s = AddRoundKey(keys + 4 * round, [&](int c) { return lookUp(mixed, shift(s, c)); });
    s = AddRoundKey(keys + 4 * Rounds, [&](int c) { return substitute(shift(s, c)); });
    std::memcpy(block, s.data(), sizeof s);
}

constexpr char Symbols[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789*|";
// One above the highest value of a symbol, 63.
constexpr uint8_t NoSymbol = 64;
constexpr auto SymbolValues = [] {
    std::array<uint8_t, 256> values;
    values.fill(NoSymbol);
    for (int i = 0; i < 64; ++i) values[uint8_t(Symbols[i])] = i;
    return values;
}();

// Rounds up: 0 stays 0, 1 and 16 give 16, and 17 gives 32.
size_t wholeBlocks(size_t length) { return (length + AES::Block - 1) / AES::Block * AES::Block; }

uint8_t* bytes(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

constexpr int LongestText = 16 << 20; // no answer comes near it
constexpr int BestPacking = 1032;     // zlib gets no more bytes than these out of one

} // namespace

AES::AES(std::string_view key) { KeyExpansion(key); }

AES& AES::GetInstance(std::string_view key) {
    static std::optional<AES> instance;
    std::call_once(_initialized, [key] { instance.emplace(key); });
    return *instance;
}

void AES::KeyExpansion(std::string_view key) {
    roundKeys.fill(0);
    std::memcpy(roundKeys.data(), key.data(), std::min(key.size(), Block));
    // With all four rows from the same word, each byte is substituted in its place.
    const auto substituted = [](uint32_t word) { return SubBytes(rowsOf(word, word, word, word)); };
    uint8_t constant = 1;
    for (size_t i = 4; i < roundKeys.size(); ++i) {
        uint32_t word = roundKeys[i - 1];
        // The first word of each round key is turned by one byte, substituted and given a constant
        // that doubles in the field: 1, 2, 4 and so on to 0x80, then 0x1b and 0x36 for the tenth.
        if (i % 4 == 0) {
            word = substituted(std::rotr(word, 8)) ^ constant;
            constant = FFmul(constant, 2);
        }
        roundKeys[i] = roundKeys[i - 4] ^ word;
    }
    for (size_t i = 0; i < roundKeys.size(); ++i) {
        // The rounds are reversed, but not the words within one: i = 5 reads word 40 - 4 + 1 = 37.
        const uint32_t word = roundKeys[(40 - i / 4 * 4) + i % 4];
        const bool atAnEnd = i < 4 || i >= 40;
        const uint32_t boxed = substituted(word);
        // Deciphering mixes before it adds the key, so the keys of the middle rounds have to be
        // mixed backwards too. Substituting first cancels the inverse substitution within invMixed
        // and leaves the mixing alone.
        invRoundKeys[i] = atAnEnd ? word : lookUp(tables.invMixed, rowsOf(boxed, boxed, boxed, boxed));
    }
}

void AES::Cipher(uint8_t* block) const {
    transform<ShiftRows, SubBytes>(block, roundKeys.data(), tables.mixed);
}

void AES::InvCipher(uint8_t* block) const {
    transform<InvShiftRows, InvSubBytes>(block, invRoundKeys.data(), tables.invMixed);
}

void AES::Cipher(const uint8_t* in, size_t length, uint8_t* out) const {
    if (in != out) std::copy_n(in, length, out);
    // When out is a std::string, as in encipher, this is its terminator, which may be overwritten
    // with zero.
    out[length] = 0;
    for (size_t at = 0; at < length; at += Block) Cipher(out + at);
}

void AES::InvCipher(const uint8_t* in, size_t length, uint8_t* out) const {
    if (in != out) std::copy_n(in, length, out);
    out[length] = 0;
    for (size_t at = 0; at < length; at += Block) InvCipher(out + at);
}

std::string base64_encode(const uint8_t* bytes, size_t length) {
    std::string text;
    text.reserve((length + 2) / 3 * 4);
    for (size_t at = 0; at < length; at += 3) {
        const size_t here = std::min<size_t>(length - at, 3);
        const uint32_t group =
            bytes[at] << 16 | (here > 1 ? bytes[at + 1] << 8 : 0) | (here > 2 ? bytes[at + 2] : 0);
        // One, two or three bytes give two, three or four symbols, and "=" fills up the rest. The
        // single byte 0x41 makes the group 0x410000 and so "QQ==".
        for (size_t i = 0; i < 4; ++i) text += i <= here ? Symbols[group >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

std::string b64_encode(std::string_view text) {
    return base64_encode(reinterpret_cast<const uint8_t*>(text.data()), text.size());
}

std::string base64_decode(std::string_view text) {
    std::string decoded;
    decoded.reserve(text.size() / 4 * 3 + 3);
    uint32_t group = 0;
    int symbols = 0;
    for (const uint8_t symbol : text) {
        const uint8_t value = SymbolValues[symbol];
        if (value == NoSymbol) break;
        group = group << 6 | value;
        if (++symbols < 4) continue;
        // The group isn't cleared between rounds; the casts to char drop the older bits above.
        decoded += {char(group >> 16), char(group >> 8), char(group)};
        symbols = 0;
    }
    // Two symbols left over carry 12 bits, the last 4 of them filling; three carry 18, the last 2
    // filling. "QQ" is 16 << 6 | 16 = 1040, and 1040 >> 4 is 65, "A". A lone symbol makes no whole
    // byte and is dropped.
    if (symbols > 1) decoded += char(group >> (symbols == 2 ? 4 : 10));
    if (symbols > 2) decoded += char(group >> 2);
    return decoded;
}

Encryptor::Encryptor() : AES(AES::GetInstance(GetKey())) {}

Encryptor& Encryptor::GetInstance() {
    // This flag is Encryptor's own and hides that of AES. The constructor runs AES::GetInstance
    // inside this call, which would wait for itself on a shared flag.
    std::call_once(_initialized, [] { m_instance = new Encryptor; });
    return *m_instance;
}

std::string Encryptor::GetKey() {
    std::string key(Block, '\0');
    for (size_t i = 0; i < Block; ++i) key[i] = char(CipherKey[0][i] ^ CipherKey[1][i]);
    return key;
}

std::string Encryptor::decipher(std::string_view base64) const {
    std::string text = base64_decode(base64);
    // InvCipher takes whole blocks and would write past a shorter text. A damaged payload gives
    // meaningless bytes here, not an error.
    text.resize(wholeBlocks(text.size()));
    InvCipher(bytes(text), text.size(), bytes(text));
    return text;
}

std::string Encryptor::encipher(std::string text) const {
    text.resize(wholeBlocks(text.size()));
    Cipher(bytes(text), text.size(), bytes(text));
    return base64_encode(bytes(text), text.size());
}

std::string Encryptor::B64EncCompress_Decode(std::string_view payload, int unpackedLength,
                                             int packedLength) const {
    if (m_debug) return std::string(payload);
    if (unpackedLength <= 0 || unpackedLength > LongestText) return "";
    // Turns impossible lengths away before memory is taken for them: 1000 packed bytes allow at
    // most 1032000. The 64-bit product can't overflow.
    if (unpackedLength > int64_t(packedLength) * BestPacking) return "";
    std::string packed = decipher(payload);
    // Keeps uncompress from reading past the deciphered bytes. The packed length also leaves out
    // the zero bytes that encipher added.
    if (packedLength <= 0 || size_t(packedLength) > packed.size()) return "";
    std::string text(unpackedLength, '\0');
    uLongf length = text.size();
    // Fails, too, when the text needs more room than announced; otherwise length becomes the true
    // size.
    if (uncompress(bytes(text), &length, bytes(packed), packedLength) != Z_OK) return "";
    text.resize(strnlen(text.data(), length));
    return text;
}

std::string Encryptor::AnswerLine(std::string_view json) const {
    uLongf length = compressBound(json.size());
    std::string packed(length, '\0');
    compress(bytes(packed), &length, reinterpret_cast<const uint8_t*>(json.data()), json.size());
    packed.resize(length);
    // The unpacked length comes first, then the packed one. Five bytes packed into 13 begin with
    // "!5!13!0!", followed by the 24 symbols of one 16-byte block.
    std::string line = "!" + std::to_string(json.size()) + "!" + std::to_string(length) + "!0!";
    return line += encipher(packed) + '\n';
}

std::string Encryptor::B64Enc_Encode(std::string_view text) const {
    if (m_debug) return std::string(text);
    // Cuts at the first zero byte. Without one, find gives npos and substr takes the whole text.
    return encipher(std::string(text.substr(0, text.find('\0'))));
}

std::string Encryptor::B64Enc_Decode(std::string_view text) const {
    if (m_debug) return std::string(text);
    return decipher(text).c_str(); // the text ends where the filling begins
}
