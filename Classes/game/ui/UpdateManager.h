#pragma once

#include "game/ui/Single.h"

// Fetches newer resources.
class UpdateManager : public Single<UpdateManager> {
public:
    void checkUpdate();
    void UpdateResources();
    void checkCompleteResources();
    void downloadCompleteResources();
};
