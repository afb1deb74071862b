#include "content/field/Field.h"
#include "game/field/scene/FieldEvent.h"

using namespace solvane;
using namespace solvane::parts;

// A shopping street leads north to the square before the shrine. West of it lies a park, east of it a back
// lot.
static const AuthoredScene sakuramachi("Field/Sakuramachi", [](Scene& field) {
    Surroundings(field, {{-34, -16}, {38, 60}});
    Ground(field, FloorKind::Stone, {{-16, -16}, {38, 60}});
    Ground(field, FloorKind::Grass, {{-34, -16}, {-16, 60}});

    const Color street = ParseColor("#D9CBB2"), edge = ParseColor("#A99C88");
    Paving(field, {{-4.6f, -16}, {4.6f, 25}}, edge);
    Paving(field, {{-4.2f, -16}, {4.2f, 25}}, street, 2);
    for (float z = -14; z < 24; z += 6)
        Paving(field, {{-4.2f, z}, {4.2f, z + 0.5f}}, ParseColor("#E5A9A0"), 3);
    const glm::vec2 square = {0, 38};
    RoundPaving(field, square, 12, edge);
    RoundPaving(field, square, 11.5f, ParseColor("#E6DCC8"), 2);
    RoundPaving(field, square, 5, ParseColor("#E5B5AC"), 3);
    RoundPaving(field, square, 4.5f, ParseColor("#EFE6D6"), 4);
    Paving(field, {{-2, 50}, {2, 60}}, edge);
    // The lot, with its parking spaces.
    Paving(field, {{17, -16}, {37, 60}}, ParseColor("#8E939C"));
    for (float z = -12; z < 18; z += 4)
        Paving(field, {{31, z}, {37, z + 0.15f}}, ParseColor("#F2F2F0"), 2);

    Houses(field, {-10.2f, -11}, {-10.2f, 16}, 90, true);
    Houses(field, {10.2f, -11}, {10.2f, 16}, 270, true);
    Gate(field, {{0, 23}}, 9.2f, ParseColor("#3E7FB0"));
    Gate(field, {{0, 52}}, 6, ParseColor("#D2483A"));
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
    for (float z : {31.0f, 45.0f}) {
        Bench(field, {{-13.5f, z}, 90});
        Bench(field, {{13.8f, z}, 270});
    }
    for (float z : {-6.5f, 2.5f, 11.5f}) {
        StreetLamp(field, {{-5, z}, 90});
        StreetLamp(field, {{5, z + 0.2f}, 270});
    }
    Wall(field, {16.5f, -16}, {16.5f, 21}, 1.6f, ParseColor("#C8BBA6"));
    Wall(field, {-16, -16}, {-16, 20}, 1.1f, ParseColor("#7FA065"));

    // What closes the view.
    Houses(field, {-39, -14}, {-39, 58}, 90);
    Houses(field, {43, -14}, {43, 58}, 270);
    Houses(field, {-30, -21.5f}, {33, -21.5f}, 0);
    Houses(field, {-30, 66}, {-12, 66}, 180);
    Houses(field, {12, 66}, {33, 66}, 180);
    House(field, {{0, 67}, 180},
          {.size = {13, 5.5f, 9}, .wall = ParseColor("#F1E6D8"), .roof = ParseColor("#3F6F66")});
});

static const AuthoredTemplate sakuramachiEvent("Field/SakuramachiEvent", [](SceneObject& root) {
    auto& field = root.Add<FieldEvent>();
    Start(field, {{0, 0}});
    Music(field, "Sound/bgm_field", "sv_bgm_field");
    Enemies(root, 1001, {{0, 38}});
    Enemies(root, 1002, {{27, 30}});
});
