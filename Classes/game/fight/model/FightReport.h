#pragma once

// What the fight server said when a battle opened.
class FightReport {
public:
    bool isAvailableFightReport() const;
};
