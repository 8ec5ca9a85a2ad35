#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"
#include "game/map/MapTypes.h"

#include <array>
#include <list>
#include <map>
#include <memory>

namespace eng {
class Node;
class Sprite;
class SpriteBatch;
class TextNode;
} // namespace eng
class MapClouds;
struct MapCellView;

// Kinds of icon that mark a cell.
enum MapIcon { CampIcon = 1, ShieldIcon = 2, FightIcon = 3, AbandonedIcon = 4 };

struct _mapnode {
    eng::Ptr<eng::Sprite> m_pSprite;
    eng::Point m_ptCell;
    int m_nKind; // a MapIcon
};

// A march: the corners of its way, and when it sets out and arrives.
struct _trooptrack {
    std::vector<int> route;
    int32_t kind = 0;              // in the lower half; 2 in the upper one marks an enemy's
    int64_t begin = 0, finish = 0; // seconds of the server's clock

    bool isEnemy() const { return kind >> 16 == 2; }
};

int GetSeaBoardID(int rgb); // the sea that a colour stands for, from 1; 0 for none

// The world map: 600 x 600 cells on a plane that recedes from the eye. Cell (x, y) is also known as
// x + y * 600. On the screen x grows to the upper right and y to the upper left. A window of cells around the
// middle of the view is drawn, anew whenever something moved or changed.
class CMap {
public:
    CMap();
    ~CMap();
    CMap(const CMap&) = delete;

    // -- Files. Each answers false, and changes nothing, when there is no such file or it isn't whole.
    bool Load(const std::string& file);
    bool Reload(const std::string& file);       // another map of the same size
    bool LoadAreaInfo(const std::string& file); // land areas, the links between them, famous cities
    bool Save(const std::string& file) const;
    bool Export2Json(const std::string& file) const;
    bool CreateCustomMap(int columns, int rows); // all sea
    // Only files and CreateCustomMap make a map: these two refuse.
    bool CreateWorldMap(const std::string&) { return false; }
    bool CreateInstanceMap(const std::string&) { return false; }
    void cleanMap(); // cells, areas and famous cities go

    // -- Cells. What lies outside the map is sea that belongs to nobody.
    const MapCell* cell(int cell) const; // null outside
    int getGridType(int cell) const;     // kind of ground
    int getGridIndex(int cell) const;    // land area, 0 for none
    bool GetAreaName(int cell, std::string& name) const;
    static bool IsMeadow(int tile) { return tile >= 600 && tile <= 699; }
    bool IsSelf(int x, int y) const;
    bool IsEnemy(int x, int y) const;          // true outside
    const _city* IsInCity(int x, int y) const; // the famous city that covers the cell, or null
    bool GetGridCorrectInfo(bool, int, int, bool&, int&) const { return false; } // no cell needs correcting
    void SetGridFlag(int cell, bool blocked);
    void ClearGridLevel(int cell);

    // -- Brushes. A square has (x, y) as its corner; a line runs along a row or a column.
    void BrushWithRuber(int tile, int x, int y, int size, int anyKind);
    void BrushWithSingleIndex(int tile, int x, int y, int size, int anyKind, int onlyOver);
    void FillWithIndex(int tile);
    void BrushWithIndex(int tile, int x, int y, int size, int anyKind, int base); // an area with its border
    void FixBrush(int tile, int x, int y, int size, int base); // fits cells not yet drawn to their neighbours
    void BrushTrain(int x1, int y1, int x2, int y2);
    // Over `ground` only. `tile` ends it and the next runs straight; `tile2` bends, `tile3` crosses.
    void BrushRiverOrRoad(int tile, int tile2, int tile3, int ground, int x1, int y1, int x2, int y2);

    // -- Ways
    // The cells of a shortest one, without the start; empty when there is none.
    std::vector<int> RecursiveSearchRoad(int x, int y, int targetX, int targetY) const;
    bool CanbeArrived(int cellA, int cellB, std::vector<_terminal*>& through) const;
    // Links the terminal to the seas around a red cell. `colours` has one for each cell.
    bool CalcSeaTerminal(const int* colours, int x, int y, _terminal* terminal);

