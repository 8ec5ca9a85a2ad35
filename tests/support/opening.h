#pragma once

class Tour;

// From the company's logo, through registration, story and first battle, until the general welcomes Erika
// to her city.
void playOpening(Tour& tour, int side = 2); // 1 the Allies, 2 the Axis
void fightFirstBattle(Tour& tour);          // which is part of it
