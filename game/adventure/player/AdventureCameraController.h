#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace engine {
class VirtualCamera;
}

namespace solvane {

// From where a story is seen. Until a block says so, the field's camera goes on.
class AdventureCameraController final : public StoryPart, public Carries<ScriptCameraInfo> {
public:
    // Set by the scene. It goes before those of the field.
    Ref<VirtualCamera> controllCamera;

    void Execute(std::shared_ptr<const ScriptCameraInfo> camera) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void End() override;

protected:
    void OnRemove() override { End(); }

private:
    // The picture changes at once, also when it goes back to the field's.
    static void CutTo(SceneObject& camera, bool is_shown);

    // In metres a second, for as many.
    glm::vec3 speed = {0, 0, 0};
    float left = 0;
};

}
