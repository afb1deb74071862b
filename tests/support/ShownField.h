#pragma once

#include "game/data/SystemParameters.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"

// Puts a player into a field, in free mode or at a step of a quest, so that the gallery can take pictures
// there.
class ShownField {
public:
    // `known` are tutorials that the player has completed, so that they don't open.
    ShownField(Gallery& gallery, int field_id, std::initializer_list<solvane::TipsType> known = {},
               engine::DateTime day = {2026, 6, 1}, std::optional<solvane::CurrentQuestParameter> quest = {});
    ~ShownField();

    // Puts the player in front of a character or thing, `distance` metres away and facing it, with the camera
    // behind the player.
    void GoTo(const engine::SceneObject& place, float distance = 1.9f, float aside = 0);
    void Take(const std::string& state) { gallery_.Take(state); }

private:
    Gallery& gallery_;
    std::optional<ShownScene> scene_;
};
