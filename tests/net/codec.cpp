/*
 * These tests take the wire format apart layer by layer. AES is checked against the published
 * standard and against libcrypto, base64 against fixed pairs, and then whole answers against both.
 * AnswerLine turns JSON into a zlib stream, enciphers it, writes it as base64 and puts the lengths
 * in front; B64EncCompress_Decode goes the other way and gives an empty string when a length or
 * the payload doesn't fit.
 */
#include "game/net/Encryptor.h"

#include <NetSettings.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <random>

namespace {

using Bytes = std::vector<uint8_t>;

// libcrypto's answer to what AES::Cipher and AES::InvCipher do.
Bytes peer(const std::string& key, const Bytes& in, bool encipher) {
    Bytes out(in.size() + 16);
    int length = 0;
    EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
    EVP_CipherInit_ex(context, EVP_aes_128_ecb(), nullptr, reinterpret_cast<const uint8_t*>(key.data()),
                      nullptr, encipher);
    // Without padding libcrypto handles whole blocks only, so the output is as long as the input
    // and can be compared byte for byte.
    EVP_CIPHER_CTX_set_padding(context, 0);
    EVP_CipherUpdate(context, out.data(), &length, in.data(), in.size());
    EVP_CIPHER_CTX_free(context);
    out.resize(length);
    return out;
}

std::string base64(std::string_view text) {
    return base64_encode(reinterpret_cast<const uint8_t*>(text.data()), text.size());
}

std::string payload(std::string_view json) {
    const std::string line = Encryptor::GetInstance().AnswerLine(json);
    // The base64 alphabet has no '!', so the last one ends the header. The newline stays on the
    // result; decoding stops there.
    return line.substr(line.rfind('!') + 1);
}

} // namespace

TEST(Codec, CipherOfTheStandard) { // FIPS-197, appendix C.1
    std::string key;
    uint8_t block[16], plain[16];
    for (int i = 0; i < 16; ++i) {
        key += char(i);
        block[i] = plain[i] = i * 0x11;
    }
    const uint8_t enciphered[] = {0x69, 0xc4, 0xe0, 0xd8, 0x6a, 0x7b, 0x04, 0x30,
                                  0xd8, 0xcd, 0xb7, 0x80, 0x70, 0xb4, 0xc5, 0x5a};
    const AES aes(key);
    aes.Cipher(block);
    EXPECT_TRUE(std::equal(block, block + 16, enciphered));
    aes.InvCipher(block);
    EXPECT_TRUE(std::equal(block, block + 16, plain));
}

TEST(Codec, CipherAgreesWithLibcrypto) {
    std::mt19937 random(1);
    for (int round = 0; round < 200; ++round) {
        std::string key(16, '\0');
        for (char& byte : key) byte = random();
        Bytes in(16 * (round % 9));
        for (uint8_t& byte : in) byte = random();
        const AES aes(key);
        // The spare byte shows that Cipher writes a zero behind its output, even for the empty
        // input of every ninth round.
        Bytes out(in.size() + 1, 0xff);
        aes.Cipher(in.data(), in.size(), out.data());
        EXPECT_EQ(out.back(), 0);
        out.pop_back();
        EXPECT_EQ(out, peer(key, in, true));
        out.resize(in.size() + 1);
        aes.InvCipher(in.data(), in.size(), out.data());
        out.pop_back();
        EXPECT_EQ(out, peer(key, in, false));
    }
}

