#pragma once

#include "engine/render/Renderer.h"

namespace solvane {

enum class ObjectGroup;

// A ring on the ground under a fighter. Its colour shows the side.
class TeamConflictCircleUI final : public Behaviour {
public:
    struct ColorData {
        ObjectGroup group{};
        Color color;
    };

    std::vector<ColorData> color_datas;
    std::vector<Ref<MeshRenderer>> images;

    // Finds the ground at this position. The ring stays at that height.
    void Initialize(ObjectGroup in_owner_group, glm::vec3 in_position);
    void SetPos(glm::vec3 in_position);

private:
    float height = 0;
};

}
