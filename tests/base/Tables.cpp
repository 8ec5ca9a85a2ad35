/*
 * Checks the library's tables, configurations, linked lists and bit streams, mostly by writing
 * something, reading it back and comparing. File tests put small files into the current folder and
 * load them by name, with or without an extension, to see which form is found. List tests run the
 * same steps with index mode off and on, and keysOf compares the chain of links with the positions
 * each time.
 */
#include <fstream>

#include <gtest/gtest.h>

#include "base/CKqConfiguration.h"
#include "base/CKqLog.h"
#include "base/CKqSerializable.h"
#include "base/CKqTableLoader.h"

namespace {

void put(const char* name, const std::string& text) { std::ofstream(name, std::ios::binary) << text; }

// A missing file gives the same empty string as an empty one.
std::string content(const char* name) {
    std::ifstream file(name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Puts a bar behind each cell, not between them, so empty cells at the end can be seen: a, b and
// two empty ones give "a|b|||". A missing table gives an empty string.
std::string cells(const CKqTable& tables, int id) {
    std::string text;
    const CKqTableListData* table = tables.FindTable(id);
    for (int i = 0; table && table->GetRawData(i); ++i) text += std::string(*table->GetRawData(i)) + '|';
    return text;
}

} // namespace

// DIMENSION names the number of dimensions first and then their sizes, so 2,2,3 means 2 x 3 = 6
// cells. Too few or too many cells refuse the file, and so do an open quote, a repeated table
// number and sizes whose product doesn't fit in 32 bits. Keywords may be in either case, and
// within quotes "TABLE:" and "#" are plain cells.
TEST(Tables, ReadTheirText) {
    struct {
        const char *text, *cells; // of table 7; null: refused
    } cases[] = {
        {"TABLE: 7 DIMENSION: 2 ,2 ,3 RAWDATA: a,\"b c\",,d,e, f", "a|b c||d|e|f|"},
        {"table: 7 Dimension: 1,3 # comment: \"\n RawData: \"TABLE:\",\"#\",\nTable: 8 Dimension: 1,1 "
         "RawData: x",
         "TABLE:|#||"},
        {"TABLE:7 DIMENSION: 1,1 RAWDATA: a", nullptr},
        {"TABLE: 7 DIMENSION: 1,2 RAWDATA: a b", nullptr},
        {"TABLE: 7 DIMENSION: 1,2 RAWDATA: a", nullptr},
        {"TABLE: 7 DIMENSION: 1,1 RAWDATA: a, b", nullptr},
        {"TABLE: 7 DIMENSION: 1,1 RAWDATA: \"a", nullptr},
        {"TABLE: 7 DIMENSION: 3,9999,9999,9999 RAWDATA: a,", nullptr},
        {"TABLE: 7 RAWDATA: a", nullptr},
        {"TABLE: 7 DIMENSION: 1,1 RAWDATA: a TABLE: 7 DIMENSION: 1,1 RAWDATA: b", nullptr},
        {"", nullptr},
    };
    for (auto& c : cases) {
        CKqTable tables;
        put("table.tab", c.text);
        EXPECT_EQ(tables.LoadTable("table.tab"), c.cells != nullptr) << c.text;
        EXPECT_TRUE(!c.cells || cells(tables, 7) == c.cells) << cells(tables, 7);
    }
    CKqTable tables;
    put("table.tab", "TABLE: 7 DIMENSION: 2,1,2 RAWDATA: a,b,c");
    // The sizes 1 x 2 ask for two cells and three are given. Here the first dimension grows by
    // whole rows, so the table becomes 2 x 2 and its fourth cell is empty.
    EXPECT_TRUE(tables.LoadTableE("table", 2));
    EXPECT_EQ(cells(tables, 7), "a|b|c||");
}

TEST(Tables, KeepTheirCellsAcrossBlocks) {
    std::string text = "TABLE: 7 DIMENSION: 1,200 RAWDATA: ", expected;
    for (int i = 0; i < 200; ++i) {
        // Cells 64 to 127 are empty, so 128 must still be found at its own position behind them
        // and not move up.
        const std::string cell = i >= 64 && i < 128 ? "" : std::to_string(i); // a whole block stays empty
        text += (i ? "," : "") + cell;
        expected += cell + '|';
    }
    put("long.tab", text);
    CKqTable tables;
    ASSERT_TRUE(tables.LoadTable("long.tab"));
    EXPECT_EQ(cells(tables, 7), expected);
}

// A file that couldn't be read back stays as it was.
TEST(Tables, RefuseToSaveWhatTheyCouldNotRead) {
    // A bare comma, a quote and the lone first byte of a two-byte character: none of them would
    // come back from the text form as the same single cell.
    for (const char* bad : {",", "a \" quote", "half a character \xB0"}) {
        CKqTable tables;
        put("kept.tab", "TABLE: 7 DIMENSION: 1,2 RAWDATA: a,b");
        ASSERT_TRUE(tables.LoadTable("kept.tab"));
        static_cast<CKqTableListData*>(tables.m_lstTables.PointTo(0))->Cell(1) = bad;
        EXPECT_FALSE(tables.SaveTable("kept.tab", 0)) << bad;
        EXPECT_NE(content("kept.tab"), "");
        // With 1 the packed form is written, which can hold these cells. The text file still says
        // a,b, so finding the bad cell below proves which of the two was loaded.
        EXPECT_TRUE(tables.SaveTable("kept.tab", 1));
        CKqTable again;
        EXPECT_TRUE(again.LoadTable("kept")); // the packed form comes first
        EXPECT_EQ(cells(again, 7), "a|" + std::string(bad) + "|");
    }
}

TEST(Tables, BecomeEntries) {
    struct Entry : CKqTableEntry {
        void _UpdateByString(const std::vector<const CKqString*>& cells) override {
            // The first cell is the row's key and is handed over as null, so an entry must not
            // follow that pointer.
            EXPECT_EQ(cells[0], nullptr);
            name = *cells[1];
        }
        CKqString name;
    };
    struct Loader : CKqTableLoader {
        Loader() : CKqTableLoader(false) {}
        std::unique_ptr<CKqTableEntry> _MakeEntry() const override { return std::make_unique<Entry>(); }
    };
    put("entries.tab", "TABLE: 1 DIMENSION: 2,3,2 RAWDATA: 10,a,11,b,10,c");
    Loader loader;
    CKqStringTableLoader rows(2);
    // The list ends at the id -1. The file holds only table 1, so the second directive fails and
    // the whole batch returns false, though the first loader keeps what it has read.
    CKqTblLoadDirective list[] = {{1, &loader, 0}, {2, &rows, 1}, {-1, nullptr, 0}};
    EXPECT_FALSE(CKqTableLoader::BatchLoadTable("entries.tab", list));
    EXPECT_TRUE(list[0].m_bLoaded);
    EXPECT_FALSE(list[1].m_bLoaded);
    // Key 10 stands in two rows, "a" and "c", and the earlier row is the one found.
    EXPECT_TRUE(static_cast<Entry*>(loader.FindEntry(10))->name == "a");
    EXPECT_TRUE(static_cast<Entry*>(loader.FindEntry(11))->name == "b");
    EXPECT_TRUE(rows.LoadTable("entries.tab", 1));
    // Rows and columns count from 0, and this loader keeps both rows with key 10. A column past
    // the last gives null.
    EXPECT_TRUE(*rows.GetString(2, 1) == "c");
    EXPECT_EQ(rows.GetString(2, 2), nullptr);
    EXPECT_FALSE(rows.LoadTable("entries.tab", 5));
}

TEST(Tables, HoldPlainTexts) {
    CKqStringTable texts, again;
    for (const char* text : {"one", "", "two\nlines"}) texts.Append(text);
    EXPECT_TRUE(texts.Save("texts", 1));
    EXPECT_TRUE(again.Load("texts"));
    EXPECT_EQ(again.m_Texts, texts.m_Texts);
    put("texts", "a\n\nb");
    EXPECT_TRUE(again.Load("texts"));
    // Load adds to what is there: three texts from before and the lines "a", "" and "b" make six.
    EXPECT_EQ(again.m_Texts.size(), 6);
    EXPECT_FALSE(texts.Save("no/such/folder", 1));
    EXPECT_FALSE(again.Load("no/such/file"));
}

// Parameters are parted by commas or blanks, and quotes keep a blank or semicolon inside one. If a
// label comes twice, its first line counts. A line without "=", without its ";" or with text right
// behind a closing quote refuses the whole text.
TEST(Configuration, ReadsItsText) {
    struct {
        const char *text, *params; // of the label a; null: refused
    } cases[] = {
        {"a = x,\"y; z\",w;", "x,y; z,w"},
        {"# a = 1;\nA = 2; a = \t3 # 4\n 5;", "3,5"},
        {"a = ;", ""},
        {"a = 1; a = 2;", "1"},
        {"a = \"x\"y;", nullptr},
        {"a = \"x", nullptr},
        {"a 1;", nullptr},
        {"a =\t", nullptr},
    };
    for (auto& c : cases) {
        // Made with 0, the configuration tells upper from lower case, so "A = 2" doesn't count as
        // the first line of a.
        CKqConfiguration configuration(0);
        CKqString line;
        EXPECT_EQ(configuration._Parse(CKqString(c.text)), c.params != nullptr) << c.text;
        if (!c.params) continue;
        EXPECT_TRUE(configuration.SelectLabel("a") && configuration.GetCurrentLine(line));
        EXPECT_EQ(std::string(line), "a = " + std::string(c.params) + ";");
    }
}

TEST(Configuration, ComesBackFromEitherForm) {
    CKqConfiguration configuration(0);
    CKqString key("key"), text;
    configuration.Set("b", "red \" quote");
    configuration.InsertLabel("a");
    put("kept.cfg", "old");
    // The text form can't hold a quote inside a value, so saving fails before the old file is
    // touched.
    EXPECT_FALSE(configuration.SaveAs("kept.cfg", 0));
    EXPECT_EQ(content("kept.cfg"), "old");
    EXPECT_TRUE(configuration.SaveAs("kept.cfg", 1, &key));
    EXPECT_EQ(content("kept.bcf").find("red"), std::string::npos);

    CKqConfiguration again(1), wrong(0);
    // Without an extension the packed kept.bcf is taken, although a kept.cfg lies beside it.
    EXPECT_TRUE(again.AppendFile("kept", &key));
    // This one was made with 1, so B finds the label b.
    EXPECT_TRUE(again.Get("B", text) && text == "red \" quote");
    // Loading without the key still reports success. That the content is unreadable shows only
    // when a label is looked for.
    EXPECT_TRUE(wrong.AppendFile("kept.bcf"));
    EXPECT_FALSE(wrong.Get("b", text));

    configuration.Set("b", "red, blue");
    EXPECT_TRUE(configuration.SaveAs("kept.cfg", 0));
    // The label a has no value and is written as an empty pair of quotes. The value with a comma
    // is quoted, so that it stays one parameter.
    EXPECT_EQ(content("kept.cfg"), "a = \"\";\nb = \"red, blue\";\n");
}

namespace {

struct Keyed : CKqListData {
    // The base class compares through m_pKey, which points into this very object. A later change
    // of key is therefore seen at once, but a memberwise copy would go on pointing at the
    // original.
    explicit Keyed(int key) : key(key) { m_pKey = &this->key; }
    int key;
};

// The end of a list reads as -1, so no item in these tests may have that key.
int key(CKqListData* item) { return item ? static_cast<Keyed*>(item)->key : -1; }

void add(CKqLList& list, std::initializer_list<int> keys) {
    for (int key : keys) list.AddList(std::make_unique<Keyed>(key));
}

// As the links tell them, which must agree with the positions.
std::vector<int> keysOf(const CKqLList& list) {
    std::vector<int> keys;
    for (CKqListData* item = list.PointTo(0); item; item = item->m_pNext) {
        EXPECT_EQ(list.PointTo(int(keys.size())), item);
        keys.push_back(key(item));
    }
    // Finds a chain that breaks off early, which the loop above would take for the end.
    EXPECT_EQ(list.GetCount(), int(keys.size()));
    return keys;
}

} // namespace

TEST(Lists, KeepTheirCursor) {
    for (bool indexMode : {false, true}) {
        SCOPED_TRACE(indexMode);
        CKqLList list(indexMode);
        add(list, {0, 1, 2, 3, 4});
        list.SeekAt(2);
        // The cursor belongs to the item, not to the position: it stays on 2, which moves from
        // position 3 - 1 to 3, so the next item is 3.
        list.InsertList(0, std::make_unique<Keyed>(9));
        EXPECT_EQ(key(list.SeekNext()), 3);
        // Only one item is left from position 5 on, so a request for two is refused as a whole.
        EXPECT_FALSE(list.DeleteList(5, 2));
        // Takes 1, 2 and 3 out of 9, 0, 1, 2, 3, 4. The cursor was on 3, and the next step must
        // still lead to 4.
        EXPECT_TRUE(list.DeleteList(2, 3)); // with the cursor's own
        EXPECT_EQ(key(list.SeekNext()), 4);
        EXPECT_EQ(key(list.SeekNext()), -1);
        // With the last item gone, the 7 added next must be linked behind 0.
        EXPECT_TRUE(list.DeleteList(list.PointEnd()));
        add(list, {7});
        EXPECT_EQ(keysOf(list), (std::vector{9, 0, 7}));
    }
}

TEST(Lists, AreSortedAndSearchedByKey) {
    for (bool indexMode : {false, true}) {
        SCOPED_TRACE(indexMode);
        CKqLList list(indexMode);
        add(list, {3, 1, 2, 1});
        // Sorting relinks the items and doesn't move their contents, so this pointer stays good.
        // It also shows that equal keys keep their order.
        CKqListData* firstOne = list.PointTo(1);
        list.Sort(CKqListData::CompareI);
        // An item added after sorting goes to the end, out of order, and the searches below must
        // still work.
        add(list, {0});
        EXPECT_EQ(keysOf(list), (std::vector{1, 1, 2, 3, 0}));
        const int one = 1;
        EXPECT_EQ(list.SeekFirstKey(&one, CKqListData::CompareI), firstOne);
        EXPECT_EQ(list.SeekNextKey(&one, CKqListData::CompareI), list.PointTo(1));
        EXPECT_EQ(list.SeekNextKey(&one, CKqListData::CompareI), nullptr);
    }
}

TEST(Lists, ComeBackFromABufferAndFromAFile) {
    struct Stored : Keyed {
        Stored() : Keyed(0) {}
        // A key is stored as one byte, so only 0 to 255 come back.
        void Save(FILE* file) override { fputc(key, file); }
        void Load(FILE* file) override { key = fgetc(file); }
        // Called with null it only tells the size, which lets the list measure itself before a
        // buffer exists.
        int SaveBuf(unsigned char* to) override {
            if (to) *to = key;
            return 1;
        }
        int LoadBuf(const unsigned char* from) override {
            key = *from;
            return 1;
        }
    };
    // Takes whatever arguments come, so that the same function serves Load and the copying below,
    // which passes none.
    const auto make = [](auto&&...) { return std::make_unique<Stored>(); };
    CKqLList keys, list, back;
    add(keys, {5, 6});
    list.CopyLListFrom(keys, [&](const CKqListData& item) {
        auto copy = make();
        copy->key = static_cast<const Keyed&>(item).key;
        return copy;
    });
    std::vector<unsigned char> buffer(list.Save(static_cast<unsigned char*>(nullptr)));
    list.Save(buffer.data());
    // Six bytes: one for each of the two items and four that the list adds itself.
    EXPECT_EQ(back.Load(make, buffer.data()), 6);

    FILE* file = tmpfile();
    list.Save(file);
    rewind(file);
    // Loading adds to the list, so the two items from the buffer stay in front.
    back.Load(make, file);
    fclose(file);
    EXPECT_EQ(keysOf(back), (std::vector{5, 6, 5, 6}));
}

TEST(Streams, PackValuesIntoBits) {
    CKqMemoryStream exact(2);
    int number = 0;
    EXPECT_TRUE(exact.Write(5, 4));
    // The bytes themselves are fixed here, because a changed layout would go unnoticed if values
    // were only written and read back by the same code.
    EXPECT_EQ(exact.GetBuffer()[0], 0x20);
    EXPECT_EQ(exact.GetBuffer()[1], char(0xAA));
    exact.Rewind();
    EXPECT_TRUE(exact.Read(number, 4));
    EXPECT_EQ(number, 5);
    EXPECT_FALSE(exact.Write(5, 4));

    CKqMemoryStream stream(3000), copy(3000);
    float real = 0;
    CKqString text;
    // This bit makes copy end in the middle of a byte. What CopyTo adds starts at a byte boundary,
    // so the reader has to advance to it after the bit.
    copy.Write(1, 1);
    stream.Write(0.75f, 16);
    stream.Write(-1.5f, 32);
    stream.Write(-1, 32);
    stream.Write(CKqString("text"));
    stream.Write(CKqString(std::string(2000, 'x')));
    EXPECT_FALSE(stream.m_bValueError);
    // -1 passes with 32 bits but doesn't fit in 8, which sets the error flag.
    stream.Write(-1, 8);
    EXPECT_TRUE(stream.m_bValueError);
    EXPECT_TRUE(stream.CopyTo(&copy));
    copy.Rewind();
    EXPECT_TRUE(copy.Read(number, 1) && copy.AdvanceToNearestByteBoundary() == 2);
    EXPECT_TRUE(copy.Read(real, 16) && real == 0.75f);
    EXPECT_TRUE(copy.Read(real, 32) && real == -1.5f);
    EXPECT_TRUE(copy.Read(number, 32) && number == -1);
    EXPECT_TRUE(copy.Read(text) && text == "text");
    // Of the 2000 characters 1023 come back.
    EXPECT_TRUE(copy.Read(text) && text.GetLength() == 1023);
    EXPECT_FALSE(copy.Read(number, 9));

    uint32_t packed = 0;
    CKqMemoryStream pack(2);
    pack.WritePack(5, 3);
    pack.WritePack(0x155, 9);
    // The highest bit goes first and nothing lies between the values: 101 and 101010101 make
    // 10110101 0101.
    EXPECT_EQ(pack.GetBuffer()[0], char(0b10110101));
    pack.Rewind();
    EXPECT_TRUE(pack.ReadPack(packed, 12) && packed == 0b101101010101);
}

TEST(Streams, WriteTextsForSql) {
    CKqStringStream stream;
    CKqString clause;
    stream.Write(1);
    // The text ends in a backslash. Unless that is doubled, it would escape the closing quote of
    // the clause.
    stream.Write(CKqString("a\\b\" OR \"\\"));
    stream.FormatToSQLValueClause(clause);
    EXPECT_EQ(std::string(clause), R"(1,"a\\b\" OR \"\\")");
}

TEST(Streams, BringObjects) {
    struct Object : CKqSerializable {
        int TypeID() const override { return 300; }
        CKqString ClassName() const override { return "Object"; }
        CKqString Description() const override { return CKqString(value); }
        CKqString CommandLine() const override { return ""; }
        int value = 0;
    };
    struct Entry : CKqSerializableEntry {
        int TypeID() const override { return 300; }
        CKqString Name() const override { return "Object"; }
        std::unique_ptr<CKqSerializable> Make(CKqStream& stream, int) const override {
            auto object = std::make_unique<Object>();
            // Gives null when the stream ends before the value, so no half-read object gets out.
            return stream.Read(object->value, 8) ? std::move(object) : nullptr;
        }
        std::unique_ptr<CKqSerializableEntry> Copy() const override { return std::make_unique<Entry>(); }
        const CKqSerializable& Sample() const override { return sample; }
        Object sample;
    };
    CKqSerializableFactory factory, all;
    factory._RegisterFactory(std::make_unique<Entry>());
    all._InsertFactorySet(factory);

    CKqMemoryStream stream(20);
    stream.Write(300, CKqSerializable::m_iTypeIDLength);
    stream.Write(7, 8);
    stream.Write(301, CKqSerializable::m_iTypeIDLength);
    stream.Rewind();
    EXPECT_EQ(std::string(all.Construct(&stream, 0)->DumpString()),
              "{ Obj: Object(#300),[ 7 ], cmdline: }\n");
    // The number 301 belongs to no entry, and the result is null.
    EXPECT_EQ(all.Construct(&stream, 0), nullptr);

    CKqStringStream texts;
    // In a text stream the object is found by its name, not by its number.
    texts.Write(CKqString("Object"));
    texts.Write(8);
    EXPECT_NE(all.Construct(&texts, 0), nullptr);
    all._RemoveFactory(factory);
    texts.Reset();
    EXPECT_EQ(all.Construct(&texts, 0), nullptr);
}