    // -- Picture
    void Draw(int x, int y); // the window around the cell, now
    void RefreshView();      // the window around the middle of the view, with the next frame
    void RunPosition();      // every frame, before the root is drawn
    void Run(float dt);      // every tick: lets go of cells that were out of view for a while
    void setLevelVisible(bool visible);
    bool ShowCloud(bool) { return false; } // the clouds can't be switched

    // -- Camera
    void ProcTouchDownEvent(eng::Node* sender, const eng::Point& point);
    void ProcHoldEvent(eng::Node* sender, const eng::Point& point);
    void ProcReleaseEvent(eng::Node* sender, const eng::Point& point);
    void ProcDragEvent(eng::Node* sender, const eng::Point& point, const eng::Point& before, bool refresh);
    void ProcRefreshMapEvent(const eng::Point& point); // asks the server for the cells around
    void ZoomIn(float step);                           // to smaller cells
    void ZoomOut(float step);
    void setZoom(float zoom);       // 1 to 1.5
    void setNodeScale(float scale); // of what stands or floats above the ground
    void MovotoTarget(int x, int y);
    void MoveToTroop(int64_t troopId); // and follows it until the next touch
    void stopTracking();
    eng::Point ConvertGrid(int cell) const; // a little above the middle of the cell, on the screen
    void ConvertScreen(float& x, float& y, eng::Point screen) const; // the place on the map, in cells
    void ConvertScreen(int& cell, eng::Point screen) const;          // -1 outside the map
    static float getAngle(eng::Point from, eng::Point to);           // degrees, clockwise from straight up
    bool switchRootPosToMapCoordinate(eng::Point screen, int& x, int& y) const; // false outside the map

    // -- Marks on cells
    void ShowFocusOnPos(int x, int y);
    void HideFocus();
    void AddGridIcon(int x, int y, int kind);
    void RemoveGridIcon(int x, int y, int kind);
    void RemoveAllFightIcon();
    void SetCapital(int x, int y, const std::string& name);
    void SetSelectCity(int x, int y);

    // -- Marches and borders
    void AddArrow(int64_t troopId, int kind, const std::vector<int>& route, int64_t begin, int64_t end);
    void ClearArrow();
    void ClearArrow(int64_t troopId); // all arrows on the cells of its way; it marches on
    void ShowArrow(const std::vector<int>& route);
    void ShowEdge(int x, int y, int width, int height);

    eng::Node* m_pRoot = nullptr;
    int m_nWidth = 0, m_nHeight = 0;     // 0 until a map is loaded
    int64_t refreshStamp = 0;            // of the last map answer
    eng::Point m_ptViewCentre{5, -0.5f}; // cells
    float m_fZoom = 1;
    float m_fTileWidth = HalfCell,
          m_fTileHeight = CellHeight; // half the width and the height of a cell, zoomed

    std::vector<std::unique_ptr<LandArea>> m_vecLandAreas; // area 1 is the first
    std::vector<std::unique_ptr<_terminal>> m_vecTerminals;
    std::vector<std::unique_ptr<GeographyArea>> m_vecSeaAreas;
    std::list<_city> m_listCities;
    std::map<int64_t, _trooptrack> m_mapTroopTracks; // by troop

private:
    enum Marker { Focus, Capital, SelectedCity, Markers };
    struct Mark {
        eng::Point cell;
        bool isShown = false;
    };
    // The figures of the marches of one kind.
    struct Figures {
        eng::Ptr<eng::SpriteBatch> batch;
        std::vector<eng::Ptr<eng::Sprite>> pool;
        size_t shown = 0;
    };
    struct Window {
        int left, bottom, right, top; // the last column and row included
    };
    using Icons = std::map<int, std::vector<_mapnode>>;      // by cell, the newest first
    static constexpr int m_nViewCols = 20, m_nViewRows = 20; // of the window, in cells
    static constexpr size_t MostNames = 100;
    static constexpr float NameSize = 25, StarSide = 48; // of the capital's star, before the name

