#pragma once

#include "content/field/Field.h"
#include "engine/render/Mesh.h"
#include "engine/render/Picture.h"
#include "game/platform/GameDefine.h"

namespace engine {
class MeshRenderer;
}

// What the pieces in Field.h are put together with. Forms stand on the ground and look to the south before
// they get their spot.
namespace solvane::parts {

// Beyond a field's edges the land lies lower, and houses reach down to it.
constexpr float plain_level = -0.3f;

void Put(SceneObject& object, Spot spot);
// Forms bring their own colours, as they look in the sun, so that each thing is drawn at once.
SceneObject& Stand(Scene& field, std::string name, Spot spot, MeshData form);
// Nobody walks through it. The second layer is for what cameras may look through.
void Block(SceneObject& thing, glm::vec3 size, const char* layer = GameDefine::WAll_01_LAYER);
// A part of the thing; `place` is the middle of its lower side.
SceneObject& BlockPart(SceneObject& thing, glm::vec3 size, glm::vec3 place,
                       const char* layer = GameDefine::WAll_01_LAYER);

// A part above everybody's heads, such as a roof. The thing fades when it comes before a camera.
void FadePart(SceneObject& thing, glm::vec3 size, glm::vec3 place);

// With its lower side at that place.
void AddBox(MeshData& form, glm::vec3 size, glm::vec3 place, Color color);
// A rod from one point to another.
void AddRod(MeshData& form, glm::vec3 from, glm::vec3 to, float thickness, Color color);
// Light around a point, less and less outwards, as seen along Z.
void AddGlow(MeshData& form, glm::vec3 middle, float radius, Color color);
// What shines by itself, below the object.
MeshRenderer& Glow(SceneObject& root, const char* name, MeshData light);
// One storey's, on a wall of that length whose middle stands before the matrix.
void AddWindows(MeshData& house, const glm::mat4& wall, float length, float height);

// What shines once it is dark in that field: a part of its windows, and a lamp with its light on the ground.
void LightWindows(const Scene& field, SceneObject& thing, MeshData& form);
void LightLamp(const Scene& field, SceneObject& thing, glm::vec3 place);

// Of cherry trees, four colours: in bloom, green, red, or bare.
std::array<const char*, 4> Leaves(const Scene& field);
// Whether snow lies on what reaches to the sky.
bool IsSnowy(const Scene& field);
// Shines into the eyes of who looks around in the evening.
void LowSun(Scene& field);

// From the horizon upwards.
MeshData SkyDome(float radius, Color horizon, Color top);

// What a thing's boards say, in letters that are as broad as high. All of it is drawn at once.
class Lettering {
public:
    Lettering(const char* text, Color board, Color ink);
    // On a board that looks in that direction, so far before the point; `step` leads from letter to letter.
    void Write(glm::vec3 point, float direction, float before, float size, glm::vec2 step);
    void PutOn(SceneObject& thing) &&;

private:
    std::shared_ptr<const Picture> letters_;
    int count_;
    MeshData form_;
};

inline const Color window_glass = ParseColor("#5E7C99"), window_frame = ParseColor("#F4F1EA");
constexpr size_t corners_of_box = 36;
// Of which box of a house; in some somebody is at home.
bool IsLitWindow(Color own, int box);

Color Shade(Color color, float light);
// The ground gets more light than whatever stands there.
Color OnGround(Color color);
// One of the bright colours of signs and wares, by any number.
Color Accent(int number);

}
