/*
 * Declares the builders of the two download windows for direct calls.
 */
#pragma once

#include "content/ui/Windows.h"
#include "game/title/DownloadWindows.h"

namespace solvane::parts {

Downloading2& DownloadProgress(SceneObject& root);
UpdateDownloadPopup& DownloadQuestion(SceneObject& root);

}
