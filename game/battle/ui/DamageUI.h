#pragma once

#include "engine/ui/Label.h"
#include "game/battle/ui/DamageNumberType.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The number that a hit or a heal leaves in the air.
class DamageUI final : public Behaviour {
public:
    struct Data {
        int damage = 0;
        DamageNumberType type{};
    };
    struct Look {
        Color color = Color(1);
        float size = 40;
    };

    // Set by the template; looks by number type.
    Ref<Label> custom_text;
    Ref<UISimpleAnimationPlayer> ui_anim_player;
    std::map<DamageNumberType, Look> looks;

    // Ends with its animation.
    static Task<> Show(Ref<WorldSpaceUI> in_world, Data in_data, glm::vec3 in_position);
    void Enable(Data in_data, Callback<> in_end);
};

}
