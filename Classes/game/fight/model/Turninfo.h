#pragma once

// One turn of a battle.
class Turninfo {
public:
};
