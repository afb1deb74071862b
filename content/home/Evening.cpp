/*
 * Bakes the light of a low sun into the vertex colours of a whole scene. Seen builds the scene,
 * and Add merges its meshes without the triangles that face away from the eye. Each remaining
 * vertex gets its colour from Glow or, if that returns none, from Lit. The light is constant here
 * and has the same values as the NIGHT entry in Daylight.cpp.
 */
#include "content/home/Evening.h"

#include "engine/render/Renderer.h"

namespace solvane::parts::evening {

Color Lit(Color own, glm::vec3 normal, float distance) {
    const glm::vec3 to_sun = glm::normalize(glm::vec3(0.2f, 0.34f, 1));
    const glm::vec3 sun(1.15f, 0.62f, 0.36f), sky(0.72f, 0.58f, 0.78f), ground(0.5f, 0.38f, 0.5f),
        haze(0.98f, 0.66f, 0.58f);
    // A wall that faces the viewer, with the normal (0, 0, -1), gets nothing from the sun, only
    // the mean of ground and sky: (0.61, 0.48, 0.64). A floor gets a red of about 0.72 + 1.15 *
    // 0.316 = 1.08.
    const glm::vec3 light =
        glm::mix(ground, sky, 0.5f + 0.5f * normal.y) + sun * std::max(0.0f, glm::dot(normal, to_sun));
    return Color(glm::mix(glm::vec3(own) * light, haze, 0.75f * (1 - std::exp(-distance / 220))), own.a);
}

namespace {

// Glows in the dusk, whatever light falls on it.
std::optional<Color> Glow(Color own, int pane) {
    const auto is = [&](const char* name) {
        return glm::distance(glm::vec3(own), glm::vec3(ParseColor(name))) < 0.01f;
    };
    if (is("#FFF3CE") || is("#FFE9A8")) return ParseColor("#FFF0C4");
    const bool is_glass = glm::distance(glm::vec3(own), glm::vec3(window_glass)) < 0.01f;
    // 29 leaves 1 when divided by 7, so of each seven panes, 0 to 2 stay dark and 3 to 6 glow.
    // Pane 10 gives 290 % 7 = 3 and is lit.
    if (!is_glass || pane * 29 % 7 < 3) return std::nullopt;
    return pane % 2 ? ParseColor("#FFD58A") : ParseColor("#FFBE6E");
}

void Add(MeshData& all, const MeshRenderer& thing, glm::vec3 place, glm::vec3 eye) {
    const MeshData& form = thing.mesh->Data();
    const glm::mat4& matrix = thing.transform().Matrix();
    const Color color = thing.materials.front()->GetColor("_Color");
    // Six faces of two triangles with three corners each. Index 72 thus begins box 2, provided
    // that nothing but boxes comes before it in the mesh.
    constexpr size_t corners_of_box = 36;
    // Where its vertices stand among all.
    std::vector<int> numbers(form.vertices.size(), -1);
    for (size_t i = 0; i + 2 < form.triangles.size(); i += 3) {
        std::array<glm::vec3, 3> at;
        for (size_t corner = 0; corner < 3; ++corner)
            at[corner] =
                place + glm::vec3(matrix * glm::vec4(form.vertices[size_t(form.triangles[i + corner])], 1));
        const glm::vec3 across = glm::cross(at[1] - at[0], at[2] - at[0]);
        if (glm::dot(across, eye - at[0]) <= 0) continue;
        for (size_t corner = 0; corner < 3; ++corner) {
            const auto vertex = size_t(form.triangles[i + corner]);
            if (numbers[vertex] >= 0) {
                all.triangles.push_back(numbers[vertex]);
                continue;
            }
            numbers[vertex] = int(all.vertices.size());
            const Color own = form.colors.empty() ? Color(1) : form.colors[vertex];
            const glm::vec3 normal = glm::normalize(glm::mat3(matrix) * form.normals[vertex]);
            const float distance = glm::distance(eye, at[corner]);
            const auto glow = Glow(own, int(i / corners_of_box));
            all.triangles.push_back(numbers[vertex]);
            all.vertices.push_back(at[corner]);
            all.colors.push_back(glow ? *glow : Lit(own * color, normal, distance));
        }
    }
}

}

MeshData Seen(void (*build)(Scene& scene), glm::vec3 place, glm::vec3 eye) {
    const auto scene = Make<Scene>("Evening");
    build(*scene);
    MeshData all;
    for (const auto& root : scene->Roots())
        for (const auto& thing : root->GetAllInChildren<MeshRenderer>(true))
            Add(all, *thing, place, eye);
    return all;
}

}
