#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace eng {
struct Point;
class Node;
} // namespace eng

// Kinds of icon that mark a cell.
enum MapIcon { CampIcon = 1, ShieldIcon = 2, AbandonedIcon = 4 };

// The world map: 600 x 600 cells under a camera that the player moves.
class CMap {
public:
    bool Load(const std::string& file);
    bool Reload(const std::string& file);
    bool LoadAreaInfo(const std::string& file);
    void cleanMap();
    void Run(float dt);
    void RunPosition();
    void Draw(int x, int y);
    void RefreshView();
    void ProcTouchDownEvent(eng::Node* sender, const eng::Point& point);
    void ProcHoldEvent(eng::Node* sender, const eng::Point& point);
    void ProcReleaseEvent(eng::Node* sender, const eng::Point& point);
    void ProcDragEvent(eng::Node* sender, const eng::Point& point, const eng::Point& before, int flag);
    void ProcRefreshMapEvent(const eng::Point& point);
    void ZoomIn(float step);
    void ZoomOut(float step);
    void stopTracking();
    void MovotoTarget(int x, int y);
    void MoveToTroop(int64_t troopId);
    void ShowFocusOnPos(int x, int y);
    void HideFocus();
    int getGridType(int cell) const;
    void BrushWithRuber(int tile, int x, int y, int size, int value);
    void BrushWithSingleIndex(int tile, int x, int y, int size, int value, int onlyOver);
    void ClearGridLevel(int cell);
    void SetGridFlag(int cell, bool blocked);
    void AddGridIcon(int x, int y, int kind);
    void RemoveGridIcon(int x, int y, int kind);
    void RemoveAllFightIcon();
    void SetCapital(int x, int y, const std::string& name);
    void AddArrow(int64_t troopId, int kind, const std::vector<int>& route, int64_t begin, int64_t end);
    void ClearArrow();
    void ShowArrow(const std::vector<int>& route);
    void ShowEdge(int x, int y, int width, int height);

    eng::Node* root = nullptr;
    int width = 0;
    int height = 0;
    int64_t refreshStamp = 0; // of the last map answer
};
