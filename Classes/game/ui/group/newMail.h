#pragma once

#include "game/ui/Single.h"

// Writing a mail to the group.
class newMail : public Single<newMail> {
public:
    void closeNewMail();
};
