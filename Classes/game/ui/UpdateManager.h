#pragma once

#include "engine/update/Downloader.h"
#include "game/ui/Single.h"

// Asks the update server for newer resources and fetches them, version after version.
class UpdateManager : public Single<UpdateManager> {
public:
    enum Mode { Complete = 1, Update = 2 };

    void checkCompleteResources(); // the start menu's entry
    void checkUpdate();
    void UpdateResources();
    void downloadCompleteResources();

private:
    friend class ResultManager;
    eng::Downloader* getAssetsManager(bool complete);
    void download(Mode mode);

    eng::Ptr<eng::Downloader> downloader;
    Mode mode = Update;
};

// Hears how the download goes.
class ResultManager : public Single<ResultManager>, public eng::DownloaderDelegate {
public:
    void onError(int code) override;
    void onProgress(int percent) override;
    void onSuccess() override;
};
