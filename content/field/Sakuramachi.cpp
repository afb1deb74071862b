/*
 * Registers the town in two parts: a scene with its ground, buildings and trees, and a template
 * with the people, events and exits that belong on it. The two are tied together by coordinates
 * alone, so when a shop, bench or stall moves in the first, the ways and figures beside it in the
 * second must move too. A direction of 90 faces +x and 270 faces -x. The scene's builder must get
 * by with the `Scene` it is given, because `DrawMap` can also run it on a scene of its own.
 */
#include "content/field/Exits.h"
#include "game/field/scene/FieldEvent.h"

using namespace solvane;
using namespace solvane::parts;

// A shopping street leads south (+z), from the school to the square in front of the shrine. East of the
// street (-x) lies a park with the way to the station. West of the street lies a back lot with the way to the
// harbour.
static const AuthoredScene sakuramachi("Field/Sakuramachi", [](Scene& field) {
    Surroundings(field, {{-34, -16}, {38, 60}});
    Ground(field, FloorKind::Stone, {{-16, -16}, {38, 60}});
    Ground(field, FloorKind::Grass, {{-34, -16}, {-16, 60}});

    const Color street = ParseColor("#D9CBB2"), edge = ParseColor("#A99C88");
    // The number at the end rises from each surface to the one laid on it: none for the edge, 2
    // for the street, 3 for the stripes. The street is 0.4 m narrower on both sides, which leaves
    // the edge visible.
    Paving(field, {{-4.6f, -16}, {4.6f, 25}}, edge);
    Paving(field, {{-4.2f, -16}, {4.2f, 25}}, street, 2);
    for (float z = -14; z < 24; z += 6)
        Paving(field, {{-4.2f, z}, {4.2f, z + 0.5f}}, ParseColor("#E5A9A0"), 3);
    const glm::vec2 square = {0, 38};
    RoundPaving(field, square, 12, edge);
    RoundPaving(field, square, 11.5f, ParseColor("#E6DCC8"), 2);
    RoundPaving(field, square, 5, ParseColor("#E5B5AC"), 3);
    RoundPaving(field, square, 4.5f, ParseColor("#EFE6D6"), 4);
    // The path begins inside the square's round edge, so that no gap shows between them.
    Paving(field, {{-2, 49}, {2, 60}}, edge);
    // The back lot and its parking spaces
    Paving(field, {{17, -16}, {37, 60}}, ParseColor("#8E939C"));
    // Eight lines from z = -12 to 16 leave seven spaces with their middles at -10, -6 and so on up
    // to 14. The cars at x = 34 further down stand on such middles.
    for (float z = -12; z < 18; z += 4)
        Paving(field, {{31, z}, {37, z + 0.15f}}, ParseColor("#F2F2F0"), 2);

    // 27 m give four shops on each side, at z = -11, -2, 7 and 16. The street lamps stand about
    // midway between them, and several ways in `AddPeople` lead to their doors, so both depend on
    // these two rows.
    Houses(field, {-10.2f, -11}, {-10.2f, 16}, 90, true);
    Houses(field, {10.2f, -11}, {10.2f, 16}, 270, true);
    Gate(field, {{0, 23}}, 9.2f, ParseColor("#3E7FB0"), "桜町");
    Gate(field, {{0, 52}}, 6, ParseColor("#D2483A"), "桜宮");
    VendingMachine(field, {{5.3f, 21.5f}, 270}, ParseColor("#D9534F"));
    VendingMachine(field, {{5.3f, 22.8f}, 270}, ParseColor("#2F7FB8"));

    for (float z : {28.0f, 34.0f, 42.0f, 48.0f}) {
        CherryTree(field, {-14, z});
        CherryTree(field, {14.5f, z});
    }
    for (glm::vec2 place : {glm::vec2(-5, 53),
                            {5, 53},
                            {-6, 57},
                            {6, 57},
                            {-21, -8},
                            {-27, 2},
                            {-20, 9},
                            {-29, 16},
                            {-23, 24},
                            {-30, 33},
                            {-22, 40},
                            {-28, 49}})
        CherryTree(field, place);
    ShadedArea(field, {{0, 56}}, {14, 7});
    for (float z : {31.0f, 45.0f}) {
        Bench(field, {{-13.5f, z}, 90});
        Bench(field, {{13.8f, z}, 270});
    }
    for (float z : {-6.5f, 2.5f, 11.5f}) {
        StreetLamp(field, {{-5, z}, 90});
        StreetLamp(field, {{5, z + 0.2f}, 270});
    }
    Wall(field, {16.5f, -16}, {16.5f, 21}, 1.6f, ParseColor("#C8BBA6"));
    // The wall ends at z = 20 and leaves an opening to the park. A way in `AddPeople` crosses x =
    // -16 there, at about z = 23.7.
    Wall(field, {-16, -16}, {-16, 20}, 1.1f, ParseColor("#7FA065"));

    // Decorations, stalls and bicycles
    for (float z : {-9.0f, 0.0f, 9.0f, 18.0f})
        Bunting(field, {-5.8f, z}, {5.8f, z + 1}, 5.6f);
    for (glm::vec2 place : {glm::vec2(-4.9f, -2.6f), {4.9f, 7.2f}, {-4.9f, 15.6f}})
        FlowerBed(field, {place, 90}, 1.8f);
    Stall(field, {{-9.6f, 41.5f}, 90}, ParseColor("#D9534F"));
    Stall(field, {{-9.8f, 37}, 90}, ParseColor("#E0922F"));
    Stall(field, {{9.6f, 34}, 270}, ParseColor("#3E9B6E"));
    BicycleShed(field, {{14.4f, 24.5f}, 180}, 5);
    WaySign(field, {{3.9f, -13}, 180}, ParseColor("#2F7FB8"), "学校");

    // The park and its playground.
    Paving(field, {{-26, -16}, {-24, 60}}, ParseColor("#DCCBA6"));
    RoundPaving(field, {-25, 29}, 4.5f, ParseColor("#DCCBA6"), 2);
    RoundPaving(field, {-21.5f, 15.5f}, 3.6f, ParseColor("#E8D7AE"), 2);
    Swings(field, {{-30, 8}, 90});
    Slide(field, {{-21.5f, 16}, 180});
    for (glm::vec2 place : {glm::vec2(-27.2f, 26), {-22.8f, 32}})
        FlowerBed(field, {place, 90}, 3);
    Bench(field, {{-27, 20}, 90});
    Bench(field, {{-22.8f, 36.5f}, 270});
    Bench(field, {{-27.2f, -4}, 90});

    // The back lot: a ball court and parked cars
    BallCourt(field, {{20, 21}, {32, 42}}, ParseColor("#5E8FA8"));
    for (float z : {-8.0f, 8.0f, 30.0f})
        StreetLamp(field, {{17.4f, z}, 90});
    for (float z : {-5.0f, 12.0f})
        FlowerBed(field, {{17.8f, z}, 90}, 4);
    for (float z = -12; z < 18; z += 4)
        Paving(field, {{19, z}, {25, z + 0.15f}}, ParseColor("#F2F2F0"), 2);
    Car(field, {{22, 0}, 90}, ParseColor("#8A5C4C"));
    Car(field, {{22, 8}, 90}, ParseColor("#DADFE2"));
    for (auto [z, color] : {std::pair(-10.0f, "#E7E9EA"),
                            {-6.0f, "#C94F45"},
                            {2.0f, "#3F6FA8"},
                            {6.0f, "#E3C04A"},
                            {14.0f, "#6F8F7A"}})
        Car(field, {{34, z}, 270}, ParseColor(color));
    WaySign(field, {{33.5f, 53.5f}, 90}, ParseColor("#2F7FB8"), "港へ");
    WaySign(field, {{-21.8f, 56}, 0}, ParseColor("#2F7FB8"), "駅へ");

    // Walls and houses that hide the empty land beyond the field
    Houses(field, {-39, -14}, {-39, 58}, 90);
    Houses(field, {43, -14}, {43, 40}, 270);
    House(field, {{43, 59.5f}, 270}, {.wall = ParseColor("#CBD8E2"), .hasGable = false});
    Paving(field, {{38, 47}, {70, 53}}, ParseColor("#8E939C"));
    Houses(field, {-30, -21.5f}, {-9.5f, -21.5f}, 0);
    // 23.5 m give four houses, 7.83 m apart, so `Houses` limits their width to 7.13 m. The street
    // passes through the gap between this row and the one before, from x = -9.5 to 9.5.
    Houses(field, {9.5f, -21.5f}, {33, -21.5f}, 0);
    Paving(field, {{-4.2f, -50}, {4.2f, -16}}, street);
    Houses(field, {-30, 66}, {-12, 66}, 180);
    Houses(field, {12, 66}, {33, 66}, 180);
    House(field, {{0, 67}, 180},
          {.size = {13, 5.5f, 9}, .wall = ParseColor("#F1E6D8"), .roof = ParseColor("#3F6F66")});
});

