#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// The officer picker that several screens share.
class UIMarch_Jumpout : public Single<UIMarch_Jumpout> {
public:
    void showjumpoutlayoutbytype(int slot);
    void ShowOfficerList(int64_t leftOut, int opener);
    void resetofficerid();
    void closejumpoutlayout();
};
