#pragma once

#include "engine/audio/MoviePlayer.h"
#include "game/core/SceneRootBase.h"
#include "game/title/DownloadWindows.h"

namespace solvane {

// Asks the player whether to download the game's main resources, shows a film during the download, and then
// opens the home screen.
class DownloadScene final : public SceneRootBase {
public:
    Ref<MoviePlayer> movie_controller;
    Ref<Downloading2> _downloadUI;
    Ref<UpdateDownloadPopup> _downloadCheckUI;

protected:
    void OnStart() override { Begin().Forget(); }
    void OnRemove() override;

private:
    Task<> Begin();
    Task<bool> Confirm();
    // Shows the error, and then returns to the title.
    void ShowError();
    void PlayMovie();
    void DispDownloadUI();
    void UpdateProgressBar();
    void GoHomeScene();
};

}
