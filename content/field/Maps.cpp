#include "engine/assets/Assets.h"
#include "engine/render/DrawList.h"
#include "engine/render/Renderer.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/scene/Minimap.h"

using namespace solvane;

namespace {

// The resolution of the map's image, in pixels per map unit.
constexpr float sharpness = 2;

struct Seen {
    float height;
    std::array<DrawVertex, 3> corners;
};

// Draws a field as seen from high above, with north at the top.
class TopView {
public:
    explicit TopView(float units_a_metre) : scale(units_a_metre * sharpness) {}

    void Add(const MeshRenderer& thing) {
        const MeshData& form = thing.mesh->Data();
        const glm::mat4& place = thing.transform().Matrix();
        const Color color = thing.materials.front()->GetColor("_Color");
        for (size_t i = 0; i + 2 < form.triangles.size(); i += 3) {
            std::array<glm::vec3, 3> at;
            Color own = color;
            for (size_t corner = 0; corner < 3; ++corner) {
                const auto vertex = size_t(form.triangles[i + corner]);
                at[corner] = place * glm::vec4(form.vertices[vertex], 1);
                if (corner == 0 && !form.colors.empty()) own *= form.colors[vertex];
            }
            Add(at, own);
        }
    }

    std::shared_ptr<const Picture> Draw() {
        const auto picture = Picture::Target(glm::ivec2(Minimap::MAP_UNITS * sharpness));
        // Draw the lowest triangles first, so that roofs cover the ground.
        std::ranges::stable_sort(all, {}, &Seen::height);
        DrawList list;
        for (const Seen& seen : all)
            list.AddTriangles(seen.corners, std::array<uint16_t, 3>{0, 1, 2});
        list.Draw(*picture);
        return picture;
    }

private:
    void Add(const std::array<glm::vec3, 3>& at, Color color) {
        // Metres. Houses are lower than this, clouds and the sky are higher.
        constexpr float ceiling = 30;
        const glm::vec3 across = glm::cross(at[1] - at[0], at[2] - at[0]);
        const float height = std::max({at[0].y, at[1].y, at[2].y});
        if (across.y <= 0 || height > ceiling) return;
        const glm::vec3 sun = glm::normalize(glm::vec3(0.4f, 1, -0.35f));
        float light = 0.55f + 0.6f * std::max(0.0f, glm::dot(glm::normalize(across), sun));
        // DarkenedForGround has darkened the colours of the ground. Lighten them here.
        if (height < 0.1f) light *= 1.4f;
        color = Color(glm::vec3(color) * light, 1);
        Seen& seen = all.emplace_back(Seen{height, {}});
        for (size_t corner = 0; corner < 3; ++corner)
            seen.corners[corner] = {Minimap::MAP_UNITS * sharpness / 2 +
                                        glm::vec2(-at[corner].x, at[corner].z) * scale,
                                    {0, 0},
                                    color};
    }

    const float scale;
    std::vector<Seen> all;
};

}

// Draws the map from the field's scene, so that it always matches the field.
static std::shared_ptr<const Picture> DrawMap(const std::string& key) {
    const auto master = MasterDataAccessor::instance();
    for (const Map2DMasterData& map : master->GetMap2DMasterDatas()) {
        const auto field = map.mapImage == key ? master->GetFieldMaster(map.fieldId) : nullptr;
        const auto build = field ? AuthoredScene::Find(field->field_addressable_name) : nullptr;
        if (!build) continue;
        const auto scene = Make<Scene>(key);
        build(*scene);
        TopView view(float(map.scale) / 100);
        for (const auto& root : scene->Roots())
            for (const auto& thing : root->GetAllInChildren<MeshRenderer>(true))
                view.Add(*thing);
        return view.Draw();
    }
    return nullptr;
}

static const PictureDrawer maps("Map2D_", DrawMap);
