#pragma once

#include "game/data/QV7UserDataBase.h"

// Held by their ids. No answer says more of them than the player's own record does.
class UserTask : public QV7UserDataBase {
public:
    UserTask() : QV7UserDataBase(0) {}
};

class UserDesignation : public QV7UserDataBase {
public:
    UserDesignation() : QV7UserDataBase(0) {}
};
