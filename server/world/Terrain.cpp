#include "server/world/Terrain.h"

#include "base/CKqFileAndroid.h"
#include "game/data/GridType.h"

#include <algorithm>

namespace server {

bool Terrain::load(const std::string& name) {
    CKqFileAndroid file(name.c_str(), CKqFile::MODE_READ | CKqFile::MODE_BINARY);
    int32_t header[4] = {};
    for (int32_t& value : header) file >> value;
    if (header[2] != Side || header[3] != Side) return false;
    for (int x = 0; x < Side; ++x) {
        for (int y = 0; y < Side; ++y) {
            int32_t value[11] = {}; // block, -, -, ground tile, ..., area, level
            if (file.Read(value, sizeof value) != sizeof value) return false;
            cells[x + y * Side] = {uint8_t(ground::typeOfTile(value[3])), uint8_t(value[10]),
                                   uint8_t(value[9]), value[0] != 0};
        }
    }

    constexpr int Step = 12;
    starts.clear();
    for (int y = Step; y < Side; y += Step)
        for (int x = Step; x < Side; x += Step)
            if (isPlace(x, y)) starts.push_back(x + y * Side);
    auto fromMiddle = [](int32_t cell) {
        const int dx = cell % Side - Side / 2, dy = cell / Side - Side / 2;
        return dx * dx + dy * dy;
    };
    std::ranges::stable_sort(starts, {}, fromMiddle);
    return true;
}

bool Terrain::isPlace(int x, int y) const {
    constexpr int Room = 5;
    if (x < Room || y < Room || x + Room >= Side || y + Room >= Side) return false;
    for (int dy = -Room; dy <= Room; ++dy)
        for (int dx = -Room; dx <= Room; ++dx)
            if (const int type = cells[x + dx + (y + dy) * Side].type;
                type == ground::Sea || type == ground::FamousCity)
                return false;
    return !cells[x + y * Side].blocked;
}

} // namespace server
