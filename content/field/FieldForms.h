#pragma once

#include "content/field/Field.h"
#include "engine/render/Mesh.h"
#include "engine/render/Picture.h"
#include "game/platform/GameDefine.h"

namespace engine {
class MeshRenderer;
}

// Functions for building the objects of Field.h. An object's mesh must stand on the ground and face south,
// because `Put` then turns the object to the direction of its Spot.
namespace solvane::parts {

// The height of the land beyond a field's edges. Houses reach down to this height.
constexpr float plain_level = -0.3f;

void Put(SceneObject& object, Spot spot);
// Adds an object with the mesh `form`. The vertices have colours, so that a single draw call is enough.
SceneObject& Stand(Scene& field, std::string name, Spot spot, MeshData form);
// Makes the object an obstacle for people. With the layer WAll_02_LAYER, cameras may pass through it.
void Block(SceneObject& thing, glm::vec3 size, const char* layer = GameDefine::WAll_01_LAYER);
// Adds an obstacle for a part of the object. `place` is the middle of the part's lower side.
SceneObject& BlockPart(SceneObject& thing, glm::vec3 size, glm::vec3 place,
                       const char* layer = GameDefine::WAll_01_LAYER);

// Adds an invisible box around a part of the object, such as a roof. The whole object fades while the box is
// between the camera and the player. The box is no obstacle: for parts that people can reach, use BlockPart.
void AddFadeTrigger(SceneObject& thing, glm::vec3 size, glm::vec3 place);

// `place` is the middle of the box's lower side.
void AddBox(MeshData& form, glm::vec3 size, glm::vec3 place, Color color);
void AddRod(MeshData& form, glm::vec3 from, glm::vec3 to, float thickness, Color color);
// Adds a horizontal disc that faces upwards. For flat markings on the ground, don't use a low cylinder: its
// dark sides would be thinner than a pixel, and look like broken lines.
void AddDisc(MeshData& form, glm::vec3 middle, float radius, Color color);
// Adds a disc of light that faces along the z axis. It is brightest in the middle.
void AddGlow(MeshData& form, glm::vec3 middle, float radius, Color color);
// Adds a glowing child object, which is drawn with additive blending.
MeshRenderer& Glow(SceneObject& root, const char* name, MeshData light);
// Adds a row of windows to a wall. `wall` is the transform of the middle of the wall's lower edge, `length`
// the wall's width, and `height` the height of the windows' middle.
void AddWindows(MeshData& house, const glm::mat4& wall, float length, float height);

// In the evening and at night, LightWindows lights some of the object's windows, and LightLamp adds a lit
// lamp.
void LightWindows(const Scene& field, SceneObject& thing, MeshData& form);
void LightLamp(const Scene& field, SceneObject& thing, glm::vec3 place);

// Returns the four colours of a cherry tree's crown in the field's current season.
std::array<const char*, 4> Leaves(const Scene& field);
// Whether snow lies on the trees.
bool IsSnowy(const Scene& field);
// Adds the glare of the evening sun.
void SunGlare(Scene& field);

// A sphere whose colour changes from `horizon` to `top` with the height.
MeshData SkyDome(float radius, Color horizon, Color top);

// The text on an object's signs, in square letters. All signs are drawn with one draw call.
class Lettering {
public:
    Lettering(const char* text, Color board, Color ink);
    // Adds the constructor's `text`, which faces `direction`. The middle of the text is `before` metres in
    // front of `point`. `step` is the offset from one letter to the next.
    void Write(glm::vec3 point, float direction, float before, float size, glm::vec2 step);
    void PutOn(SceneObject& thing) &&;

private:
    std::shared_ptr<const Picture> letters_;
    int count_;
    MeshData form_;
};

inline const Color window_glass = ParseColor("#5E7C99"), window_frame = ParseColor("#F4F1EA");
constexpr size_t indices_per_box = 36;
// Whether a box of a house's mesh is a lit window at night. `own` is the box's colour, `box` its index.
bool IsLitWindow(Color own, int box);

Color Shade(Color color, float light);
// Darkens a colour for use on the ground, which gets more light than the objects on it.
Color DarkenedForGround(Color color);
// A bright colour for signs and goods. Any number is valid.
Color Accent(int number);

}
