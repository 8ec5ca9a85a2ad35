/*
 * Declares one shared object that shows message boxes by number, from a list of error numbers or
 * for a club, looks up the text of a number and tells whether a given box is showing.
 */
#pragma once

#include "game/ui/Single.h"

#include <string>
#include <vector>

// The numbered message boxes.
class UI_Warning : public Single<UI_Warning> {
public:
    void LoadWarning();
    void showMessageBox(int number, int kind, const std::string& text, const std::string& speaker,
                        const std::string& portrait);
    void showMessageBoxbyErrorList(const std::vector<int>& errors);
    void showMessageBoxClub(const std::string& text, const std::string& name, const std::string& picture);
    std::string getWarningText(int number) const;
    void doSure();
    void closemenu();
    bool isShowing(int number) const;
};
