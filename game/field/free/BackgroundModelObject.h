#pragma once

#include "game/world/FieldObject.h"

namespace engine {
class Animator;
class Properties;
class SkinnedMeshRenderer;
}

namespace solvane {

// The model of a person in the crowd. If the model belongs to a BackgroundNpcObject, that object fades the
// model. Any other model fades by itself when the player's character is near.
class BackgroundModelObject final : public FieldObject {
public:
    // Set by the model's template.
    std::vector<Ref<SkinnedMeshRenderer>> mesh_renderers;
    Ref<Animator> simple_animation;
    // Whether the model belongs to a BackgroundNpcObject.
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
