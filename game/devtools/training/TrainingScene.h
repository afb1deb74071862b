#pragma once

#include "engine/ui/Label.h"
#include "game/core/SceneRootBase.h"

namespace solvane {
class CameraController;
}

namespace solvane::Battle::Training {

// A scene in which a party fights against enemies that the developer chooses. Developers open it by a
// SceneJump.
class TrainingScene final : public SceneRootBase {
public:
    Ref<CameraController> camera_controller;
    // Covers the screen until the party has been created.
    Ref<SceneObject> fade_obj;
    Ref<Label> fade_text;

    void FadeActive(bool in_active) { fade_obj->SetActive(in_active); }
    void FadeText(std::string in_text) { fade_text->text = std::move(in_text); }

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;

private:
    Task<> Begin();
};

}
