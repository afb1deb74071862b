#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "game/battle/ui/CompatibilityIcon.h"
#include "game/battle/ui/DamageNumberType.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct DamageNumber;

// The number that a hit or a heal leaves in the air: a text, or a row of digits, as the battle's data say for
// its type.
class DamageUI final : public Behaviour {
public:
    struct Data {
        int damage = 0;
        DamageNumberType type{};
    };

    // Set by the template.
    Ref<Label> custom_text;
    Ref<SceneObject> parent_trans;
    TemplateOf<Image> number_obj;
    Ref<SceneObject> critical_obj;
    float critical_pos_y = 50;
    Ref<CompatibilityIcon> Compatibility_icon;
    // Of the icon, from the first digit, for each digit that this may be.
    std::array<glm::vec2, 10> compatibility_pos_list = {};
    Ref<UISimpleAnimationPlayer> ui_anim_player;

    // Ends with its animation.
    static Task<> Show(Ref<WorldSpaceUI> in_world, Data in_data, glm::vec3 in_position);
    // At once when there is no style for the type.
    void Enable(Data in_data, Callback<> in_end);

private:
    // Each gives the middle of the digits.
    float ShowText(const DamageNumber& style, const std::string& digits);
    float ShowDigits(const DamageNumber& style, const std::string& digits);

    std::vector<Ref<Image>> shown_digits;
};

}
