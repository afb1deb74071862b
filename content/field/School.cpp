/*
 * Builds the school as a scene and, apart from it, the template with the events that happen there.
 * The scene lays ground and paving and sets buildings, plants and things on them. The template
 * first adds a `FieldEvent`, which the start points, the music and the pupils are then given.
 * Neither uses the other; they are tied by shared coordinates, x and z on the ground with angles
 * in degrees, where 0 looks along +z and 90 along +x. Whoever moves a bench, a stall or a building
 * must also move the people placed around it.
 */
#include "content/field/Exits.h"
#include "game/field/scene/FieldEvent.h"

using namespace solvane;
using namespace solvane::parts;

// Cherry trees lead from the gate to the yard in front of the main building, past the gym and the sports
// ground. Stairs go up to the roof of the building's wing, and behind the building lies the pool.
static const AuthoredScene school("Field/School", [](Scene& field) {
    const Area whole = {{-36, -34}, {38, 68}};
    Surroundings(field, whole);
    Ground(field, FloorKind::Stone, {whole.from, {whole.to.x, 40}});
    Ground(field, FloorKind::Grass, {{whole.from.x, 40}, whole.to});

    const Color way = ParseColor("#E3D6BC"), edge = ParseColor("#A99C88"), brick = ParseColor("#D49A84");
    Paving(field, {{-3.4f, -34}, {3.4f, 26}}, edge);
    // 0.4 narrower on both sides than the paving below, which therefore shows as a border. Where
    // pavings overlap in the yard, the upper one has the higher last number, up to 7 in the
    // middle.
    Paving(field, {{-3, -34}, {3, 26}}, way, 2);
    for (float z = -28; z < 0; z += 6)
        Paving(field, {{-3, z}, {3, z + 0.4f}}, brick, 3);
    RoundPaving(field, {0, 10}, 9, edge, 4);
    RoundPaving(field, {0, 10}, 8.6f, way, 5);
    RoundPaving(field, {0, 10}, 4, brick, 6);
    RoundPaving(field, {0, 10}, 3.6f, ParseColor("#F1E9D8"), 7);
    for (Area lawn : {Area{{-34, -33}, {-4.5f, -5}}, {{-18, -3}, {-11, 23}}, {{13, -3}, {20, 20}}})
        Paving(field, lawn, ParseColor("#94BC74"));
    Paving(field, {{-36, 37}, {38, 42}}, way);
    Paving(field, {{4, 42}, {16, 68}}, way);

    // The buildings
    const Spot wing = {{-26, 22}, 180};
    constexpr glm::vec2 roof = {12, 24};
    // How far the stairs reach along the ground: the height of two storeys divided by the
    // steepness. They are placed that far in front of the wing's edge, which is at z = 22 - 24 / 2
    // = 10.
    constexpr float stairs = 2 * storey_height / stairs_steepness;
    // 44 wide around x = 2, so it begins at x = -20, exactly where the wing ends (-26 + 12 / 2).
    // Its front is at z = 31 - 10 / 2 = 26, where the paved way from the gate stops.
    SchoolBuilding(field, {{2, 31}, 180}, {44, 10}, 3, true);
    SchoolBuilding(field, wing, roof, 2);
    RoofTerrace(field, wing, roof, 2 * storey_height, 3);
    Stairs(field, {{wing.place.x, wing.place.y - roof.y / 2 - stairs}}, 2.8f, 2 * storey_height + 0.12f);
    Hall(field, {{-23, -18}, 90},
         {.size = {20, 6.5f, 18},
          .wall = ParseColor("#E9E2D2"),
          .roof = ParseColor("#4F8F82"),
          .door = ParseColor("#B0654C"),
          .hasRoundRoof = true});

    // The gate, and the trees behind it.
    WaySign(field, places::school::bus_stop, ParseColor("#E0922F"), "バス");
    Gate(field, {{0, -29}}, 8, ParseColor("#8C6A55"), "学園");
    const Color wall = ParseColor("#D8CDB8");
    Wall(field, {-36, -29}, {-4.8f, -29}, 1.8f, wall);
    Wall(field, {4.8f, -29}, {38, -29}, 1.8f, wall);
    for (float z : {-24.0f, -17.5f, -11.0f, -4.5f})
        for (float side : {-5.6f, 5.6f})
            CherryTree(field, {side, z});
    for (glm::vec2 place : {glm::vec2(-14.5f, 7), {-14.5f, 17}, {16.5f, 3}, {16.5f, 13}, {-8, 47}, {20, 46}})
        CherryTree(field, place);
    for (float side : {-1.0f, 1.0f}) {
        FlowerBed(field, {{side * 9.5f, 23.5f}}, 6);
        // `-side * 90` turns things on both sides towards the middle: at x = -10.4 it gives 90,
        // which looks along +x.
        Bench(field, {{side * 10.4f, 10}, -side * 90});
        StreetLamp(field, {{side * 4.4f, -8}, -side * 90});
        StreetLamp(field, {{side * 10.4f, 5.5f}, -side * 90});
    }

    SportsGround(field, {{8.5f, -28}, {37, -7}});
    // Both goals stand at z = -17.5, halfway between the ground's edges at -28 and -7, and open
    // towards each other.
    SoccerGoal(field, {{17, -17.5f}, 90});
    SoccerGoal(field, {{29, -17.5f}, 270});
    Fence(field, {15, -6}, {37.5f, -6}, 3, ParseColor("#5F8F78"));
    BicycleShed(field, {{34.5f, 8}, 270}, 9);
    BicycleShed(field, {{34.5f, 18}, 270}, 9);
    VendingMachine(field, {{-19.2f, 21}, 90}, ParseColor("#D9534F"));
    Stall(field, {{-12.2f, -18}, 90}, ParseColor("#3E9B6E"));
    VendingMachine(field, {{-19.2f, 19.6f}, 90}, ParseColor("#2F7FB8"));

    SwimmingPool(field, {{-19, 55}, 90}, {13, 22});
    Fence(field, {-31, 47}, {-7, 47}, 1.6f, ParseColor("#6F8FA0"));
    Hall(field, {{28, 56}, 270},
         {.size = {12, 4.6f, 9}, .wall = ParseColor("#D9C3A4"), .roof = ParseColor("#7A5A4A"), .doors = 1});
    Bench(field, {{2.8f, 50}, 90});
    Bench(field, {{2.8f, 58}, 90});

    // Walls and houses that hide the empty land beyond the field
    Wall(field, {-36, -29}, {-36, 68}, 2, wall);
    Wall(field, {38, -29}, {38, 68}, 2, wall);
    Wall(field, {-36, 68}, {38, 68}, 2, wall);
    Houses(field, {-44, -28}, {-44, 64}, 90);
    Houses(field, {46, -28}, {46, 64}, 270);
    Houses(field, {-34, 76}, {36, 76}, 180);
    Houses(field, {-32, -42}, {-12, -42}, 0);
    Houses(field, {12, -42}, {34, -42}, 0);
    // Carries the way on past the field's edge, through the gap between the houses, because the
    // pupils' ways begin out there at z = -50.
    Paving(field, {{-3.4f, -70}, {3.4f, -34}}, edge);
});

