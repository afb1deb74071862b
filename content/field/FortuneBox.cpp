/*
 * Builds a small box on four legs under its own roof, as one mesh whose parts carry their colours,
 * so that a single white material serves them all.
 */
#include "content/field/FieldForms.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"

using namespace solvane;

// A box in front of the shrine, where visitors pay to draw a paper that tells their fortune.
static const AuthoredTemplate fortuneBox("Field/FortuneBox", [](SceneObject& root) {
    MeshData form;
    // Here `place` is the middle of the box, unlike in AddBox: the legs are 0.7 high and placed at
    // 0.35, so they reach the ground.
    const auto box = [&](glm::vec3 size, glm::vec3 place, const char* color) {
        form.Add(forms::Box(size).Painted(ParseColor(color)), place);
    };
    for (float x : {-0.26f, 0.26f})
        for (float z : {-0.16f, 0.16f})
            box({0.08f, 0.7f, 0.08f}, {x, 0.35f, z}, "#8C6238");
    box({0.7f, 0.42f, 0.46f}, {0, 0.9f, 0}, "#D2483A");
    box({0.5f, 0.2f, 0.02f}, {0, 0.9f, 0.235f}, "#F7F1E3");
    box({0.3f, 0.03f, 0.1f}, {0, 1.12f, 0}, "#3A2C2A");
    box({0.84f, 0.06f, 0.6f}, {0, 1.42f, 0}, "#5B6478");
    for (float x : {-0.32f, 0.32f})
        box({0.05f, 0.32f, 0.05f}, {x, 1.25f, -0.16f}, "#8C6238");
    root.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1)));
});
