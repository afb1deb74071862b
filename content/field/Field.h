#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Scene.h"

namespace solvane {
class FieldEvent;
}

// What fields are built of. A field is a file of its own, with two entries that the master table names: a
// scene with what stands there, and a template with what happens there. Copy Sakuramachi.cpp.
//
// Places are metres to the west and to the south of the field's middle.
namespace solvane::parts {

struct Daylight;
struct Spot {
    glm::vec2 place = {0, 0};
    // In degrees: 0 looks south and 90 west.
    float direction = 0;
};
struct Area {
    glm::vec2 from, to;
};

// Sun, sky and horizon, an end that nobody walks beyond, and the mesh on which people find their way. From
// the coast on, to the west, the land leaves room for a sea. Without a light of its own a field has that of
// the hour.
void Surroundings(Scene& field, Area area, float coast = 450, const Daylight* light = nullptr);

// One hears what one walks on.
enum class FloorKind { Stone, Wood, Grass };
void Ground(Scene& field, FloorKind kind, Area area);
// Colours a part of it; later ones lie on top.
void Paving(Scene& field, Area area, Color color, int layer = 1);
void RoundPaving(Scene& field, glm::vec2 middle, float radius, Color color, int layer = 1);

void Wall(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color);
// One looks through it, and so does the camera.
void Fence(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color);

// Below trees or roofs the sun does not reach who walks there.
void Shadow(Scene& field, Spot middle, glm::vec2 size);

struct HouseLook {
    // Along its front, upwards, and behind it.
    glm::vec3 size = {8, 6.4f, 9};
    Color wall = ParseColor("#EFE3CF");
    Color roof = ParseColor("#5B6478");
    // Of awning and sign.
    Color accent = ParseColor("#D9534F");
    // What its sign says, in four letters, when it is a shop.
    const char* shop = nullptr;
    bool hasGable = true;
};
void House(Scene& field, Spot spot, const HouseLook& look);
// As many as fit between the middles of the first and the last, all different.
void Houses(Scene& field, glm::vec2 from, glm::vec2 to, float direction, bool are_shops = false);

// Of a warehouse, a market or a gym, with its doors at the front.
struct HallLook {
    glm::vec3 size = {16, 6.5f, 14};
    Color wall = ParseColor("#D8CDB8");
    Color roof = ParseColor("#5B6478");
    Color door = ParseColor("#3E7FB0");
    int doors = 2;
    bool hasRoundRoof = false;
};
void Hall(Scene& field, Spot spot, const HallLook& look);
// `ground` is along its front, and behind it.
void SchoolBuilding(Scene& field, Spot spot, glm::vec2 ground, int storeys, bool has_entrance = false);
constexpr float storey_height = 3.6f;
// A roof to walk on, with a rail around it that leaves an entry in the middle of the front.
void RoofTerrace(Scene& field, Spot spot, glm::vec2 ground, float height, float entry);
// Straight upwards from their foot.
void Stairs(Scene& field, Spot spot, float width, float height);
constexpr float stairs_steepness = 0.62f;

void CherryTree(Scene& field, glm::vec2 place);
void StreetLamp(Scene& field, Spot spot);
void Bench(Scene& field, Spot spot);
void VendingMachine(Scene& field, Spot spot, Color color);
// One walks through between its pillars, below a name of two letters.
void Gate(Scene& field, Spot spot, float width, Color color, const char* name);

void Car(Scene& field, Spot spot, Color color);
// Of a street market.
void Stall(Scene& field, Spot spot, Color color);
// Little flags on a line.
void Bunting(Scene& field, glm::vec2 from, glm::vec2 to, float height);
void Swings(Scene& field, Spot spot);
void Slide(Scene& field, Spot spot);
void FlowerBed(Scene& field, Spot spot, float length);
void BicycleShed(Scene& field, Spot spot, int bicycles);
// Its arrow shows where a way leads, which has a name of two letters.
void WaySign(Scene& field, Spot spot, Color color, const char* goal);

// Where ships land. The water lies lower than the quay, whose edge keeps people from it.
void Sea(Scene& field, Area area);
// The land is to the left of its way, and the bollards stand so far inland.
void QuayEdge(Scene& field, glm::vec2 from, glm::vec2 to, float inland = 0.6f);
// Reaches out forwards, to a ship.
void QuayCrane(Scene& field, Spot spot, Color color);
void Containers(Scene& field, Spot spot, int high, int first_color);
void Pallet(Scene& field, Spot spot, int kind);
void CargoShip(Scene& field, Spot spot, Color color);
void FishingBoat(Scene& field, Spot spot, Color color);
void Lighthouse(Scene& field, glm::vec2 place);

// Where pupils run and swim.
void SportsGround(Scene& field, Area area);
void SoccerGoal(Scene& field, Spot spot);
// Two baskets and the lines between them.
void BallCourt(Scene& field, Area area, Color color);
void SwimmingPool(Scene& field, Spot spot, glm::vec2 size);

// By their numbers in AnotherCharacterMaster.csv and CharacterCostumeMaster.csv.
struct Somebody {
    int character_id = 0, costume_id = 0;
    // Of his own; others stand as everybody does.
    const char* animator = "";
};
namespace people {
inline constexpr Somebody sora = {301, 3001}, ruffian = {501, 501}, tough = {502, 502},
                          gang_leader = {503, 503, "Npc/ProudAnimator"}, nurse = {504, 504},
                          old_lady = {505, 505}, dock_worker = {506, 506}, librarian = {507, 507},
                          pupil = {508, 508}, little_girl = {509, 509}, lost_father = {510, 510},
                          deputy = {511, 511}, sailor = {513, 513}, boatswain = {514, 514},
                          captain = {512, 512}, beaten_sailor = {513, 513, "Npc/BeatenAnimator"},
                          fighting_sailor = {513, 513, "Npc/FighterAnimator"},
                          fighting_leader = {503, 503, "Npc/FighterAnimator"},
                          fighting_friend = {201, 2001, "Npc/FighterAnimator"};
// They are only met in the field, and have no part in any story.
inline constexpr Somebody stallholder = {510, 521}, organiser = {510, 522}, angler = {510, 523};
}

// For the template. Starts have the numbers 0, 1 and so on.
void Start(FieldEvent& field, Spot spot);
void Music(FieldEvent& field, std::string acb_address, std::string cue_name);
// A cue of the sheet "field" that is always heard, everywhere or up to so many metres from a place.
void Noise(FieldEvent& field, std::string cue_name);
void Noise(FieldEvent& field, std::string cue_name, glm::vec2 place, float reach);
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
// The same with a group that chats.
void Chatters(SceneObject& root, int free_talk_table_id, Spot spot);
// Somebody who always stands there and has these messages to tell.
void Resident(SceneObject& root, int seamless_message_id, Spot spot, Somebody who);
// Something of that model that has a story to tell.
void Teller(SceneObject& root, const char* model, int story, Spot spot);
// Whom a mission brings into the free field.
void Mission(SceneObject& root, Spot spot);
// Those whom the server has in this slot, around here. Main quests know only their own.
void Enemies(SceneObject& root, int generate_id, Spot spot, bool belongs_to_quest = false);
// Over open ground the camera keeps farther away.
void WideView(SceneObject& root);
// Whoever is in the area is seen from over there, that much higher than he stands.
void Outlook(SceneObject& root, Spot middle, glm::vec2 size, glm::vec2 eye, float height);
// The same, who wait for the player to challenge them, to a battle of that template.
void Challengers(SceneObject& root, const char* battle, int generate_id, Spot spot);
// Something to pick up, if the server has it in this slot.
void Treasure(SceneObject& root, int generate_id, Spot spot);

// What they offer, while no story is played. A shop sells what ShopItemMaster.csv has of that type.
void Shopkeeper(SceneObject& root, int shop_type_id, Spot spot, Somebody who);
// Leads to another way to play, by its number in FieldContentObject.
void Host(SceneObject& root, int content, Spot spot, Somebody who);
// Has one of the arena tickets that friends share; up to three in a field, from 0.
void TicketSharer(SceneObject& root, int field_id, int index, Spot spot, Somebody who);
// A text of FieldMessageMaster.csv, for whoever comes near.
void Notice(SceneObject& root, int field_message_id, Spot spot);

}