// Passers-by who come out of shops, go home through the park or visit the shrine.
static void AddPeople(FieldEvent& field) {
    Crowd(field, 1);
    // This way and the next begin at z = -30 and end at 63.2, beyond the ground, which reaches
    // from -16 to 60. They part after z = 27 and pass the square's centre at x = -6.3 and 6.3.
    Way(field, {{-1.3f, -30}, {-1.3f, 27}, {-6.3f, 33}, {-6.3f, 43.5f}, {-1.2f, 50.5f}, {-1.2f, 63.2f}});
    Way(field, {{1.3f, -30}, {1.3f, 27}, {6.3f, 33}, {6.3f, 43.5f}, {1.2f, 50.5f}, {1.2f, 63.2f}});
    // This way begins and ends at shop doors. `AddShopFront` puts a door at 0.3 of the width from
    // the middle, which is 2.4 m for a width of 8. On this side a house's x axis points to -z, so
    // the shops at -11 and 7 have their doors at -13.4 and 4.6. Across the street the 2.4 is
    // added, as in -11 + 2.4 = -8.6.
    Way(field, {{-6.3f, -13.4f}, {-2.85f, -13.4f}, {-2.85f, 4.6f}, {-6.3f, 4.6f}});
    Way(field, {{6.3f, -8.6f}, {2.85f, -8.6f}, {2.85f, 9.4f}, {6.3f, 9.4f}});
    Way(field, {{-6.3f, 13.6f},
                {-2.85f, 13.6f},
                {-2.85f, 24.7f},
                {-15, 24.2f},
                {-19, 22.2f},
                {-25, 21.5f},
                {-25, 12.5f},
                {-35.1f, 12.5f}});
    Way(field, {{6.3f, 18.4f},
                {2.85f, 18.4f},
                {2.85f, 24.7f},
                {12.1f, 30.5f},
                {12.1f, 48},
                {10.2f, 55},
                {10.2f, 62.2f}});
    Way(field, {{-23.5f, 62.2f}, {-24.8f, 57}, {-24.8f, 35.5f}, {-35.1f, 37}});
    Way(field, {{60, 48.6f}, {24, 48.6f}, {19.3f, 43.9f}, {19.3f, -17.7f}});

    Bystander(field, {{-5, -0.8f}, 270}, "Look");
    Talkers(field, {{4.9f, 0.9f}, 0});
    Bystander(field, {{-5, 8.7f}, 262}, "Look");
    Bystander(field, {{-5, 7.8f}, 280}, "Look");
    Bystander(field, {{-8.2f, 37.3f}, 270}, "Look");
    Bystander(field, {{-4.6f, 11.9f}, 100}, "Phone");
    Talkers(field, {{-4.9f, -4.7f}, 180});
    Bystander(field, {{4.4f, 21.5f}, 90}, "Look");
    Talkers(field, {{-11.5f, 27.5f}, 60});
    // This figure and the next sit 0.4 m to either side of the middle of the bench at z = 31.
    Bystander(field, {{-13.45f, 30.6f}, 90}, "Sit");
    Bystander(field, {{-13.45f, 31.4f}, 90}, "Sit");
    Bystander(field, {{-26.95f, 20.3f}, 90}, "Sit");
}

