#pragma once

#include "content/field/FieldForms.h"

// Building blocks of the gacha animation. Bikes come through the night, and the colour of their headlights
// hints at the rarity of the drawn styles. Each camera shot is an AuthoredTemplate.
namespace solvane::parts {

// The colour of a rarity: 1 is R, 2 is SR, 3 is UR.
Color RarityColor(int rarity);
// Adds a light for each rarity to `place`, all switched off. GachaPerformanceMenuScene switches on one of
// these lights when the shot begins.
void AddRarityLights(SceneObject& shot, SceneObject& place, void (*build)(SceneObject& light, int rarity));
// A bike with its rider. With the direction 0, the bike faces along the z axis.
SceneObject& Bike(SceneObject& shot, SceneObject& parent, int number, glm::vec3 place, float direction);
// Adds a second headlight in the colour of `rarity`. To surprise the player, a shot can first show this
// headlight with a lower rarity, and then the bike's own headlight with the real rarity.
SceneObject& Headlight(SceneObject& bike, int rarity);
// Beams of light over the town, which announce that the player wins a style of the highest rarity (UR).
SceneObject& SkyBeams(SceneObject& shot);

// Adds a lamp with a range of 5 metres, which lights the character of a shot.
void Lamp(SceneObject& shot, glm::vec3 place, Color color, float intensity);
void Petals(SceneObject& shot, float rate);

// Animates the child `thing` of a shot. The axis "x" moves the child along the x axis, and "rx" turns the
// child about the x axis. The times in `way` are in seconds since the shot's start.
void Move(SceneObject& shot, const char* thing, const char* axis, Curve way);
// Shows an object of a shot for `seconds`, beginning `time` seconds after the shot's start.
void Appear(SceneObject& shot, SceneObject& thing, float time, float seconds = 1000);

// Where the character stands while the result of a draw is shown. The character faces negative z.
inline constexpr glm::vec3 draw_stage = {0, -900, 0};

}
