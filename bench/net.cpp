/*
 * Measures how long a large answer takes from its encrypted line to its values, with the game's
 * own classes and with OpenSSL, zlib and jsoncpp. The line is made once by the game's encryptor
 * and then shared by both sides. Before the measuring, both ways must find the same command id in
 * it, or the program ends with 1.
 */
#include "Bench.h"

#include "game/net/BaseResponse.h"
#include "game/net/Encryptor.h"

#include <NetSettings.h>
#include <json/reader.h>
#include <memory>
#include <openssl/evp.h>
#include <zlib.h>

namespace {

// The cells of a map window, 150 KB of them.
std::string largeAnswer() {
    std::string json = R"({"CMD_BODY":{"mglist":[)";
    // The size is tested before a cell is added, so the text ends slightly above 150,000 bytes.
    // Cell 3 gets gid 180321, gt 3 and gut 1700000010111, the last from joining two strings of
    // digits.
    for (int cell = 0; json.size() < 150000; ++cell)
        json += (cell ? ",{\"gid\":" : "{\"gid\":") + std::to_string(180300 + cell * 7) +
                ",\"gt\":" + std::to_string(cell % 20) + ",\"gut\":17000000" +
                std::to_string(10000 + cell * 37) + ",\"gwid\":" + std::to_string(1000 + cell * cell % 977) +
                ",\"oname\":\"Player " + std::to_string(cell * 31 % 500) + "\",\"ccolor\":1}";
    return json + R"(]},"CMD_ID":41,"CMD_STATUS":1})";
}

// The same steps with the libraries that others would take.
Json::Value decode(const std::string& line) {
    int unpacked = 0, packed = 0, at = 0;
    // %n stores how many characters were read, which is where the payload starts: 11 for a head
    // like !300!200!0! here. The line's final character is not part of the payload and is cut off
    // below.
    std::sscanf(line.c_str(), "!%d!%d!0!%n", &unpacked, &packed, &at);
    std::string text = line.substr(at, line.size() - at - 1);
    // The line writes * and | where standard Base64 has + and /, and EVP_DecodeBlock knows only
    // the standard letters.
    std::ranges::replace(text, '*', '+');
    std::ranges::replace(text, '|', '/');
    std::vector<uint8_t> bytes(text.size()), plain(text.size() + 16), json(unpacked);
    // EVP_DecodeBlock counts the bytes of = signs as well: 32 bytes travel as 44 characters and
    // come back as 33. Rounding down to whole AES blocks of 16 gives 32 again.
    int length =
        EVP_DecodeBlock(bytes.data(), reinterpret_cast<const uint8_t*>(text.data()), text.size()) / 16 * 16;

    uint8_t key[16];
    for (int i = 0; i < 16; ++i) key[i] = CipherKey[0][i] ^ CipherKey[1][i];
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                             EVP_CIPHER_CTX_free);
    EVP_DecryptInit_ex(context.get(), EVP_aes_128_ecb(), nullptr, key, nullptr);
    // With padding off, OpenSSL leaves the filler of the last block in place. The packed length
    // from the head tells uncompress where the real bytes end.
    EVP_CIPHER_CTX_set_padding(context.get(), 0);
    EVP_DecryptUpdate(context.get(), plain.data(), &length, bytes.data(), length);

    uLongf size = json.size();
    uncompress(json.data(), &size, plain.data(), packed);
    Json::Value message;
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    const char* begin = reinterpret_cast<const char*>(json.data());
    reader->parse(begin, begin + size, &message, nullptr);
    return message;
}

} // namespace

int main() {
    std::freopen("/dev/null", "w", stderr); // the log
    const std::string line = Encryptor::GetInstance().AnswerLine(largeAnswer());
    if (decode(line)["CMD_ID"] != ResponseFactory::CreateResponse(line)->GetCommandId()) return 1;
    return bench::run({{"an answer of 150 KB, from its line to its values", 1.2,
                        [&] { ResponseFactory::CreateResponse(line); }, [&] { decode(line); }}});
}