static const AuthoredTemplate sakuramachiEvent("Field/SakuramachiEvent", [](SceneObject& root) {
    auto& field = root.Add<FieldEvent>();
    // The order counts, because an exit names its start by index. The harbour's exit leads to
    // field 1 and start 2, which is (31, 50) in this list. A new start therefore belongs at the
    // list's end.
    for (const Spot& start : places::town::starts)
        StartPoint(field, start);
    Music(field, "Sound/bgm_field", "sv_bgm_field");
    Noise(field, "se_field_town");
    Enemies(root, 1001, {{0, 38}});
    Enemies(root, 1002, {{27, 30}});
    AddPeople(field);
    Acquaintance(root, 4, {{-4.9f, 17.6f}, 90});
    Acquaintance(root, 2, {{10.8f, 27.5f}, 240});
    Acquaintance(root, 5, {{-18, 18.5f}, 230});
    Chatters(root, 3, {{-25, 28.6f}, 20});
    Mission(root, {{-22.5f, -1.5f}, 60});
    Teller(root, "Field/FortuneBox", 90051, {{2.9f, 54.8f}, 220});
    Resident(root, 1, {{-21.4f, 7.6f}, 200}, people::librarian);
    Shopkeeper(root, 6, {{-10.95f, 41.5f}, 90}, people::stallholder);
    Host(root, 3, {{28, 14.5f}, 180}, people::organiser);
    TicketSharer(root, 1, 0, {{29, 44.6f}, 0}, people::pupil);
    // This is one end of the first gate, which is 9.2 m wide: 9.2 / 2 = 4.6.
    Notice(root, 1, {{4.6f, 23}});
    Treasure(root, 1003, {{-28, 43}});
    Treasure(root, 1004, {{27.5f, -13}});
    // 1 is the number by which the exits of the harbour and the school refer to this field.
    Exits(root, 1);
    ExitToMap(root, places::town::station);
});