TEST(Codec, Base64) {
    // Symbols 62 and 63 are '*' and '|' here: the bytes fb ff split into 62, 63 and 60, which
    // gives "*|8=".
    const struct {
        std::string bytes, text;
    } cases[] = {{"", ""},
                 {"f", "Zg=="},
                 {"fo", "Zm8="},
                 {"foo", "Zm9v"},
                 {"foob", "Zm9vYg=="},
                 {"\xfb\xff", "*|8="},
                 {std::string(3, '\0'), "AAAA"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(base64(bytes), text);
        EXPECT_EQ(base64_decode(text), bytes);
    }
    EXPECT_EQ(base64_decode("Zm9v+Zm9v"), "foo"); // ends at what is no symbol
    EXPECT_EQ(base64_decode("Zm9v/Zm9v"), "foo");
    EXPECT_EQ(base64_decode("Zg==Zm9v"), "f");
    EXPECT_EQ(base64_decode("Zm9vYmE"), "fooba");
    // A lone fifth symbol carries six bits, too few for a byte, and is dropped.
    EXPECT_EQ(base64_decode("Zm9vY"), "foo");
}

// An answer's line as a foreign server would write and read it.
TEST(Codec, AnswerLine) {
    const std::string json = R"({"CMD_BODY":{"ml":[],"stime":1700000000000},"CMD_ID":29,"CMD_STATUS":1})";
    const std::string line = Encryptor::GetInstance().AnswerLine(json);
    // The fields are the JSON's length, the zlib stream's length and 0. The 62 packed bytes fill
    // four cipher blocks, hence the 64 below.
    ASSERT_TRUE(line.starts_with("!71!62!0!")) << line;
    ASSERT_EQ(line.find('\n'), line.size() - 1);

    std::string key;
    for (int i = 0; i < 16; ++i) key += char(CipherKey[0][i] ^ CipherKey[1][i]);
    const std::string enciphered = base64_decode(std::string_view(line).substr(9));
    const Bytes packed = peer(key, Bytes(enciphered.begin(), enciphered.end()), false);
    const uint8_t expected[] = {0x78, 0x9c, 0xab, 0x56,
                                0x72, 0xf6, 0x75, 0x89}; // the begin of its zlib stream
    ASSERT_EQ(packed.size(), 64u);
    EXPECT_TRUE(std::equal(std::begin(expected), std::end(expected), packed.begin()));
    EXPECT_EQ(Encryptor::GetInstance().B64EncCompress_Decode(payload(json), 71, 62), json);
}

TEST(Codec, DamagedPayloadsGiveNothing) {
    const Encryptor& codec = Encryptor::GetInstance();
    const std::string json = "{\"list\":\"" + std::string(500, 'x') + "\"}", sent = payload(json);
    const int unpacked = json.size();
    const std::string line = codec.AnswerLine(json);
    // The search from index 1 skips the leading '!' and finds the one before the packed length.
    const int packed = std::stoi(line.substr(line.find('!', 1) + 1));
    ASSERT_EQ(codec.B64EncCompress_Decode(sent, unpacked, packed), json);
    // The announced length is an upper bound: more than the text's 511 bytes is fine, while 510
    // fails.
    EXPECT_EQ(codec.B64EncCompress_Decode(sent, unpacked + 9, packed), json);

    for (const int length : {unpacked - 1, 0, -1, 2147483647})
        EXPECT_EQ(codec.B64EncCompress_Decode(sent, length, packed), "") << length;
    // Five bytes less cuts off zlib's four-byte checksum and the end of the data before it.
    for (const int length : {packed - 5, 0, -1, 4096, 2147483647})
        EXPECT_EQ(codec.B64EncCompress_Decode(sent, unpacked, length), "") << length;
    for (size_t cut = 0; cut + 4 < sent.size(); cut += 3)
        EXPECT_EQ(codec.B64EncCompress_Decode(sent.substr(0, cut), unpacked, packed), "") << cut;
    // A changed symbol garbles its whole cipher block. The loop stops short of the end, where the
    // newline carries no data.
    for (size_t at = 0; at + 4 < sent.size(); ++at) {
        std::string damaged = sent;
        damaged[at] = damaged[at] == 'A' ? 'B' : 'A';
        EXPECT_EQ(codec.B64EncCompress_Decode(damaged, unpacked, packed), "") << at;
    }
    // The decoded text ends at its first zero byte, though all five bytes were announced.
    EXPECT_EQ(codec.B64EncCompress_Decode(payload(std::string("{}\0{}", 5)), 5, 13), "{}");
}

TEST(Codec, NoRoomIsMadeForMoreThanZlibCanPack) {
    const Encryptor& codec = Encryptor::GetInstance();
    const auto decoded = [&](const std::string& text, int announced) {
        const std::string line = codec.AnswerLine(text);
        return codec.B64EncCompress_Decode(payload(text), announced,
                                           std::stoi(line.substr(line.find('!', 1) + 1)));
    };
    // The packed length is right here; only the 16 MiB announced for two bytes is beyond what
    // deflate can reach.
    EXPECT_EQ(decoded("{}", 16 << 20), "");
    // One repeated letter packs about as tightly as deflate can, so the limit must still let this
    // through.
    const std::string densest(4 << 20, 'x');
    EXPECT_TRUE(decoded(densest, densest.size()) == densest);
}

TEST(Codec, WithoutCompression) {
    const Encryptor& codec = Encryptor::GetInstance();
    for (const size_t length : {0, 1, 15, 16, 17, 300}) {
        const std::string text(length, 'a');
        EXPECT_EQ(codec.B64Enc_Decode(codec.B64Enc_Encode(text)), text);
        // The size is rounded up to whole blocks: 1 gives 16, 16 stays 16 and 17 gives 32.
        EXPECT_EQ(base64_decode(codec.B64Enc_Encode(text)).size(), (length + 15) / 16 * 16);
    }
}
