#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Scene.h"

namespace solvane {
class FieldEvent;
}

// Building blocks for fields. Each field has its own file. The file defines a scene with ground and
// buildings, and a template with everything else, such as starts, people, sounds and enemies. FieldMaster.csv
// names both. For a new field, copy Sakuramachi.cpp.
//
// Positions are in metres from the field's middle: the first value to the west, the second to the south.
namespace solvane::parts {

struct Daylight;
struct Spot {
    glm::vec2 place = {0, 0};
    // In degrees: 0 faces south, 90 west.
    float direction = 0;
};
struct Area {
    glm::vec2 from, to;
};

// Adds sun, sky and horizon, a border that can't be crossed, and the navigation mesh. The land ends `coast`
// metres west of the middle, which leaves room for a sea. Without `light`, stories have the light of noon,
// and free mode has the light of the player's local time.
void Surroundings(Scene& field, Area area, float coast = 450, const Daylight* light = nullptr);

// The floor decides how footsteps sound.
enum class FloorKind { Stone, Wood, Grass };
void Ground(Scene& field, FloorKind kind, Area area);
// Colours a part of the ground. Where two parts overlap, the one with the higher `layer` is on top.
void Paving(Scene& field, Area area, Color color, int layer = 1);
void RoundPaving(Scene& field, glm::vec2 middle, float radius, Color color, int layer = 1);

void Wall(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color);
// Adds a fence that stops people, but not the camera.
void Fence(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color);

// An area below trees or roofs. While the player is there, the sunlight is weaker.
void ShadedArea(Scene& field, Spot middle, glm::vec2 size);

struct HouseLook {
    // The house's width (along the front), height and depth.
    glm::vec3 size = {8, 6.4f, 9};
    Color wall = ParseColor("#EFE3CF");
    Color roof = ParseColor("#5B6478");
    // The colour of the awning and the sign.
    Color accent = ParseColor("#D9534F");
    // For a shop, the text on its sign: four Japanese characters. Null for other houses.
    const char* shop = nullptr;
    bool hasGable = true;
};
void House(Scene& field, Spot spot, const HouseLook& look);
// Adds a row of different houses, as many as fit. `from` and `to` are the middles of the first and the last
// house.
void Houses(Scene& field, glm::vec2 from, glm::vec2 to, float direction, bool are_shops = false);

// A warehouse, a market hall or a gym, with its doors at the front.
struct HallLook {
    glm::vec3 size = {16, 6.5f, 14};
    Color wall = ParseColor("#D8CDB8");
    Color roof = ParseColor("#5B6478");
    Color door = ParseColor("#3E7FB0");
    int doors = 2;
    bool hasRoundRoof = false;
};
void Hall(Scene& field, Spot spot, const HallLook& look);
// `ground` is the width and the depth of the building.
void SchoolBuilding(Scene& field, Spot spot, glm::vec2 ground, int storeys, bool has_entrance = false);
constexpr float storey_height = 3.6f;
// A roof to walk on. The rail around it has a gap in the middle of the front, `entry` metres wide.
void RoofTerrace(Scene& field, Spot spot, glm::vec2 ground, float height, float entry);
// The stairs begin at `spot` and lead up in its direction.
void Stairs(Scene& field, Spot spot, float width, float height);
constexpr float stairs_steepness = 0.62f;

void CherryTree(Scene& field, glm::vec2 place);
void StreetLamp(Scene& field, Spot spot);
void Bench(Scene& field, Spot spot);
void VendingMachine(Scene& field, Spot spot, Color color);
// An open gate. Its upper beam shows `name`, two Japanese characters.
void Gate(Scene& field, Spot spot, float width, Color color, const char* name);

void Car(Scene& field, Spot spot, Color color);
// A stall of a street market.
void Stall(Scene& field, Spot spot, Color color);
// Little flags on a line.
void Bunting(Scene& field, glm::vec2 from, glm::vec2 to, float height);
void Swings(Scene& field, Spot spot);
void Slide(Scene& field, Spot spot);
void FlowerBed(Scene& field, Spot spot, float length);
void BicycleShed(Scene& field, Spot spot, int bicycles);
// A signpost whose arrow points in the direction `spot.direction`. `goal` is the destination's name, two
// Japanese characters.
void WaySign(Scene& field, Spot spot, Color color, const char* goal);

// A sea, which lies lower than the ground. QuayEdge keeps people from walking into it.
void Sea(Scene& field, Area area);
// Adds the edge between land and sea. Seen from `from` towards `to`, the land must be on the left. Bollards
// stand `inland` metres from the edge.
void QuayEdge(Scene& field, glm::vec2 from, glm::vec2 to, float inland = 0.6f);
// The crane's arm points in the direction `spot.direction`.
void QuayCrane(Scene& field, Spot spot, Color color);
void Containers(Scene& field, Spot spot, int high, int first_color);
void Pallet(Scene& field, Spot spot, int kind);
void CargoShip(Scene& field, Spot spot, Color color);
void FishingBoat(Scene& field, Spot spot, Color color);
void Lighthouse(Scene& field, glm::vec2 place);

// Sports
void SportsGround(Scene& field, Area area);
void SoccerGoal(Scene& field, Spot spot);
// A basketball court: two baskets, and the lines on the ground.
void BallCourt(Scene& field, Area area, Color color);
void SwimmingPool(Scene& field, Spot spot, glm::vec2 size);

// The ids of a character in AnotherCharacterMaster.csv and of a costume in CharacterCostumeMaster.csv.
struct NpcAppearance {
    int character_id = 0, costume_id = 0;
    // The animator controller. Empty for characters who just stand there.
    const char* animator = "";
};
namespace people {
inline constexpr NpcAppearance sora = {301, 3001}, ruffian = {501, 501}, tough = {502, 502},
                               gang_leader = {503, 503, "Npc/ProudAnimator"}, nurse = {504, 504},
                               old_lady = {505, 505}, dock_worker = {506, 506}, librarian = {507, 507},
                               pupil = {508, 508}, little_girl = {509, 509}, lost_father = {510, 510},
                               deputy = {511, 511}, sailor = {513, 513}, boatswain = {514, 514},
                               captain = {512, 512}, beaten_sailor = {513, 513, "Npc/BeatenAnimator"},
                               fighting_sailor = {513, 513, "Npc/FighterAnimator"},
                               fighting_leader = {503, 503, "Npc/FighterAnimator"},
                               fighting_friend = {201, 2001, "Npc/FighterAnimator"};
// These characters stand in fields, but appear in no story.
inline constexpr NpcAppearance stallholder = {510, 521}, organiser = {510, 522}, angler = {510, 523};
}

// Functions that build a field's template

// Adds a start: a place where the player enters the field. Starts are numbered from 0, in the order of the
// calls.
void StartPoint(FieldEvent& field, Spot spot);
void Music(FieldEvent& field, std::string acb_address, std::string cue_name);
// Plays a sound of the cue sheet "field" in a loop: everywhere, or up to `reach` metres from a place.
void Noise(FieldEvent& field, std::string cue_name);
void Noise(FieldEvent& field, std::string cue_name, glm::vec2 place, float reach);
// Sets the field's passers-by: the group with this id in BackgroundNpcGroupMaster.csv. They walk on the
// field's ways.
void Crowd(FieldEvent& field, int background_npc_id);
// A way on which passers-by walk in both directions, with one side for each direction.
void Way(FieldEvent& field, std::vector<glm::vec2> points);
// A passer-by who stays at one place. `motion` is a state of CrowdAnimator.json.
void Bystander(FieldEvent& field, Spot spot, std::string motion);
// Two passers-by who talk face to face. The speaker looks in the direction `middle.direction`.
void Talkers(FieldEvent& field, Spot middle);
// A character whom the player can talk to in free mode, chosen at random from a group in
// FreeNpcGroupMaster.csv.
void Acquaintance(SceneObject& root, int free_npc_group_id, Spot spot);
// Characters who chat with each other in free mode. Who they are and what they talk about is chosen at random
// from a table in FreeTalkTableMaster.csv.
void Chatters(SceneObject& root, int free_talk_table_id, Spot spot);
// A character who says the messages with this id in SeamlessFieldMessageGroupMaster.csv. Residents are absent
// during main quests.
void Resident(SceneObject& root, int seamless_message_id, Spot spot, NpcAppearance who);
// An object with this model that starts a story when the player uses it.
void Teller(SceneObject& root, const char* model, int story, Spot spot);
// Adds a FreeMissionGenerator, which creates the objects of a mission in free mode.
void Mission(SceneObject& root, Spot spot);
// Creates the enemy group `generate_id` around `spot`. The server decides which enemies are in the group.
// During main quests only groups with `belongs_to_quest` appear.
void Enemies(SceneObject& root, int generate_id, Spot spot, bool belongs_to_quest = false);
// Moves the camera farther away from the player, for fields with much open ground.
void WideView(SceneObject& root);
// While the player is in the area, the camera stands at `eye`, `height` metres above the player's feet.
void Outlook(SceneObject& root, Spot middle, glm::vec2 size, glm::vec2 eye, float height);
// A place where the player can challenge the enemy group `generate_id`. `battle` is the key of the battle's
// template, such as "Battle/GangSpot".
void ChallengePlace(SceneObject& root, const char* battle, int generate_id, Spot spot);
// An item that the player can pick up. The server decides which item appears for `generate_id`, if any.
void Treasure(SceneObject& root, int generate_id, Spot spot);

// A character who sells the items with this shop type in ShopItemMaster.csv, except during main quests.
void Shopkeeper(SceneObject& root, int shop_type_id, Spot spot, NpcAppearance who);
// A character who offers another game mode, except during main quests. `content` is the mode's id in
// FieldContentObject.cpp.
void Host(SceneObject& root, int content, Spot spot, NpcAppearance who);
// A character who offers an arena ticket that a friend has shared. A field has up to three such characters,
// with the indices 0 to 2.
void TicketSharer(SceneObject& root, int field_id, int index, Spot spot, NpcAppearance who);
// Shows a text of FieldMessageMaster.csv when the player comes near.
void Notice(SceneObject& root, int field_message_id, Spot spot);

}
