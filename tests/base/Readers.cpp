// Also a fuzz target of its own: fuzz.sh NAME.
#include "Readers.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <unistd.h>

#include "base/CKqConfiguration.h"
#include "base/CKqFileAndroid.h"
#include "base/CKqLog.h"
#include "base/CKqStream.h"
#include "base/CKqTableLoader.h"
#include "base/JsonView.h"
#include "base/PackedFrame.h"

namespace {

// Ends the process, so that both the fuzzer and the test run notice; unlike assert, it also works
// with NDEBUG.
void require(bool holds) {
    if (!holds) abort();
}

// The stream is a temporary and is closed by the end of its statement, so the bytes are on disk
// when the caller opens the name returned.
CKqString file(const std::string& bytes, const char* name) {
    std::ofstream(name, std::ios::binary) << bytes;
    return name;
}

// Mixes the types so that reads start at odd places. The limit ends the loop for files that go on
// for long.
template<class File> void drain(File& file) {
    int number = 0;
    float real = 0;
    char byte = 0;
    CKqString text;
    for (int i = 0; i < 1000 && file.Good(); ++i) file >> number >> text >> real >> byte;
}

void readFrame(const std::string& bytes) {
    std::string image, again;
    if (frame::unpack(bytes, image) != frame::Result::Good) return;
    // An empty image isn't packed again; again is then still empty and the comparison below holds.
    require(image.empty() || frame::unpack(frame::pack(image), again) == frame::Result::Good);
    require(image == again);
}

void readPacked(const std::string& bytes) {
    CKqFile packed(file(bytes, "packed"), CKqFile::MODE_READ | CKqFile::MODE_BINARY | CKqFile::MODE_COMPRESS);
    drain(packed);
    char folder[4096];
    // Reads the file written above through the other class, by its absolute path.
    CKqFileAndroid android(std::string(getcwd(folder, sizeof folder)) + "/packed",
                           CKqFile::MODE_READ | CKqFile::MODE_BINARY | CKqFile::MODE_COMPRESS);
    // One zero byte must follow the data.
    require(!android.m_pData || !android.m_pData[android.m_iDataSize]);
    drain(android);
}

void readBinary(const std::string& bytes) {
    CKqFile plain(file(bytes, "plain"), CKqFile::MODE_READ | CKqFile::MODE_BINARY);
    drain(plain);
}

void readText(const std::string& bytes) {
    CKqFile words(file(bytes, "words"), CKqFile::MODE_READ);
    drain(words);
}

// In a file a text ends at its first zero byte.
bool canBeKept(const CKqString& text) { return text.Find('\0') < 0; }

// Flattens all settings into one text for comparing. A label without parameters gives the same
// lines as one with a single empty parameter, so the two count as equal.
CKqString lines(CKqConfiguration& configuration) {
    CKqString label, text;
    for (auto* params = configuration.GetFirstParams(label); params;
         params = configuration.GetNextParams(label)) {
        text += label + (params->empty() ? "\n\n" : "\n"); // none is written as an empty one
        for (const CKqString& param : *params) text += param + '\n';
    }
    return text;
}

void readConfiguration(const std::string& bytes, const char* name) {
    CKqConfiguration configuration(0), again(0);
    // The result isn't required: whatever was taken from damaged input is what must survive being
    // saved and read again.
    configuration.AppendFile(file(bytes, name));
    for (int binary : {0, 1}) {
        if (!canBeKept(lines(configuration)) ||
            !configuration.SaveAs(binary ? "again.bcf" : "again.cfg", binary))
            continue;
        // Otherwise the second round would append to the settings of the first.
        again.Empty();
        require(again.AppendFile(binary ? "again.bcf" : "again.cfg"));
        require(lines(again) == lines(configuration));
    }
}

void readCfg(const std::string& bytes) { readConfiguration(bytes, "settings.cfg"); }
void readBcf(const std::string& bytes) { readConfiguration(bytes, "settings.bcf"); }

void readTable(const std::string& bytes, const char* name) {
    CKqTable tables;
    // If loading fails, or a cell holds a zero byte, the round trip is skipped, while the tables
    // that did arrive still go to the string loader below.
    bool good = tables.LoadTable(file(bytes, name).GetBuffer());
    for (int t = 0; t < tables.m_lstTables.GetCount(); ++t) {
        const auto& table = static_cast<CKqTableListData&>(*tables.m_lstTables.PointTo(t));
        for (int i = 0; good && i < table.m_iCellCount; ++i) good = canBeKept(*table.GetRawData(i));
    }
    for (int binary : {0, 1}) {
        if (!good || !tables.SaveTable("again", binary)) continue;
        CKqTable again;
        // A file without tables may be refused, and again then stays as empty as the original.
        require(again.LoadTable(binary ? "again.btb" : "again.tab") || !tables.m_lstTables.GetCount());
        require(again == tables);
    }
    CKqStringTableLoader loader(2);
    for (int i = 0; i < tables.m_lstTables.GetCount(); ++i) {
        auto& table = static_cast<CKqTableListData&>(*tables.m_lstTables.PointTo(i));
        if (table.m_iCellCount < 1000) loader.LoadTable(table);
    }
}

void readTab(const std::string& bytes) { readTable(bytes, "army.tab"); }
// What is inside the frame, so that damage gets past the frame's own check.
void readBtb(const std::string& bytes) { readTable(frame::pack(bytes), "army.btb"); }

void readStrings(const std::string& bytes) {
    CKqStringTable strings, again;
    strings.Load(file(bytes, "strings"));
    if (!std::all_of(strings.m_Texts.begin(), strings.m_Texts.end(), canBeKept)) return;
    require(strings.Save("again", 1) && again.Load("again") && again.m_Texts == strings.m_Texts);
}

void readStream(const std::string& bytes) {
    // A copy, because the stream wants memory it could write to; it has to outlive the stream.
    std::string buffer = bytes;
    CKqMemoryStream stream(buffer.data(), int(buffer.size()));
    int number;
    float real;
    CKqString text;
    while (stream.Read(number, 12) && stream.Read(real, 16) && stream.Read(text)) {
    }
}

// Calls everything once, at each level; the values don't matter. The recursion goes as deep as the
// document, so it depends on parseJson refusing extreme nesting.
void walk(JsonView view, int depth = 0) {
    view.integer(), view.real(), view.flag(), view.text(), view["a"]["b"][3].text();
    for (JsonView element : view) walk(element, depth + 1);
    for (const std::string& key : view.keys()) walk(view[key], depth + 1);
}

void readJson(const std::string& bytes) {
    Json::Value root, again;
    if (!parseJson(bytes, root)) return;
    walk(root);
    require(parseJson(writeJson(root), again) && again == root);
}

} // namespace

// The name selects the corpus folder, the test's name and the READER value, so renaming one means
// renaming its folder too.
const std::vector<Reader> readers = {
    {"frame", readFrame},     {"packed", readPacked}, {"binary", readBinary}, {"text", readText},
    {"cfg", readCfg},         {"bcf", readBcf},       {"tab", readTab},       {"btb", readBtb},
    {"strings", readStrings}, {"stream", readStream}, {"json", readJson},
};

extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, size_t size) {
    // Runs once, at the first input: it silences the shared log and picks the reader. A missing or
    // unknown READER ends the process instead of fuzzing nothing.
    static const Reader* chosen = [] {
        debug_out().m_bEcho = debug_out().m_bLogFile = debug_out().m_bErrFile = debug_out().m_bWrnFile = 0;
        const char* name = getenv("READER");
        for (const Reader& reader : readers)
            if (name && !strcmp(reader.name, name)) return &reader;
        abort();
    }();
    // Built from pointer and size, so zero bytes in the input are kept.
    chosen->read({reinterpret_cast<const char*>(data), size});
    return 0;
}
