/*
 * Turns passwords and tokens into texts that can be stored, and checks later ones against them, by
 * libsodium. A password gets a slow, salted hash; a token is random already and gets a plain
 * digest.
 */
#include "server/Secrets.h"

#include <sodium.h>

#include <stdexcept>

namespace server {
namespace {

void start() {
    // Runs once; sodium_init answers 1 if the library was ready before, which is as good as 0.
    static const bool good = sodium_init() >= 0;
    if (!good) throw std::runtime_error("No source of random numbers");
}

std::string hex(const unsigned char* bytes, size_t size) {
    std::string text(size * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), bytes, size);
    text.pop_back();
    return text;
}

// About a millisecond, since everybody waits while one signs in.
constexpr unsigned long long Passes = 2;
constexpr size_t Memory = 1 << 20;

} // namespace

std::string hidden(const std::string& password) {
    start();
    // The text holds its own salt and limits, so matches needs no others, and texts made under
    // earlier limits still match.
    char text[crypto_pwhash_STRBYTES];
    if (crypto_pwhash_str(text, password.data(), password.size(), Passes, Memory) != 0)
        throw std::bad_alloc();
    return text;
}

bool matches(const std::string& password, const std::string& hidden) {
    start();
    return crypto_pwhash_str_verify(hidden.c_str(), password.data(), password.size()) == 0;
}

std::string newToken() {
    start();
    unsigned char bytes[16];
    randombytes_buf(bytes, sizeof bytes);
    return hex(bytes, sizeof bytes);
}

std::string digest(const std::string& token) {
    unsigned char bytes[crypto_generichash_BYTES];
    crypto_generichash(bytes, sizeof bytes, reinterpret_cast<const unsigned char*>(token.data()),
                       token.size(), nullptr, 0);
    return hex(bytes, sizeof bytes);
}

bool opens(const std::string& token, const std::string& digest) {
    const std::string own = server::digest(token);
    // sodium_memcmp reads own.size() bytes of both, so the sizes must agree first. An empty digest
    // fails here.
    return own.size() == digest.size() && sodium_memcmp(own.data(), digest.data(), own.size()) == 0;
}

} // namespace server
