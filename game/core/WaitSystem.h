#pragma once

#include "game/core/DownloadManager.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The screen while the game starts: tells when the server can't be reached, and leads to the title.
class WaitSystem final : public Behaviour {
public:
    Ref<SceneObject> dialog;
    Ref<CustomButton> dialogButton;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void DrawDialog(bool drawn);
    void HearButtons();
    void FollowCatalog();
    void MoveWhenReady();

    DownloadManager::UpdateCatalogState updateCatalogState = DownloadManager::UpdateCatalogState::None;
    bool isUpdate = true;
    bool isDrawDialog = false;
    bool isUIManagerDips = false;
    float timer = 1;
};

}
