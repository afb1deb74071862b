#pragma once

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace solvane {

// Highlights the outline of one object at a time, including its children.
class TargetOutlineComponent final : public Object {
public:
    struct OutlineData {
        Color outline_color = {1, 0, 0, 1};
        // 0 is the thinnest line, 1 the thickest.
        float outline_width = 0.6f;
        int render_queue = 2451;
    };

    void Attach(Ref<SceneObject> in_object, const OutlineData& in_data);
    void ChangeOutline(const OutlineData& in_data);
    void Detach();

protected:
    void OnDestroyed() override { Detach(); }

private:
    Ref<SceneObject> parent;
    // Drawn in addition to the object's own materials.
    std::shared_ptr<Material> outline;
};

}
