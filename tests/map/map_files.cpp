/*
 * Checks what the map and the tile library read from files and write to them, and what the map
 * answers about its cells afterwards. Small files are put together in memory from 32-bit numbers,
 * stored under a temporary name and loaded, so a test can cut or alter them at a known byte. Other
 * tests load the game's own maps and ask for cities, owners and kinds of ground. The last one
 * needs no map, since it calls a static function.
 */
#include "map/MapRig.h"

#include "game/data/GridType.h"

#include <gtest/gtest.h>

namespace {

using Ints = std::vector<int32_t>;

// The numbers keep the machine's own byte order. Each takes four bytes, which the offsets further
// down count on.
std::string bytes(const Ints& numbers) {
    return {reinterpret_cast<const char*>(numbers.data()), numbers.size() * sizeof numbers[0]};
}
// A text is its length followed by its characters, without a closing zero.
std::string text(const std::string& words) { return bytes({int32_t(words.size())}) + words; }

// The process number keeps test runs side by side apart. Within one process each call writes over
// the same file, so load it before storing the next. Storing "" is a way to get a name to save to.
std::string stored(const std::string& content) {
    const std::string name = testing::TempDir() + "map_" + std::to_string(getpid()) + ".scn";
    EXPECT_TRUE(eng::files::write(name, content));
    return name;
}

// Two columns of three cells. The values of a cell are ten times its place in the file and their own place.
std::string smallMap() {
    // Two numbers that are just carried along, then width and height. With 11 values for each of
    // the 6 cells that makes 70 numbers, or 280 bytes.
    Ints numbers{7, 8, 2, 3};
    for (int cell = 0; cell < 6; ++cell)
        for (int value = 0; value < 11; ++value) numbers.push_back(cell * 100 + value);
    return bytes(numbers);
}

struct MapFiles : testing::Test {
    MapRig rig{""};
    CMap& map = rig.map();
};

TEST_F(MapFiles, CellsAreReadColumnByColumnAndWrittenBack) {
    ASSERT_TRUE(map.Load(stored(smallMap())));
    // The file goes down column 0 first, so its last block, 500 to 510, is column 1, row 2. The
    // map counts along rows, which makes that cell 1 + 2 * 2 = 5.
    const MapCell& cell = *map.cell(1 + 2 * 2); // the last one of the file
    // The file holds 11 values for a cell. The twelfth, nOrigGroundTile, starts as a copy of the
    // ground tile, 503.
    EXPECT_EQ(Ints({cell.nBlock, cell.nGroundParam, cell.nOverlayParam, cell.nGroundTile, cell.nOverlayTile,
                    cell.nGroundFlags, cell.nGroundVariant, cell.nOverlayFlags, cell.nOverlayVariant,
                    cell.nArea, cell.nLevel, cell.nOrigGroundTile}),
              Ints({500, 501, 502, 503, 504, 505, 506, 507, 508, 509, 510, 503}));
    // Column 0 takes the blocks 0 to 2, so the top of column 1 is block 3.
    EXPECT_EQ(map.cell(1)->nBlock, 300);

    const std::string copy = stored("");
    std::string written;
    ASSERT_TRUE(map.Save(copy) && eng::files::read(copy, written));
    EXPECT_EQ(written, smallMap());
}

TEST_F(MapFiles, AMapThatIsNotWholeOrOfAnotherSizeChangesNothing) {
    ASSERT_TRUE(map.Load(stored(smallMap())));
    settle(1, 1, 0, 7, 1);
    // The march is a witness: it has to outlive each failed load and go with the first successful
    // Reload.
    map.AddArrow(1, 0, {0, 1}, 0, 1);
    // In turn: nothing at all, a header cut short, no width, two negative sides whose product is a
    // plausible 6, sides whose product doesn't fit into 32 bits, and cells that stop at byte 200
    // of 280.
    const std::string broken[] = {"",
                                  bytes({1, 1, 2}),
                                  bytes({1, 1, 0, 3}),
                                  bytes({1, 1, -2, -3}),
                                  bytes({1, 1, 2000000000, 2000000000}),
                                  smallMap().substr(0, 200)};
    for (const std::string& file : broken) {
        EXPECT_FALSE(map.Load(stored(file)));
        EXPECT_FALSE(map.Reload(stored(file)));
    }
    EXPECT_FALSE(map.Reload("no_such.scn"));
    std::string turned = smallMap();
    // Bytes 8 and 12 are the low bytes of width and height. Swapped, they make a 3 by 2 map with
    // as many cells, so comparing the count alone would let it through.
    std::swap(turned[8], turned[12]);
    EXPECT_FALSE(map.Reload(stored(turned)));
    EXPECT_EQ(map.cell(5)->nBlock, 500);
    EXPECT_EQ(map.m_mapTroopTracks.size(), 1);

    std::string other = smallMap();
    // Byte 16 comes right after the four numbers of the header and begins nBlock of the first
    // cell.
    other[16] = 42;
    EXPECT_TRUE(map.Reload(stored(other)));
    EXPECT_EQ(map.cell(0)->nBlock, 42);
    EXPECT_TRUE(map.m_mapTroopTracks.empty());
}

TEST_F(MapFiles, AreasLinksAndCitiesAreReadAsFarAsTheFileIsWhole) {
    // Two numbers for each cell, again column by column. The second is the cell's area: 1, 1, 2 in
    // column 0 and 0, 3, 9 in column 1.
    std::string file = bytes({0, 1, 0, 1, 0, 2, 0, 0, 0, 3, 0, 9});
    const size_t cells = file.size();
    file += bytes({2, 2}) + text("North") + bytes({5, 0, 0, 0}) + text("South") + bytes({6});
    const size_t areas = file.size();
    // After the name come one cell, 4, and four areas: 1, 0, 2 and 3.
    file += bytes({1}) + text("Bridge") + bytes({1, 4, 4, 1, 0, 2, 3});
    const size_t links = file.size();
    file += bytes({1, 3}) + text("Port") + bytes({1, 1, 1, 77});

    // The file is cut at every possible length. Without the whole block of cells loading fails;
    // after that it succeeds, and a later block that is cut off is simply not there. A new map
    // each time keeps results of the last round out.
    for (size_t length = 0; length <= file.size(); ++length) {
        CMap cut;
        ASSERT_TRUE(cut.Load(stored(smallMap())));
        ASSERT_EQ(cut.LoadAreaInfo(stored(file.substr(0, length))), length >= cells);
        EXPECT_EQ(cut.m_vecLandAreas.size() == 2, length >= areas) << length;
        EXPECT_EQ(cut.m_vecTerminals.size(), length >= links) << length;
        EXPECT_EQ(cut.m_listCities.size(), length == file.size()) << length;
    }
    ASSERT_TRUE(map.Load(stored(smallMap())));
    ASSERT_TRUE(map.LoadAreaInfo(stored(file)));
    const _terminal& bridge = *map.m_vecTerminals[0];
    EXPECT_EQ(bridge.cells, Ints{4});
    ASSERT_EQ(bridge.areas.size(), 2); // areas 0 and 3 don't exist
    // Areas are numbered from one, so number 2 is at index 1 of the list.
    EXPECT_EQ(bridge.areas[1], std::pair(2, static_cast<GeographyArea*>(map.m_vecLandAreas[1].get())));
    EXPECT_EQ(map.m_vecLandAreas[1]->terminals, std::vector{map.m_vecTerminals[0].get()});
    EXPECT_EQ(map.m_listCities.front().list, Ints{77});

    std::string name = "as it was";
    // The call has to come first in the condition, because the text is compared to see that a
    // failure left it alone.
    EXPECT_TRUE(map.GetAreaName(1 + 0 * 2, name) == false && name == "as it was"); // area 0
    EXPECT_TRUE(map.GetAreaName(0 + 2 * 2, name) && name == "South");
    EXPECT_FALSE(map.GetAreaName(1 + 2 * 2, name)); // area 9
}

TEST_F(MapFiles, EuropeHoldsWhatItsFilesTellOfIt) {
    ASSERT_TRUE(map.Load("europe.scn"));
    Ints before;
    // Taken before the area file is read, to show that the areas change no cell's index.
    for (int cell = 0; cell < 600 * 600; ++cell) before.push_back(map.getGridIndex(cell));
    ASSERT_TRUE(map.LoadAreaInfo("europe_area.json"));
    for (int cell = 0; cell < 600 * 600; ++cell) ASSERT_EQ(map.getGridIndex(cell), before[cell]) << cell;
    EXPECT_EQ(map.m_vecLandAreas.size(), 42);
    for (const _city& city : map.m_listCities) EXPECT_EQ(map.getGridType(city.cell), ground::FamousCity);

    // A city of size 3 covers 5 cells each way.
    const _city& paris = *std::ranges::find(map.m_listCities, "Paris", &_city::name);
    const int x = paris.cell % 600, y = paris.cell / 600;
    // Five cells are the middle one and two on either side, so x + 2 is still inside and x + 3 is
    // not.
    EXPECT_EQ(map.IsInCity(x + 2, y - 2), &paris);
    EXPECT_EQ(map.IsInCity(x + 3, y), nullptr);
}

TEST_F(MapFiles, OutsideTheMapLiesSeaThatIsNobodys) {
    ASSERT_TRUE(map.Load("newbie.scn"));
    // The cells just before and just after the map, and the ends of the number range. The two
    // calls that change a cell must do nothing here.
    for (int cell : {-1, 600 * 600, INT32_MIN, INT32_MAX}) {
        EXPECT_EQ(map.getGridType(cell), ground::Sea);
        EXPECT_EQ(map.getGridIndex(cell), 0);
        map.SetGridFlag(cell, true);
        map.ClearGridLevel(cell);
    }
    EXPECT_FALSE(map.IsSelf(-1, 0));
    EXPECT_TRUE(map.IsEnemy(-1, 0));

    // Land belongs to its owner, and to the one whose city holds it.
    UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    self.warList = {9};
    settle(300, 300, 1, 7, 1);
    settle(310, 300, 1, 9, 3);
    // The cell loses its owner but still belongs to the city at (300, 300), whose owner is 7. That
    // is enough for IsSelf.
    QV7UserDataSys::GetInstance()->GetUserGridByID(301 + 300 * 600)->ownerId = 0;
    EXPECT_TRUE(map.IsSelf(300, 300) && map.IsSelf(301, 300));
    EXPECT_FALSE(map.IsSelf(302, 300) || map.IsSelf(310, 300));
    EXPECT_TRUE(map.IsEnemy(311, 301));
    // (301, 300) is still the player's own through its city, and (305, 300) lies between the two
    // lands, so neither is hostile.
    EXPECT_FALSE(map.IsEnemy(301, 300) || map.IsEnemy(305, 300));
}

// The overlay 631 at the corner of a block of 6 x 6 cells makes its water land.
TEST_F(MapFiles, WaterOfALakeIsNoSea) {
    Ints numbers{0, 0, 12, 12};
    numbers.resize(4 + 12 * 12 * 11);
    // The file's order is column * 12 + row, and value 4 of a cell is its overlay tile. That puts
    // 631 at (6, 6), and the block reaches to (11, 11), while (5, 6) lies just outside it.
    numbers[4 + (6 * 12 + 6) * 11 + 4] = 631;
    ASSERT_TRUE(map.Load(stored(bytes(numbers))));
    EXPECT_EQ(map.getGridType(11 + 11 * 12), ground::Plain);
    EXPECT_EQ(map.getGridType(5 + 6 * 12), ground::Sea);
}

TEST_F(MapFiles, TheTileLibraryComesBackAsItWasSaved) {
    CMapSpriteManager library;
    EXPECT_TRUE(library.InsertSprite(4, "tile_4_0.png", 1));
    // False means that tile 4 was known already. The picture is still added, as variant 1 of kind
    // 5, which the clones below rely on.
    EXPECT_FALSE(library.InsertSprite(4, "tile_4_1.png", 5));
    EXPECT_TRUE(library.InsertSprite(200, "tile_200_0.png", 9));
    const std::string name = stored("");
    std::string written;
    ASSERT_TRUE(library.Save(name, false) && eng::files::read(name, written));

    CMapSpriteManager again;
    EXPECT_FALSE(again.Load(name, true)); // it isn't ready
    EXPECT_TRUE(again.Load(name, false));
    std::string rewritten;
    ASSERT_TRUE(again.Save(name, false) && eng::files::read(name, rewritten));
    EXPECT_EQ(rewritten[0], 2); // the version counts on
    // The first four bytes hold the version, which the second save has raised, so they are left
    // out.
    EXPECT_EQ(rewritten.substr(4), written.substr(4));

    int kind = 1, variant = 0;
    EXPECT_EQ(again.GetSpriteClone(5, 0, kind, true), nullptr);
    EXPECT_FALSE(again.GetRandomSprite(5, variant, kind, true, false, false));
    // With false the wanted kind 1 wins over the variant, which gives the first picture. With true
    // variant 1 wins, and its kind, 5, is written back.
    EXPECT_EQ(again.GetSpriteClone(4, 1, kind, false)->texture(), eng::textures::get("tile_4_0.png"));
    EXPECT_EQ(again.GetSpriteClone(4, 1, kind, true)->texture(), eng::textures::get("tile_4_1.png"));
    EXPECT_EQ(kind, 5);
    // A wanted kind that isn't there gives way instead of being looked for without end.
    EXPECT_TRUE(again.GetRandomSprite(200, variant, kind, true, false, false));
    EXPECT_NE(again.GetSpriteClone(200, 0, kind = 2, false), nullptr);

    const eng::Ptr<eng::Node> root = eng::make<eng::Node>();
    // The root gets one batch for each of the three pictures, in the order they were inserted: two
    // of tile 4, one of tile 200.
    again.AddRoot(root);
    const auto batched = [&] {
        Ints counts;
        for (eng::Node* batch : root->children())
            counts.push_back(static_cast<eng::SpriteBatch*>(batch)->quads().count());
        return counts;
    };
    again.AddChild(4, 1, eng::make<eng::Sprite>("tile_4_1.png"), 0, true);
    // Variant 7 falls back to the one that exists. The sprite for the unknown tile 5 below is
    // dropped.
    again.AddRenderChild(200, 7, eng::make<eng::Sprite>("tile_200_0.png")); // it has only one
    again.AddRenderChild(5, 0, eng::make<eng::Sprite>());
    EXPECT_EQ(batched(), (Ints{0, 1, 1}));
    // This empties the batches but leaves them under the root, hence three zeros and not an empty
    // list.
    again.ClearChild();
    EXPECT_EQ(batched(), (Ints{0, 0, 0}));
}

TEST(MapGround, NamesTheKindThatBothLayersOfACellMake) {
    // The pair decides, not one layer: ground 210 makes kind 5 with overlay 250 but 50 with 150.
    // In these cases 50 stands where the two make no other kind together.
    constexpr struct {
        int ground, overlay, type;
    } cases[] = {{31, 31, 2},     {31, 7, 50},    {1150, 1, 50}, {1150, 1150, 19},
                 {210, 250, 5},   {210, 150, 50}, {1, 10, 10},   {1, 2, 12},
                 {1200, 1300, 1}, {1200, 4, 50},  {0, 0, 50},    {4, 82, 23},
                 {650, 606, 12},  {650, 651, 9},  {90, 4, 50},   {4, 101, 15}};
    for (const auto& [ground, overlay, type] : cases)
        EXPECT_EQ(CMapSpriteManager::GetGridType(ground, overlay), type) << ground << " under " << overlay;
}

} // namespace
