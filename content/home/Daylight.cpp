/*
 * Keeps one fixed set of colours and directions for each time of day and bakes it into vertex
 * colours. Seen builds a temporary scene; Add then walks through its meshes, drops the triangles
 * that face away from the eye, and colours the remaining vertices with Glow or Lit. The merged
 * mesh gets no normals, so it has to be drawn without further lighting. The accessors return
 * references into one constant table, so a time of day has the same address on each call.
 */
#include "content/home/Daylight.h"

#include "engine/render/Renderer.h"
#include "game/data/GameDataAccessor.h"
#include "game/menus/home/CharacterViewMain.h"

namespace solvane::parts {

// The keys are the values of CharacterViewMain::GetTimeZone.
static const std::map<std::string_view, Daylight> hours = {
    // The sun stands behind the viewer, and the sea is still pale.
    {"MORNING",
     {.sea_and_sky = {"#3F7FA6", "#6BA3C4", "#9CC6DA", "#CBE0E6", "#FBE9D3", "#FDEBD2", "#F6DFDA", "#CBDCF0",
                      "#97C0EA", "#669FDA", "#3F7BC4"},
      .clouds_below = "#FFF1E4",
      .clouds_above = "#E8D9EA",
      .waves = "#FFFFFF",
      .to_sun = {-0.5f, 0.6f, -0.7f},
      .sun = {0.6f, 0.5f, 0.38f},
      .sky = {0.7f, 0.76f, 0.9f},
      .ground = {0.54f, 0.54f, 0.58f},
      .haze = {0.87f, 0.9f, 0.95f},
      .rim = "#FFE3B8",
      .character_tint = "#FFFAF4"}},
    {"NOON",
     {.sea_and_sky = {"#1F6E9E", "#2F86B8", "#4E9FCB", "#86C2DE", "#CDE9F4", "#D3EDF8", "#AEDCF5", "#82C3EE",
                      "#58A6E2", "#3A86CF", "#2566AE"},
      .clouds_below = "#FFFFFF",
      .clouds_above = "#E4EEF8",
      .waves = "#FFFFFF",
      .to_sun = {0.2f, 1, -0.35f},
      .sun = {0.52f, 0.48f, 0.42f},
      .sky = {0.74f, 0.79f, 0.88f},
      .ground = {0.55f, 0.56f, 0.6f},
      .haze = {0.72f, 0.86f, 0.96f},
      .shadow_length = 0.2f,
      .rim = "#FFF6E0",
      .character_tint = "#FFFFFF"}},
    // Despite its name, this is the evening: the sun sets over the sea, in the background.
    {"NIGHT",
     {.time = Daylight::Time::Evening,
      .sea_and_sky = {"#5F5C96", "#9A70A8", "#D88A9A", "#F5A98C", "#FFC98F", "#FFC08A", "#FA9C86", "#E5799A",
                      "#A368B4", "#5F57A8", "#2F3B84"},
      .clouds_below = "#FFB58C",
      .clouds_above = "#B56FA8",
      .waves = "#FFD9A0",
      .sun_place = {{222, 30, 900}},
      .sun_disc = "#FFF1C9",
      .wide_glow = {0.42f, 0.2f, 0.08f},
      .near_glow = {0.6f, 0.42f, 0.22f},
      .to_sun = {0.2f, 0.34f, 1},
      .sun = {1.15f, 0.62f, 0.36f},
      .sky = {0.72f, 0.58f, 0.78f},
      .ground = {0.5f, 0.38f, 0.5f},
      .haze = {0.98f, 0.66f, 0.58f},
      .shadow_length = 1,
      .is_dark = true,
      .rim = "#FF9A5C",
      .character_tint = "#FFF0EC"}},
    {"MIDNIGHT",
     {.time = Daylight::Time::Night,
      .sea_and_sky = {"#0D1533", "#152048", "#1E2D5E", "#2C3F78", "#4A5F9C", "#4A5F9C", "#384B86", "#28386F",
                      "#1A2655", "#10193E", "#090E28"},
      .clouds_below = "#4A5C94",
      .clouds_above = "#27345F",
      .waves = "#AFC4F0",
      .sun_place = {{222, 170, 900}},
      .sun_disc = "#F4F6FF",
      .wide_glow = {0.08f, 0.12f, 0.26f},
      .near_glow = {0.16f, 0.22f, 0.4f},
      .to_sun = {0.2f, 0.5f, 1},
      .sun = {0.3f, 0.38f, 0.64f},
      .sky = {0.28f, 0.32f, 0.54f},
      .ground = {0.18f, 0.19f, 0.33f},
      .haze = {0.2f, 0.26f, 0.48f},
      .shadow_length = 1,
      .is_dark = true,
      .rim = "#9FB8FF",
      .character_tint = "#C8D0F2"}}};

// A name without an entry in `hours` makes at() throw std::out_of_range, so each value that
// GetTimeZone can return needs one.
const Daylight& Daylight::Now() { return hours.at(CharacterViewMain::GetTimeZone()); }
const Daylight& Daylight::Noon() { return hours.at("NOON"); }
const Daylight& Daylight::Evening() { return hours.at("NIGHT"); }
const Daylight& Daylight::InField() { return GameDataAccessor::instance()->IsFreeMode() ? Now() : Noon(); }

// Scales each channel by the ratio of this sky to the noon sky, so at noon a colour comes back
// unchanged. At midnight, white becomes about (0.38, 0.41, 0.61); its red is 0.28 / 0.74.
Color Daylight::Shaded(Color at_noon) const {
    return Color(glm::vec3(at_noon) * sky / Noon().sky, at_noon.a);
}

// `normal` must have length 1; `to_sun` is normalized here because the table holds directions of
// other lengths. The light isn't clamped: a white surface that faces up at noon gets a red of
// about 0.74 + 0.52 * 0.93 = 1.22 before haze.
Color Daylight::Lit(Color own, glm::vec3 normal, float distance) const {
    const glm::vec3 light = glm::mix(ground, sky, 0.5f + 0.5f * normal.y) +
                            sun * std::max(0.0f, glm::dot(normal, glm::normalize(to_sun)));
    // Haze grows with distance but takes at most three quarters of the colour: about 4 percent at
    // 12 units and 47 percent at 220.
    return Color(glm::mix(glm::vec3(own) * light, haze, 0.75f * (1 - std::exp(-distance / 220))), own.a);
}

namespace {

// Returns the colour of a lamp or a lit window, which glow by themselves. None for everything else.
std::optional<Color> Glow(Color own, int pane) {
    const auto is = [&](const char* name) {
        return glm::distance(glm::vec3(own), glm::vec3(ParseColor(name))) < 0.01f;
    };
    if (is("#FFF3CE") || is("#FFE9A8")) return ParseColor("#FFF0C4");
    if (!IsLitWindow(own, pane)) return std::nullopt;
    return pane % 2 ? ParseColor("#FFD58A") : ParseColor("#FFBE6E");
}

// Needs at least one material and a normal for each vertex that is used. `eye` is in the same
// space as the vertices after `place` is added.
void Add(MeshData& all, const Daylight& light, const MeshRenderer& thing, glm::vec3 place, glm::vec3 eye) {
    const MeshData& form = thing.mesh->Data();
    const glm::mat4& matrix = thing.transform().Matrix();
    const Color color = thing.materials.front()->GetColor("_Color");
    // The index that each vertex of the form has in `all`; -1 until it is added.
    std::vector<int> numbers(form.vertices.size(), -1);
    for (size_t i = 0; i + 2 < form.triangles.size(); i += 3) {
        std::array<glm::vec3, 3> at;
        for (size_t corner = 0; corner < 3; ++corner)
            at[corner] =
                place + glm::vec3(matrix * glm::vec4(form.vertices[size_t(form.triangles[i + corner])], 1));
        const glm::vec3 across = glm::cross(at[1] - at[0], at[2] - at[0]);
        // The order of the corners tells which side a triangle faces. One that is seen edge-on or
        // has no area gives 0 and is dropped too.
        if (glm::dot(across, eye - at[0]) <= 0) continue;
        for (size_t corner = 0; corner < 3; ++corner) {
            const auto vertex = size_t(form.triangles[i + corner]);
            if (numbers[vertex] >= 0) {
                all.triangles.push_back(numbers[vertex]);
                continue;
            }
            // Taken before the push_back below, while the size is still the index of the new
            // vertex.
            numbers[vertex] = int(all.vertices.size());
            const Color own = form.colors.empty() ? Color(1) : form.colors[vertex];
            const glm::vec3 normal = glm::normalize(glm::mat3(matrix) * form.normals[vertex]);
            const float distance = glm::distance(eye, at[corner]);
            // `i` also counts the dropped triangles, so a window's number doesn't depend on `eye`.
            // Glow gets the colour without the material's tint. By day it isn't asked, and lamps
            // are shaded like any other surface.
            const auto glow = light.is_dark ? Glow(own, int(i / indices_per_box)) : std::nullopt;
            all.triangles.push_back(numbers[vertex]);
            all.vertices.push_back(at[corner]);
            all.colors.push_back(glow ? *glow : light.Lit(own * color, normal, distance));
        }
    }
}

}

MeshData Daylight::Seen(void (*build)(Scene& scene), glm::vec3 place, glm::vec3 eye) const {
    // The scene is only a workspace: Add copies what it needs into `all`. As `build` is a plain
    // function pointer, it can't carry this light along and has to look one up itself if it needs
    // it.
    const auto scene = Make<Scene>("Seen");
    build(*scene);
    MeshData all;
    for (const auto& root : scene->Roots())
        for (const auto& thing : root->GetAllInChildren<MeshRenderer>(true))
            Add(all, *this, *thing, place, eye);
    return all;
}

}
