#pragma once

#include "game/ui/kit/Single.h"

// Writing a mail to the group.
class newMail : public Single<newMail> {
public:
    void closeNewMail();
};