// Pupils who come from the gate or stay for their clubs.
static void AddPupils(FieldEvent& field) {
    Crowd(field, 3);
    Way(field, {{-1.4f, -50}, {-1.4f, 12}, {0.9f, 20}, {0.9f, 25.9f}});
    Way(field, {{0.7f, -50}, {0.7f, 12}, {3.1f, 20}, {3.1f, 25.9f}});
    // Starts and ends inside the gym, whose front is at x = -23 + 18 / 2 = -14.
    Way(field, {{-14.6f, -13}, {-9, -13}, {-9, -23}, {-14.6f, -23}});

    Talkers(field, {{-5.6f, 15.5f}, 30});
    Bystander(field, {{-10.35f, 9.6f}, 90}, "Sit");
    Bystander(field, {{-10.35f, 10.4f}, 90}, "Sit");
    Talkers(field, {{6.4f, 4.6f}, 120});
    Bystander(field, {{10.35f, 10.2f}, 270}, "Sit");
    Bystander(field, {{-18.2f, 20.3f}, 270}, "Look");
    Bystander(field, {{7.6f, -14.2f}, 90}, "Listen");
    Bystander(field, {{7.6f, -13.3f}, 100}, "Talk");
    Bystander(field, {{5.6f, 22.3f}, 200}, "Phone");
}

static const AuthoredTemplate schoolEvent("Field/SchoolEvent", [](SceneObject& root) {
    auto& field = root.Add<FieldEvent>();
    // Keeps the order of the list, since `StartOf` in Ways.cpp picks a start from the same list by
    // its index.
    for (const Spot& start : places::school::starts)
        StartPoint(field, start);
    Music(field, "Sound/bgm_field", "sv_bgm_field");
    Enemies(root, 3001, {{10, 56}});
    ChallengePlace(root, "Battle/FieldBattleSpot", 3003, {{14, 4}, 270});
    AddPupils(field);
    Acquaintance(root, 3, {{-3.9f, 21}, 150});
    Chatters(root, 1, {{12, -7}, 250});
    Shopkeeper(root, 8, {{-13.45f, -17.4f}, 90}, people::nurse);
    Host(root, 2, {{11.2f, 15.8f}, 250}, people::organiser);
    TicketSharer(root, 3, 0, {{6, 39.5f}, 0}, people::tough);
    Treasure(root, 3002, {{-28, 39.5f}});
    Notice(root, 3, {{-23.6f, -2.6f}});
    Exits(root, 3);
    BusStop(root, places::school::bus_stop, 2, 1);
});
