#pragma once

class Tour;

// From the company's logo, through registration, story and first battle, until the general welcomes Erika
// to her city.
void playOpening(Tour& tour);
void fightFirstBattle(Tour& tour); // which is part of it
