/*
 * Holds the settings as a map of plain texts and writes the whole map to one file whenever a value
 * changes. Getters and setters go through lookUp, whose load reads the file on first use and again
 * once the writable folder is another. Numbers and truth values are only texts in disguise. Names
 * listed by protect are sealed on their way out in save and opened in load, with a key from a file
 * of its own. Nothing here locks, so calls from several threads must not overlap.
 */
#include "engine/core/store.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <sodium.h>
#include <sstream>

// The file: a line a value, "=" or "#", key, value, parted by tabs. "#" marks an enciphered value in base 64.
namespace eng::store {

using Bytes = std::vector<unsigned char>;

static std::map<std::string, std::string>& values = *new std::map<std::string, std::string>;
static std::vector<std::string>& secret = *new std::vector<std::string>;
static std::string& loadedFrom = *new std::string;
static std::string& key = *new std::string; // of this installation; empty until something is enciphered

static bool isSecret(const std::string& name) {
    return std::find(secret.begin(), secret.end(), name) != secret.end();
}

// A key of the wrong length counts as none: sealed values then fail to open, and the next seal
// makes a new key.
static void readKey() {
    if (!files::read(files::writable() + "settings.key", key) ||
        key.size() != crypto_aead_xchacha20poly1305_ietf_KEYBYTES)
        key.clear();
}

// A new key counts only once it is on disk. Sealing with one that couldn't be stored would leave
// values that no later run can open.
static bool haveKey() {
    if (!key.empty()) return true;
    key.resize(crypto_aead_xchacha20poly1305_ietf_KEYBYTES);
    randombytes_buf(key.data(), key.size());
    if (!files::write(files::writable() + "settings.key", key, 0600)) key.clear();
    return !key.empty();
}

static const unsigned char* raw(const std::string& s) {
    return reinterpret_cast<const unsigned char*>(s.data());
}

// Lays out nonce, enciphered text and tag in one box, then turns it into base 64. A text of 5
// bytes gives 24 + 5 + 16 = 45 bytes and so 60 characters. The name is authenticated along with
// the text, so a sealed value copied to another name won't open.
static std::string seal(const std::string& name, const std::string& text) {
    if (!haveKey()) return ""; // rather forgotten than in the clear
    Bytes box(crypto_aead_xchacha20poly1305_ietf_NPUBBYTES + text.size() +
                  crypto_aead_xchacha20poly1305_ietf_ABYTES,
              0);
    unsigned char* body = box.data() + crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
    // Drawn anew each time, since one key must not encipher two texts with the same nonce.
    randombytes_buf(box.data(), crypto_aead_xchacha20poly1305_ietf_NPUBBYTES);
    crypto_aead_xchacha20poly1305_ietf_encrypt(body, nullptr, raw(text), text.size(), raw(name), name.size(),
                                               nullptr, box.data(), raw(key));
    std::string out(sodium_base64_ENCODED_LEN(box.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(out.data(), out.size(), box.data(), box.size(), sodium_base64_VARIANT_ORIGINAL);
    out.pop_back(); // its closing zero
    return out;
}

static bool unseal(const std::string& name, const std::string& sealed, std::string& text) {
    constexpr size_t head = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
    Bytes box(sealed.size(), 0);
    size_t length = 0;
    // The length test also guards the subtraction below: with fewer than 24 + 16 = 40 bytes it
    // would wrap around to a huge size.
    if (key.empty() ||
        sodium_base642bin(box.data(), box.size(), sealed.data(), sealed.size(), nullptr, &length, nullptr,
                          sodium_base64_VARIANT_ORIGINAL) != 0 ||
        length < head + crypto_aead_xchacha20poly1305_ietf_ABYTES)
        return false;
    text.resize(length - head - crypto_aead_xchacha20poly1305_ietf_ABYTES);
    return crypto_aead_xchacha20poly1305_ietf_decrypt(reinterpret_cast<unsigned char*>(text.data()), nullptr,
                                                      nullptr, box.data() + head, length - head, raw(name),
                                                      name.size(), box.data(), raw(key)) == 0;
}

// Tabs and line feeds part the file's fields and lines, so a value must not contain them raw. The
// backslash is doubled to keep a real one followed by "n" apart from a line feed.
static std::string escaped(const std::string& s) {
    std::string out;
    for (char c : s) {
        if (c == '\\')
            out += "\\\\";
        else if (c == '\n')
            out += "\\n";
        else if (c == '\t')
            out += "\\t";
        else
            out += c;
    }
    return out;
}

static std::string unescaped(const std::string& s) {
    std::string out;
    for (size_t i = 0; i < s.size(); ++i) {
        // A lone backslash at the very end stays as it is.
        if (s[i] != '\\' || i + 1 == s.size())
            out += s[i];
        else if (char c = s[++i]; c == 'n')
            out += '\n';
        else if (c == 't')
            out += '\t';
        else
            out += c;
    }
    return out;
}

static void load() {
    std::string path = files::writable() + "settings";
    if (loadedFrom == path) return;
    if (sodium_init() < 0) abort();
    // Noted before reading, so that a missing file isn't tried again at every lookup.
    loadedFrom = path;
    values.clear();
    readKey();
    std::string bytes, line;
    files::read(path, bytes);
    std::istringstream lines(bytes);
    int broken = 0;
    while (std::getline(lines, line)) {
        // Looks for the tab behind the key: in "=", tab, "volume", tab, "7" it is at 8, so the key
        // is the 6 characters from 2 on and the value starts at 9.
        size_t tab = line.find('\t', 2);
        if (line.size() < 2 || line[1] != '\t' || tab == line.npos) {
            ++broken;
            continue;
        }
        std::string key = unescaped(line.substr(2, tab - 2)), value = unescaped(line.substr(tab + 1));
        // The sealed text is passed as a copy because unseal writes its result into the same
        // variable.
        if (line[0] == '#' && !unseal(key, std::string(value), value))
            ++broken;
        else
            values[key] = value;
    }
    if (broken) logLine("%s: %d settings cannot be read and are forgotten", path.c_str(), broken);
}

static void save() {
    std::string bytes;
    for (const auto& [name, value] : values) {
        bool hide = isSecret(name);
        bytes += hide ? "#\t" : "=\t";
        bytes += escaped(name) + "\t" + (hide ? seal(name, value) : escaped(value)) + "\n";
    }
    files::write(loadedFrom, bytes, 0600);
}

// The pointer leads into the map and holds only until that entry goes, as when load clears
// everything for another folder.
static const std::string* lookUp(const char* name) {
    load();
    auto it = values.find(name);
    return it == values.end() ? nullptr : &it->second;
}

// A stored text that isn't a number gives 0; `otherwise` stands in only for a missing key.
int getInt(const char* key, int otherwise) {
    const std::string* v = lookUp(key);
    return v ? int(strtol(v->c_str(), nullptr, 10)) : otherwise;
}

bool getBool(const char* key, bool otherwise) {
    const std::string* v = lookUp(key);
    return v ? *v == "1" : otherwise;
}

std::string getText(const char* key, const char* otherwise) {
    const std::string* v = lookUp(key);
    return v ? *v : otherwise;
}

void setText(const char* key, const std::string& value) {
    const std::string* old = lookUp(key);
    // An unchanged value costs no write.
    if (old && *old == value) return;
    values[key] = value;
    save();
}

void setInt(const char* key, int value) { setText(key, std::to_string(value)); }
void setBool(const char* key, bool value) { setText(key, value ? "1" : "0"); }

// load tells sealed values by their mark in the file, not by this list, so the list may change
// after loading; it decides only how save writes.
void protect(std::vector<std::string> keys) {
    load();
    secret = std::move(keys);
    // A file of an older version may hold them in the clear.
    if (std::any_of(secret.begin(), secret.end(), [](const std::string& key) { return values.count(key); }))
        save();
}

} // namespace eng::store
