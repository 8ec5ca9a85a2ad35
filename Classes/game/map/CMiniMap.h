#pragma once

#include "engine/core/Geometry.h"
#include "engine/scene/SpriteBatch.h"

#include <array>
#include <string>
#include <vector>

namespace eng {
class ImageView;
class TextNode;
} // namespace eng

// The small map over the world map: a dot for each of the 60 x 60 cells around the middle of the view.
class CMiniMap {
public:
    CMiniMap();
    ~CMiniMap();
    CMiniMap(const CMiniMap&) = delete;

    void LoadMiniMap(const std::string&);
    void Run(float); // every frame
    void Pause(bool paused);
    void RefreshView(int x, int y); // names the cell, and draws the dots anew with the next frame

    // True when the finger meant this map, so that the world map doesn't hear of it.
    int ProcReleaseEvent(eng::Node* sender, const eng::Point& point);
    int ProcDragEvent(eng::Node* sender, const eng::Point& point, const eng::Point& before);
    // Large on a screen, where it can be dragged; or back in its corner.
    void SwitchState(bool expanded, eng::Node* screen);

    void SetCapital(int x, int y); // shows nothing of its own
    void ClearClubCapital();
    void AddClubCapital(int x, int y, const std::string& name, bool war);

    struct Pixel {
        int x, y, depth;
        eng::Color colour;
    };
    void SetPixelValue(int x, int y,
                       eng::Color colour); // notes where a cell lies on a picture of the whole map
    std::vector<Pixel> m_listPixels;

    eng::Node* m_pNode = nullptr;
    bool m_bRefreshPending = false;
    bool rebuildAfterJump = false; // true: a map answer has come since the view last asked for one

private:
    enum Dot { AllyCapital, WarCapital, Self, Ally, Enemy, Neutral, City, Mountain, Water, Dots };
    struct Layer {
        eng::Ptr<eng::SpriteBatch> batch;
        eng::Quad dot; // in the middle of the map
    };
    struct Capital {
        int x, y;
        bool war;
    };

    void drawDots();
    void add(Dot kind, int x, int y);
    Dot dotOf(int cell) const;

    static constexpr float m_nCentreX = 1550, m_nCentreY = 260; // in its corner of the screen

    eng::Ptr<eng::Node> m_pBackground; // with all that stands on it
    eng::Ptr<eng::Node> m_pCameraFrame;
    eng::Ptr<eng::ImageView> m_pLabelPlate;
    eng::Ptr<eng::TextNode> m_pCoordLabel;
    std::array<Layer, Dots> layers;
    std::vector<Capital> m_listClubCapitals;
    int middleX = 0, middleY = 0; // cell
    bool m_bExpanded = false;
    bool m_bPaused = false;
    bool s_bDragged = false; // the finger that is down has moved too far for a tap
    float moveLength = 0;
};
