#pragma once

#include <string>

namespace eng {
struct Point;
class Node;
} // namespace eng

// The small map beside the world map.
class CMiniMap {
public:
    void LoadMiniMap(const std::string& file);
    void Run(float dt);
    void Pause(bool paused);
    void RefreshView(int x, int y); // around the cell, with the next frame
    int ProcReleaseEvent(eng::Node* sender, const eng::Point& point);
    int ProcDragEvent(eng::Node* sender, const eng::Point& point, const eng::Point& before);
    void SetCapital(int x, int y);
    void ClearClubCapital();
    void AddClubCapital(int x, int y, const std::string& name, bool own);

    eng::Node* root = nullptr;
    bool isRunning = false;
    bool refreshPending = false;
    bool rebuildAfterJump = false;
};
