#include "game/devtools/LevelTools.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/ui/TextInput.h"

namespace solvane {

// Returns the size of the volume's bounding box along the axes of the world.
static glm::vec3 SizeInWorld(const BoxCollider& volume) {
    const glm::mat3 sides(volume.transform().Matrix());
    return glm::abs(sides[0] * volume.size.x) + glm::abs(sides[1] * volume.size.y) +
           glm::abs(sides[2] * volume.size.z);
}

void LDToolSetRootPoint::RotePointCreate() {
    PointDelete();
    const BoxCollider& volume = object().GetRequired<BoxCollider>();
    const glm::vec3 size = SizeInWorld(volume), center = volume.center;
    std::vector<glm::vec3> points = {center};
    // The grid is centred on the world's origin. Begin with the outermost grid point inside the box.
    const auto first = [this](float length) { return length / 2 - std::fmod(length / 2, setInterval); };
    for (float x = first(size.x); x >= -size.x / 2; x -= setInterval)
        for (float z = first(size.z); z >= -size.z / 2; z -= setInterval)
            points.emplace_back(x, center.y, z);
    for (const glm::vec3& point : points) {
        SceneObject& made = pointTemplate->Instantiate(object());
        made.transform.SetPosition(point);
        made.transform.SetLocalScale(glm::vec3(pointScale));
    }
}

void LDToolSetRootPoint::PointDelete() {
    while (!object().Children().empty()) {
        SceneObject* point = object().Children().front().Get();
        log::Info("{}", point->name);
        SceneObject::RemoveNow(point);
    }
}

void AssignDebugKey::OnFrame() {
    // While the player types into a text field, keys must not press buttons.
    if (Input::WasPressed(debug_key_code) && !TextInput::Focused() && button->IsUsable()) button->OnSubmit();
}

}
