/*
 * Creates a damage number in the world, fills it and plays its animation, whose end deletes it.
 * Show makes the object and passes the deletion to Enable as the callback. Enable picks the style
 * for the type and draws a label or a row of images. Both ways return the middle of the number,
 * where the mark for critical hits is placed.
 */
#include "game/battle/ui/DamageUI.h"

#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"

namespace solvane {

Task<> DamageUI::Show(Ref<WorldSpaceUI> in_world, Data in_data, glm::vec3 in_position) {
    if (!in_world) co_return;
    const auto made = co_await in_world->CreateUI("Battle/DamageUI", in_position);
    const auto number =
        made && made->created_object ? made->created_object->GetInChildren<DamageUI>(true) : nullptr;
    if (!number) co_return;
    in_world->Separate(*made);
    number->Enable(in_data, {in_world.Get(), [in_world, made] { in_world->deleteUI(made); }});
}

void DamageUI::Enable(Data in_data, Callback<> in_end) {
    const auto& styles = BattleManager::instance()->battle_data_assessor->number_data_obj;
    const DamageNumber* style = styles ? styles->GetNumber(in_data.type) : nullptr;
    // Calling `in_end` here matters: otherwise a number without a style would never be deleted.
    if (!style) return in_end();
    // Removes the digits of an earlier call, so that the new row doesn't appear on top of them.
    for (const auto& digit : std::exchange(shown_digits, {}))
        SceneObject::Remove(&digit->object());
    // Negative damage shows as 0. This also keeps a minus sign out of the string, whose characters
    // ShowDigits uses as indexes.
    const std::string digits = std::to_string(std::max(in_data.damage, 0));
    const float middle = style->is_sprite ? ShowDigits(*style, digits) : ShowText(*style, digits);
    const bool isCritical =
        in_data.type == DamageNumberType::Critical || in_data.type == DamageNumberType::EnemyCritical;
    critical_obj->SetActive(isCritical);
    critical_obj->GetRequired<Rect>().position = {middle, critical_pos_y};
    Compatibility_icon->SetCompatibility(
        in_data.type == DamageNumberType::Advantage      ? Compatibility::Advantage
        : in_data.type == DamageNumberType::DisAdvantage ? Compatibility::DisAdvantage
                                                         : Compatibility::None);
    ui_anim_player->Play(style->anim_state_name, std::move(in_end));
}

float DamageUI::ShowText(const DamageNumber& style, const std::string& digits) {
    custom_text->text = digits;
    custom_text->color = ParseColor(style.color);
    custom_text->fontSize = style.size.y;
    return 0;
}

float DamageUI::ShowDigits(const DamageNumber& style, const std::string& digits) {
    // An earlier call may have used the label.
    custom_text->text.clear();
    const auto ui = UIManager::instance();
    const float pitch = style.size.x + style.space;
    const float last = style.size.x * float(digits.size()) / 2;
    // Places the row from its last digit backwards. With a width of 20, a space of -4 and three
    // digits, the pitch is 16, `last` is 30 and `first` is -2, so the digits lie at -2, 14 and 30,
    // and the returned middle is 14.
    const float first = last - pitch * float(digits.size() - 1);
    for (size_t i = 0; i < digits.size(); ++i) {
        Image& digit = number_obj.Instantiate(*parent_trans);
        shown_digits.push_back(&digit);
        const auto value = size_t(digits[i] - '0');
        if (ui)
            digit.sprite = ui->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, style.sprite_data.at(value));
        digit.color = ParseColor(style.sprite_color);
        Rect& place = *Rect::Of(digit.object());
        place.size = style.size;
        place.position = {first + pitch * float(i), 0};
    }
    // The offset depends on the leading digit: 305 uses entry 3.
    Rect::Of(Compatibility_icon->object())->position =
        glm::vec2(first, 0) + compatibility_pos_list[size_t(digits.front() - '0')];
    return (first + last) / 2;
}

}
