#pragma once

#include "content/field/FieldForms.h"

// What draws are shown with: bikes that come through the night, with a light for everybody whom they bring.
namespace solvane::parts {

// Of the lights for R, SR and UR.
Color RarityColor(int rarity);
// Builds a light of each rarity there, of which one can be on. All of a shot are a group on its root.
void AddRarityLights(SceneObject& shot, SceneObject& place, void (*build)(SceneObject& light, int rarity));
// With its rider; it looks to the north before it gets its direction.
SceneObject& Bike(SceneObject& shot, SceneObject& parent, int number, glm::vec3 place, float direction);
// Of a bike, beside those of which one can be on.
SceneObject& Headlight(SceneObject& bike, int rarity);
// Beams of light over the town, for somebody special.
SceneObject& SkyBeams(SceneObject& shot);

// Shines on whoever stands at the quay.
void Lamp(SceneObject& shot, glm::vec3 place, Color color, float intensity);
void Petals(SceneObject& shot, float rate);

// What happens in a shot, in seconds since it began: something moves or turns along an axis below the root,
// or begins to show.
void Move(SceneObject& shot, const char* thing, const char* axis, Curve way);
void Appear(SceneObject& shot, SceneObject& thing, float time, float seconds = 1000);

// Where whoever was drawn stands, and looks to the south.
inline constexpr glm::vec3 draw_stage = {0, -900, 0};

}
