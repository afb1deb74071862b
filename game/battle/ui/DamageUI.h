#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "game/battle/ui/CompatibilityIcon.h"
#include "game/battle/ui/DamageNumberType.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct DamageNumber;

// The number that appears for damage or healing. `BattleDataAssessor::number_data_obj` tells for each
// DamageNumberType whether the number is a text or a row of sprites.
class DamageUI final : public Behaviour {
public:
    struct Data {
        int damage = 0;
        DamageNumberType type{};
    };

    // Set by the object's template in content/.
    Ref<Label> custom_text;
    Ref<SceneObject> parent_trans;
    TemplateOf<Image> number_obj;
    Ref<SceneObject> critical_obj;
    float critical_pos_y = 50;
    Ref<CompatibilityIcon> Compatibility_icon;
    // The offset of `Compatibility_icon` from the damage number's first digit, for each value of this digit
    // (0 to 9).
    std::array<glm::vec2, 10> compatibility_pos_list = {};
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // Shows a number at a position in the world. The number is removed after its animation.
    static Task<> Show(Ref<WorldSpaceUI> in_world, Data in_data, glm::vec3 in_position);
    // Calls `in_end` after the animation, or at once if `number_data_obj` has no entry for `in_data.type`.
    void Enable(Data in_data, Callback<> in_end);

private:
    // ShowText writes `digits` into the label `custom_text`. ShowDigits shows an image for each digit. Both
    // return the horizontal middle of the number.
    float ShowText(const DamageNumber& style, const std::string& digits);
    float ShowDigits(const DamageNumber& style, const std::string& digits);

    std::vector<Ref<Image>> shown_digits;
};

}
