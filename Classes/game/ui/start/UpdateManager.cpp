/*
 * Checks for newer resources and fetches them one version at a time. A check that finds nothing
 * newer sets the hub's updateFinished; a finished package starts the next download, which builds a
 * new downloader from the version stored by then and checks again. ResultManager hears the
 * downloader, passes progress to the log-in screen and reads the mode to tell a complete download
 * from an update.
 */
#include "game/ui/start/UpdateManager.h"

#include "NetSettings.h"
#include "engine/core/files.h"
#include "engine/core/store.h"
#include "game/data/LangTable.h"
#include "game/net/CMainLoop.h"
#include "game/ui/kit/say.h"
#include "game/ui/start/UI_Login.h"

#include <algorithm>

static constexpr char VersionKey[] = "current-version-code", DownloadedKey[] = "downloaded-version-code";
static constexpr char StartsKey[] = "start-without-check"; // how many there were in a row
// The first stands in when no version is stored; the second is stored when everything is to be
// fetched.
static constexpr char FirstVersion[] = "1010001", BeforeFirstVersion[] = "10000";

// The start menu shows its button.
static void finish() { hub().updateFinished = true; }

UpdateManager::UpdateManager() : server(UpdateServer) {}

eng::Downloader* UpdateManager::getAssetsManager(bool complete) {
    // An existing downloader is returned whatever is asked for, so download() drops it first to
    // get one for its own mode and version.
    if (downloader) return downloader;
    if (eng::store::getText(VersionKey).empty()) eng::store::setText(VersionKey, FirstVersion);
    if (complete) eng::store::setText(VersionKey, BeforeFirstVersion);
    // An update from 1010001 looks in release/1010001/resource_cn/, a complete download in
    // release/complete/1010001/resource_cn/.
    const std::string version =
        complete ? std::string("complete/") + FirstVersion : eng::store::getText(VersionKey);
    const std::string from = server + "tarskupdatemanager/release/" + version + "/resource_cn/";
    downloader =
        eng::make<eng::Downloader>(from + "package.zip", from + "version.txt", eng::files::writable());
    downloader->setDelegate(ResultManager::getInstance());
    return downloader;
}

// What keeps the game from getting as far as the check, which could fetch something better, has to go. Once
// it may have been the player, who closed it.
void UpdateManager::beginStart() {
    const int starts = eng::store::getInt(StartsKey);
    // The count is 0 at the first start and 2 at the third, so the third in a row that never
    // reached checkCompleteResources clears the downloads.
    if (starts >= 2) eng::Downloader::forget(eng::files::writable());
    eng::store::setInt(StartsKey, starts + 1);
}

void UpdateManager::checkCompleteResources() {
    eng::store::setInt(StartsKey, 0);
    eng::store::setBool("completeresource", true);
    checkUpdate();
}

void UpdateManager::checkUpdate() {
    if (server.empty()) return finish();
    getAssetsManager(false)->check(
        [](bool isNewer) { isNewer ? say(msg::UpdateAvailable, Information) : finish(); });
}

void UpdateManager::UpdateResources() { download(Update); }
void UpdateManager::downloadCompleteResources() { download(Complete); }

void UpdateManager::download(Mode wanted) {
    mode = wanted;
    downloader = nullptr;
    getAssetsManager(mode == Complete)->setTimeout(5);
    downloader->check([this](bool isNewer) {
        // The download starts only if something is newer; if it can't start, the start menu still
        // gets its button.
        if (!isNewer || !downloader->start()) finish();
    });
}

void ResultManager::onProgress(int percent) {
    const bool unpacking = percent >= 100;
    UI_Login* login = UI_Login::getInstance();
    // A negative percentage is shown as 0; from 100 on the text changes to unpacking.
    login->setLoadingProgress(std::max(0, percent));
    login->showUpdateState(
        LangTable::getInstance()->getString("quest", unpacking ? "uncompressing" : "updating"), !unpacking);
}

void ResultManager::onSuccess() {
    UpdateManager* updates = UpdateManager::getInstance();
    // The mode has to be read before UpdateResources, which sets it to Update.
    if (updates->mode == UpdateManager::Complete) eng::store::setBool("completeresource", true);
    updates->UpdateResources(); // on to the version after this one
}

void ResultManager::onError(int code) {
    if (code == Unpacking) {
        eng::store::setInt(DownloadedKey, 0);
        // A damaged complete package ends in this message without finish(); other errors let the
        // player go on with what he has.
        if (UpdateManager::getInstance()->mode == UpdateManager::Complete)
            return say(msg::DownloadDamaged, Information);
    }
    finish();
}
