#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Scene.h"

namespace solvane {
class FieldEvent;
}

// What fields are built of. A field is a file of its own, with two entries that the master table names: a
// scene with what stands there, and a template with what happens there. Copy Sakuramachi.cpp.
//
// Places are metres to the east and to the north of the field's middle.
namespace solvane::parts {

struct Spot {
    glm::vec2 place = {0, 0};
    // In degrees: 0 looks north and 90 east.
    float direction = 0;
};
struct Area {
    glm::vec2 from, to;
};

// Sun, sky and horizon, an end that nobody walks beyond, and the mesh on which people find their way.
void Surroundings(Scene& field, Area area);

// One hears what one walks on.
enum class FloorKind { Stone, Wood, Grass };
void Ground(Scene& field, FloorKind kind, Area area);
// Colours a part of it; later ones lie on top.
void Paving(Scene& field, Area area, Color color, int layer = 1);
void RoundPaving(Scene& field, glm::vec2 middle, float radius, Color color, int layer = 1);

void Wall(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color);

struct HouseLook {
    // Along its front, upwards, and behind it.
    glm::vec3 size = {8, 6.4f, 9};
    Color wall = ParseColor("#EFE3CF");
    Color roof = ParseColor("#5B6478");
    // Of awning and sign.
    Color accent = ParseColor("#D9534F");
    bool isShop = false;
    bool hasGable = true;
};
void House(Scene& field, Spot spot, const HouseLook& look);
// As many as fit between the middles of the first and the last, all different.
void Houses(Scene& field, glm::vec2 from, glm::vec2 to, float direction, bool are_shops = false);

void CherryTree(Scene& field, glm::vec2 place);
void StreetLamp(Scene& field, Spot spot);
void Bench(Scene& field, Spot spot);
void VendingMachine(Scene& field, Spot spot, Color color);
// One walks through between its pillars.
void Gate(Scene& field, Spot spot, float width, Color color);

// For the template. Starts have the numbers 0, 1 and so on.
void Start(FieldEvent& field, Spot spot);
void Music(FieldEvent& field, std::string acb_address, std::string cue_name);
// Who lives there, by the number of the table. There is nobody without a way that they walk.
void Crowd(FieldEvent& field, int background_npc_id);
// There and back, each on his own side.
void Way(FieldEvent& field, std::vector<glm::vec2> points);
// Somebody who does what one of the crowd's motions shows.
void Bystander(FieldEvent& field, Spot spot, std::string motion);
// Two who stand before each other, one of whom looks that way.
void Talkers(FieldEvent& field, Spot middle);
// One of a group of characters whom the player can talk to, while no story is played.
void Acquaintance(SceneObject& root, int free_npc_group_id, Spot spot);
// Those whom the server has in this slot, around here. Main quests know only their own.
void Enemies(SceneObject& root, int generate_id, Spot spot, bool belongs_to_quest = false);

}