    bool contains(int x, int y) const;
    Window onMap(int x, int y, int64_t columns, int64_t rows) const; // the part that lies on it
    MapCellView& view(int cell);
    void forgetView();
    void SearchNextGrid(int from, std::vector<int>& origins, std::vector<int>& reached) const;

    MapCell& repaint(int x, int y); // the cell, which will be drawn anew
    void FixGrid(int tile, int x, int y, int base);
    void FixGridLeft(int upper, int lower, int x, int y, int tile, int base);
    void FixGridRight(int upper, int lower, int x, int y, int tile, int base);
    template<class Lay> void brushLine(int x1, int y1, int x2, int y2, Lay lay);

    eng::Point groundOf(eng::Point cell) const; // in the root
    // On the screen. `aside` is measured on the ground at zoom 1.
    eng::Point middleOf(eng::Point cell, eng::Point aside = {}) const;
    eng::Point nameOf(eng::Point cell) const;
    eng::Point inCells(eng::Point way) const; // a way on the ground
    void setCamera(float zoom);
    void lookAt(eng::Point cell);
    void moveBy(eng::Point way);
    void changeZoom(float zoom);
    void jumpTo(eng::Point cell);
    void follow();
    void askServer();

    Window windowAround(int x, int y) const;
    void showCell(int x, int y, int64_t now);
    void buildCell(int x, int y, MapCellView& view);
    void showNames(int x, int y, const Window& window);
    int showNPCCityName(int x, int y);
    void showName(int cell, const std::string& name, int relation);
    void GarbageBack();

    void placeMarkers();
    Icons::iterator removeIcons(Icons::iterator icons, int kind);
    void placeIcons();
    void loadFigures();
    eng::Point placeOf(const _trooptrack& track) const;
    void moveFigures();
    MapCellView& carriersOf(int cell);
    void showEdgesOf(int x, int y);

    std::vector<MapCell> m_pCells;
    std::vector<std::unique_ptr<MapCellView>> m_pCellViews; // null until there is something to show
    std::array<int32_t, 2> headerValues{};                  // of the map file
    int m_nGarbageCursor = 0;
    bool isStale = false;   // the window is to be drawn anew
    eng::Point m_ptRootPos; // where the root stands in the scene
    eng::Point m_ptViewPos; // cells: how far the map is moved under the window

    eng::Ptr<eng::Node> m_pOverlay;
    std::vector<eng::Ptr<eng::SpriteBatch>> m_vecLevels;
    std::vector<Figures> figures;
    bool m_bArrowsBusy = false; // the marches are being cleared
    eng::Ptr<eng::Sprite> m_pSelect, m_pSelectIn, m_pCapital, m_pSelectCity;
    std::array<Mark, Markers> m_ptMarkerCells;
    int m_nBlinkCount = 0;
    bool m_bBlinkAlt = false; // the focus shows its bright picture
    float m_fCapitalNameWidth = 0;
    std::array<eng::Ptr<eng::SpriteBatch>, 4> iconBatches;
    Icons m_listGridIcons;
    eng::Ptr<eng::SpriteBatch> plateBatch; // behind the names
    std::array<eng::Ptr<eng::Sprite>, MostNames> m_pNamePlates;
    size_t m_nNamePlates = 0, namesShown = 0; // made so far, and in use
    std::unique_ptr<MapClouds> clouds;

    double m_dMapClock = 0, m_dLastTime = 0; // seconds: the map's own, and the wall's at the last frame
    int64_t m_nTrackTroopId = 0;
    double m_dLastTrackRefresh = 0;
    bool s_bMapMoved = false; // by the finger that is down
    float s_fMoveLength = 0;
};
