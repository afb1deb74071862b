#pragma once

#include "game/world/FieldObject.h"

namespace engine {
class Animator;
class Properties;
class SkinnedMeshRenderer;
}

namespace solvane {

// The model of a person in the crowd. A model that stands in a field on its own fades when the player's
// character is near. All others are faded by their BackgroundNpcObject.
class BackgroundModelObject final : public FieldObject {
public:
    // Set by the model's template. `is_npc_manager_child` is set by BackgroundNpcObject.
    std::vector<Ref<SkinnedMeshRenderer>> mesh_renderers;
    Ref<Animator> simple_animation;
    bool is_npc_manager_child = false;

    const std::vector<Ref<SkinnedMeshRenderer>>& GetRenderer() const { return mesh_renderers; }
    // `in_name` is a state of the animator.
    void SetAnimation(const std::string& in_name);
    bool IsExistAnimation(const std::string& in_name) const;
    // Affects only this model, even if others share its materials.
    void SetOpacity(float in_opacity);

protected:
    // Hides the model until other code activates it.
    void OnStart() override;
    void OnFrame() override;

private:
    std::shared_ptr<Properties> look_;
};

}
