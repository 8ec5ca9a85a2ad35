// A line from a server up to the dispatcher. Also a fuzz target of its own: fuzz.sh.
#include "base/JsonView.h"
#include "game/net/BaseResponse.h"
#include "game/net/Encryptor.h"

#include <cstdint>

// The values read are thrown away; reading them is what drives the parser over damaged text. A
// line that yields no response ends here at once.
static void receive(std::string_view line) {
    const auto answer = ResponseFactory::CreateResponse(line);
    if (!answer) return;
    answer->GetCommandId();
    answer->GetCommandStatus();
    for (const JsonView entry : JsonView(answer->GetCommandBody())["list"]) entry["id"].big();
}

// The bytes as a line, and as the text that a line carries.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string_view bytes(reinterpret_cast<const char*>(data), size);
    receive(bytes);
    // Wrapped by AnswerLine, damaged bytes get past the outer form of a line and reach the JSON
    // behind it.
    receive(Encryptor::GetInstance().AnswerLine(bytes));
    return 0;
}

#ifndef FUZZ
#include <gtest/gtest.h>
#include <random>

TEST(ReceivedLine, DamageDoesNoHarm) {
    const std::string json =
        R"({"CMD_BODY":{"list":[{"id":5000000000,"name":"\u00e9\\\"x"},{"id":-1.5e3}],"ok":true},"CMD_ID":49,"CMD_STATUS":1})";
    const std::string seeds[] = {json, Encryptor::GetInstance().AnswerLine(json), std::string(3000, '[')};
    // The fixed seed repeats the same damage on each run, so a crash can be brought back.
    std::mt19937 random(1);
    for (int round = 0; round < 5000; ++round) {
        std::string bytes = seeds[round % 3];
        // A damage of 0 to 3 gives one to four changes. The loop stops early once an erase has
        // emptied the text, because % 0 is undefined.
        for (int damage = random() % 4; damage >= 0 && !bytes.empty(); --damage) {
            const size_t at = random() % bytes.size();
            switch (random() % 3) {
            case 0: bytes[at] = random(); break;
            case 1: bytes.erase(at, 1 + random() % 9); break;
            case 2: bytes.insert(at, 1 + random() % 9, "!\"[{9}]\\"[random() % 8]); break;
            }
        }
        LLVMFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    }
}
#endif
