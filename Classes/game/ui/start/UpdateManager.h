#pragma once

#include "engine/update/Downloader.h"
#include "game/ui/kit/Single.h"

#include <string>

// Asks the update server for newer resources and fetches them, version after version.
class UpdateManager : public Single<UpdateManager> {
public:
    enum Mode { Complete = 1, Update = 2 };

    static void beginStart();      // of the program, before it reads a file that an update may have brought
    void checkCompleteResources(); // the start menu's entry
    void checkUpdate();
    void UpdateResources();
    void downloadCompleteResources();

    std::string server; // its address, with a slash at the end; without one nothing is ever newer

private:
    friend class ResultManager;
    friend class Single<UpdateManager>;
    UpdateManager();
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
