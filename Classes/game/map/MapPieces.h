#pragma once

#include "engine/scene/SpriteBatch.h"

#include <array>

// The pictures that marches and borders are put together from. They lie on the ground: in every frame the
// batches are filled anew from the masks of the sprites that are drawn.
struct MapPieces {
    using Batch = eng::Ptr<eng::SpriteBatch>;
    std::array<Batch, 5> m_pArrow, m_pArrow_enemy; // turns (two pictures), straight ways, starts, ends
    std::array<Batch, 24> m_pEdge;                 // six pictures each of own, enemy, allied and other land

    static MapPieces& all(); // made at the first call, for good

    // `m_nArrowMask`: a bit for each piece of the cell, and these.
    enum Arrow {
        StartRight = 1,
        StartAbove = 1 << 1,
        StartBelow = 1 << 2,
        StartLeft = 1 << 3,
        EndRight = 1 << 4,
        EndAbove = 1 << 5,
        EndBelow = 1 << 6,
        EndLeft = 1 << 7,
        TurnBelowRight = 1 << 8,
        TurnLeftAbove = 1 << 9,
        TurnLeftBelow = 1 << 10,
        TurnAboveRight = 1 << 11,
        AlongRow = 1 << 12,
        AlongColumn = 1 << 13,
    };
    static constexpr int EnemyShift = 14; // of an enemy's pieces
    // The sprite on the left half of the cell draws all pieces but `TurnAboveRight`, which lies in the right
    // half.
    static constexpr int LeftCarrier = 1 << 28, RightCarrier = 2 << 28;

    // `m_nEdgeMask`: below 0 for the left half of the cell, above 0 for the right one.
    static constexpr int EdgeColour = 1 << 24; // times the colour's number

private:
    MapPieces();
};
