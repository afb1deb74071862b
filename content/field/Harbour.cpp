#include "content/adventure/Things.h"
#include "content/field/Exits.h"
#include "content/field/FieldForms.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/scene/FieldEvent.h"
#include "game/quest/QuestUtility.h"

using namespace solvane;
using namespace solvane::parts;

// Adds the pirates' black ship in quests 2002 and 2003, and in free mode just before each of these quests.
// The ship lies at the quay in quest 2003, and otherwise off the coast.
static void BlackShipOfStory(Scene& field) {
    const auto data = GameDataAccessor::instance();
    if (!data) return;
    constexpr int flags = 2002, landing = 2003;
    int quest = data->game->quest_id;
    const bool is_free = data->IsFreeMode();
    if (is_free) quest = QuestUtility::GetNextMainQuest(QuestUtility::GetLatestClearedMainQuest());
    if (quest != flags && quest != landing) return;
    constexpr Spot offing = {{84, -2}, 220}, berth = {{27, 68}, 90};
    MeshData ship;
    ship.Add(BlackShip(), glm::vec3(0, -1.5f, 0));
    Stand(field, "BlackShip", quest == landing && !is_free ? berth : offing, std::move(ship));
}

// The quay with ships and cranes is in the west (+x), the warehouses are in the east, and the container yard
// is in the southeast. A breakwater (`mole`) leads from the quay west to the lighthouse.
static const AuthoredScene harbour("Field/Harbour", [](Scene& field) {
    constexpr float quay = 14;
    const Area land = {{-34, -20}, {quay, 64}}, mole = {{quay, 56}, {37, 62}};
    Surroundings(field, {land.from, {mole.to.x, land.to.y}}, quay);
    // The water also reaches under the land, so that no gap is seen from the breakwater.
    Sea(field, {{quay - 20, -450}, {450, 450}});
    Ground(field, FloorKind::Stone, land);
    Ground(field, FloorKind::Stone, mole);
    QuayEdge(field, {quay, land.from.y}, {quay, mole.from.y});
    // The breakwater is narrow, so its bollards stand at the very edge.
    QuayEdge(field, mole.from, {mole.to.x, mole.from.y}, 0);
    QuayEdge(field, {mole.to.x, mole.from.y}, mole.to, 0);
    QuayEdge(field, mole.to, {quay, mole.to.y}, 0);
    QuayEdge(field, {quay, mole.to.y}, {quay, land.to.y});

    const Color asphalt = ParseColor("#9A9FA6"), line = ParseColor("#F2E3A0"), rail = ParseColor("#5F6672");
    Paving(field, {{-12, -20}, {4, 56}}, asphalt);
    Paving(field, {{-34, 24}, {4, 30}}, asphalt);
    for (float z = -18; z < 54; z += 4)
        Paving(field, {{-4.1f, z}, {-3.9f, z + 2}}, line, 2);
    for (float x : {6.5f, 11.5f})
        Paving(field, {{x - 0.1f, -20}, {x + 0.1f, 54}}, rail, 2);
    // Marked areas where the cranes put down their loads
    for (float z : {15.0f, 38.0f})
        for (int stripe = 0; stripe < 6; ++stripe)
            Paving(field, {{0, z - 3 + float(stripe)}, {3, z - 2.7f + float(stripe)}}, line, 2);
    for (float z : {32.0f, 54.0f})
        Paving(field, {{-30, z}, {-13, z + 0.15f}}, line);

    QuayCrane(field, {{9, 15}, 90}, ParseColor("#D9603F"));
    QuayCrane(field, {{9, 38}, 90}, ParseColor("#3F7FBF"));
    CargoShip(field, {{quay + 6, 26}}, ParseColor("#2F4E7A"));
    FishingBoat(field, {{quay + 2.5f, -4}}, ParseColor("#3E9B6E"));
    FishingBoat(field, {{quay + 2.6f, -15}, 4}, ParseColor("#D9534F"));
    FishingBoat(field, {{26, 52.8f}, 90}, ParseColor("#2F7FB8"));
    CargoShip(field, {{120, 120}, 300}, ParseColor("#7A3B3B"));
    Lighthouse(field, {33, 59});
    BlackShipOfStory(field);

    // Keep the car far enough behind the player's start, so that it doesn't hide the player from the camera.
    Car(field, {{2, -12.5f}, 180}, ParseColor("#E3C04A"));

    const HallLook brick = {.size = {17, 6.5f, 15},
                            .wall = ParseColor("#B9705A"),
                            .roof = ParseColor("#59626F"),
                            .door = ParseColor("#3F6F66")};
    Hall(field, {{-20, -8}, 90}, brick);
    HallLook white = brick;
    white.wall = ParseColor("#D9DEDF");
    white.roof = ParseColor("#3F7FA8");
    white.door = ParseColor("#D08A3A");
    Hall(field, {{-20, 13}, 90}, white);
    // This hall stands a little behind the field's edge, whose light would flicker in the plane of the wall.
    Hall(field, {{-14, 69.15f}, 180}, {.size = {26, 7, 10}, .wall = ParseColor("#C9BFA9"), .doors = 3});

    // The container yard, with room for battles in front of the stacks
    for (int row = 0; row < 3; ++row)
        Containers(field, {{-29.5f, 35 + 5.5f * float(row)}}, 2 + row % 2, row);
    Containers(field, {{-29.5f, 51.5f}}, 1, 4);
    Containers(field, {{-29.5f, 57}}, 1, 3);
    Containers(field, {{-22, 58}}, 2, 1);
    for (int i = 0; glm::vec2 place : {glm::vec2(-11, 24.5f),
                                       {-10.8f, 22.6f},
                                       {2.5f, 20},
                                       {2.8f, 32},
                                       {-11, 4},
                                       {2.6f, -8},
                                       {4.5f, 51.5f},
                                       {-21, 22.6f}})
        Pallet(field, {place, float(i * 20)}, i), ++i;
    for (float z : {-14.0f, 4.0f, 27.0f, 50.0f})
        StreetLamp(field, {{4.8f, z}, 270});
    StreetLamp(field, {{-19.5f, 61}, 90});
    for (float x : {18.0f, 28.0f})
        StreetLamp(field, {{x, 61.2f}, 180});
    Bench(field, {{20, 61}, 180});
    Bench(field, {{30, 61}, 180});
    Stall(field, {{-9.5f, -16}, 90}, ParseColor("#2F7FB8"));
    Stall(field, {{1.5f, -17.5f}, 0}, ParseColor("#D9534F"));
    VendingMachine(field, {{-11.8f, 2.2f}, 90}, ParseColor("#2F7FB8"));
    WaySign(field, {{-27, 31}, 270}, ParseColor("#3E9B6E"), "桜町");
    WaySign(field, places::harbour::bus_stop, ParseColor("#E0922F"), "バス");

    // Walls and houses that hide the empty land beyond the field
    Wall(field, {-34, -20}, {-34, 23.5f}, 2, ParseColor("#B9B2A4"));
    Wall(field, {-34, 30.5f}, {-34, 64}, 2, ParseColor("#B9B2A4"));
    Houses(field, {-41, -18}, {-41, 16}, 90);
    Houses(field, {-41, 38}, {-41, 62}, 90);
    Paving(field, {{-70, 24}, {-34, 30}}, asphalt);
    Houses(field, {-30, -26}, {8, -26}, 0, true);
    House(field, {{5, 71}, 180}, {.wall = ParseColor("#E9DCC3"), .roof = ParseColor("#B0654C")});
});

