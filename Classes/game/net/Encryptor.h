#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <mutex>
#include <string>
#include <string_view>

// AES-128 in ECB mode.
class AES {
public:
    static constexpr size_t Block = 16;

    explicit AES(std::string_view key);            // 16 bytes; what is missing counts as zero
    static AES& GetInstance(std::string_view key); // built from the first key it is given

    // The length is a multiple of 16; out holds one byte more and ends in a zero byte.
    void Cipher(const uint8_t* in, size_t length, uint8_t* out) const;
    void InvCipher(const uint8_t* in, size_t length, uint8_t* out) const;
    void Cipher(uint8_t* block) const;
    void InvCipher(uint8_t* block) const;

private:
    void KeyExpansion(std::string_view key);

    inline static std::once_flag _initialized;
    std::array<uint32_t, 44> roundKeys;    // a column a word, the first row in its lowest byte
    std::array<uint32_t, 44> invRoundKeys; // the same, made ready for the deciphering rounds
};

// RFC 4648 with "*" for "+" and "|" for "/". Decoding ends at the first character that is no symbol.
std::string base64_encode(const uint8_t* bytes, size_t length);
std::string base64_decode(std::string_view text);
std::string b64_encode(std::string_view text);
inline std::string b64_decode(std::string_view text) { return base64_decode(text); }

// What the servers send: JSON text, compressed, enciphered and written as Base64 on one line.
class Encryptor : public AES {
public:
    static Encryptor& GetInstance();
    inline static bool m_debug = false; // lets every text pass as it is

    static std::string B64EncCompress_Encode(std::string text) { return text; } // requests travel plain

    // The JSON text of an answer's payload; "" when it is damaged, longer than announced or not ours.
    std::string B64EncCompress_Decode(std::string_view payload, int unpackedLength, int packedLength) const;
    // The whole line a server sends for this JSON text, with its line feed.
    std::string AnswerLine(std::string_view json) const;

    // Without compression. Deciphered text ends at its first zero byte.
    std::string B64Enc_Encode(std::string_view text) const;
    std::string B64Enc_Decode(std::string_view text) const;

private:
    Encryptor();
    static std::string GetKey();

    std::string encipher(std::string text) const;
    std::string decipher(std::string_view base64) const;

    inline static Encryptor* m_instance = nullptr; // never freed: other threads may outlast main()
    inline static std::once_flag _initialized;
};
