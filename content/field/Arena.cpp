#include "content/home/Daylight.h"
#include "content/quest/Quest.h"
#include "game/field/scene/FieldEvent.h"

using namespace solvane;
using namespace solvane::parts;

// A yard with a round fighting ground, between halls. Arena battles and team conflicts take place there.
static void Yard(Scene& field, const Daylight* light) {
    Surroundings(field, {{-22, -22}, {22, 22}}, 450, light);
    Ground(field, FloorKind::Stone, {{-22, -22}, {22, 22}});
    Paving(field, {{-22, -22}, {22, 22}}, ParseColor("#8E939C"));
    RoundPaving(field, {0, 0}, 15, ParseColor("#C94F45"), 2);
    RoundPaving(field, {0, 0}, 14.4f, ParseColor("#E6DCC8"), 3);
    RoundPaving(field, {0, 0}, 4, ParseColor("#C94F45"), 4);
    RoundPaving(field, {0, 0}, 3.6f, ParseColor("#EFE6D6"), 5);
    for (float side : {-1.0f, 1.0f}) {
        Hall(field, {{side * 30, 0}, side > 0 ? 270.0f : 90.0f}, {.size = {46, 9, 14}, .doors = 4});
        for (float along : {-16.0f, 16.0f}) {
            StreetLamp(field, {{side * 17, along}, side > 0 ? 270.0f : 90.0f});
            Bench(field, {{side * 20, along / 2}, side > 0 ? 270.0f : 90.0f});
        }
        Bunting(field, {side * 19, -23}, {side * 19, 23}, 6);
        // Only the fields of team conflicts and union conflicts set `light`. Omit the northern hall in these
        // fields, because the hall would block the camera's view.
        if (side < 0 && light) continue;
        // Slightly farther away and wider than the other halls: at the corners, their bases would overlap in
        // the same plane and flicker.
        Hall(field, {{0, side * 30.12f}, side > 0 ? 180.0f : 0.0f},
             {.size = {46.6f, 9, 14}, .wall = ParseColor("#B8C4CC"), .doors = 4, .hasRoundRoof = true});
        Bunting(field, {-23, side * 19}, {23, side * 19}, 6);
    }
}

static const AuthoredScene arena("Field/Arena", [](Scene& field) { Yard(field, nullptr); });
// In team conflicts the light doesn't depend on the hour, so that the fighters are always well visible.
static const AuthoredScene teamYard("Field/TeamConflict",
                                    [](Scene& field) { Yard(field, &Daylight::Noon()); });
static const AuthoredScene unionYard("Field/UnionConflict",
                                     [](Scene& field) { Yard(field, &Daylight::Evening()); });

static const AuthoredTemplate arenaEvent("Field/ArenaEvent", [](SceneObject& root) {
    auto& field = root.Add<FieldEvent>();
    StartPoint(field, {{0, -9}, 0});
    Music(field, "Sound/bgm_kousou", "sv_bgm_kousou");
    for (glm::vec2 place :
         {glm::vec2(-17.5f, 4), {-17.5f, -3}, {17.5f, 2}, {17.5f, -5}, {5, 17.5f}, {-4, 17.5f}})
        Bystander(field, {place, glm::degrees(std::atan2(-place.x, -place.y))}, "Look");
});

static const AuthoredTemplate arenaBattle("Field/ArenaBattle",
                                          [](SceneObject& root) { FightInArena(root, {{0, 5}}, 2, 180); });