// Dock workers who walk between the halls, and people who wait for a ship.
static void AddDockers(FieldEvent& field) {
    Crowd(field, 2);
    Way(field, {{0.9f, -22.1f},
                {0.9f, -20.4f},
                {-1.8f, -18.6f},
                {-1.8f, 11},
                {-6.2f, 16},
                {-6.2f, 58},
                {-5.3f, 64.6f}});
    Way(field, {{-13.1f, -3.75f}, {-8.6f, -3.75f}, {-8.6f, -12.25f}, {-13.1f, -12.25f}});
    Way(field, {{-60, 27.6f}, {-8.8f, 27.6f}, {-8.8f, 17.25f}, {-13.1f, 17.25f}});

    Talkers(field, {{3.4f, 12.2f}, 90});
    Bystander(field, {{-8.2f, -16}, 270}, "Look");
    Bystander(field, {{12.6f, -9}, 90}, "Listen");
    Bystander(field, {{20.4f, 60.95f}, 180}, "Sit");
    Bystander(field, {{-10.9f, 6.2f}, 120}, "Phone");
}

static const AuthoredTemplate harbourEvent("Field/HarbourEvent", [](SceneObject& root) {
    auto& field = root.Add<FieldEvent>();
    for (const Spot& start : places::harbour::starts)
        StartPoint(field, start);
    Music(field, "Sound/bgm_field", "sv_bgm_field");
    // The sound of the sea, along the quay and at the end of the mole.
    for (const glm::vec2 water : {glm::vec2(18, -8), {18, 26}, {33, 54}})
        Noise(field, "se_field_sea", water, 48);
    WideView(root);
    Enemies(root, 2001, {{0, 20}});
    Enemies(root, 2002, {{-20, 45}});
    ChallengePlace(root, "Battle/GangSpot", 2004, {{6, 48}, 200});
    AddDockers(field);
    Acquaintance(root, 2, {{4.2f, 24.5f}, 250});
    Chatters(root, 2, {{1.8f, 40}, 200});
    Chatters(root, 4, {{-5.2f, -14.6f}, 10});
    Resident(root, 2, {{12.5f, 56.8f}, 200}, people::angler);
    Host(root, 1, {{-11.3f, 13}, 90}, people::organiser);
    TicketSharer(root, 2, 0, {{16, 60.6f}, 180}, people::librarian);
    Notice(root, 2, {{-11.5f, -8}});
    Treasure(root, 2003, {{-22.5f, 50}});
    Exits(root, 2);
    BusStop(root, places::harbour::bus_stop, 3, 1);
    // While the player is in front of the lighthouse, the camera looks from the sea, with the whole harbour
    // in the background.
    Outlook(root, {{28, 59}}, {5, 7}, {33, 79}, 5);
});
