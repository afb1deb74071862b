#pragma once

#include "game/world/FieldObject.h"

namespace engine {
class Animator;
class Properties;
class SkinnedMeshRenderer;
}

namespace solvane {

// The look of somebody in the crowd. One that stands in a field by itself lets the player see through it when
// he is right beside it; one that belongs to the crowd is faded by that.
class BackgroundModelObject final : public FieldObject {
public:
    // Set by the model.
    std::vector<Ref<SkinnedMeshRenderer>> mesh_renderers;
    Ref<Animator> simple_animation;
    bool is_npc_manager_child = false;

    const std::vector<Ref<SkinnedMeshRenderer>>& GetRenderer() const { return mesh_renderers; }
    // By the names of the animation's states.
    void SetAnimation(const std::string& in_name);
    bool IsExistAnimation(const std::string& in_name) const;
    // Of this model alone, also where others share its materials.
    void SetOpacity(float in_opacity);

protected:
    // Whoever wants it shows it.
    void OnStart() override;
    void OnFrame() override;

private:
    std::shared_ptr<Properties> look_;
};

}
