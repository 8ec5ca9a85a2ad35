/*
 * Starts no check and no download; each call returns at once.
 */
#include "game/ui/UpdateManager.h"

void UpdateManager::checkUpdate() {}
void UpdateManager::UpdateResources() {}
void UpdateManager::checkCompleteResources() {}
void UpdateManager::downloadCompleteResources() {}
