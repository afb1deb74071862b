#include "game/battle/ui/DamageUI.h"

namespace solvane {

Task<> DamageUI::Show(Ref<WorldSpaceUI> in_world, Data in_data, glm::vec3 in_position) {
    if (!in_world) co_return;
    const auto made = co_await in_world->CreateUI("Battle/DamageUI", in_position);
    const auto number =
        made && made->created_object ? made->created_object->GetInChildren<DamageUI>(true) : nullptr;
    if (!number) co_return;
    number->Enable(in_data, {in_world.Get(), [in_world, made] { in_world->deleteUI(made); }});
}

void DamageUI::Enable(Data in_data, Callback<> in_end) {
    if (auto look = looks.find(in_data.type); look != looks.end()) {
        custom_text->color = look->second.color;
        custom_text->fontSize = look->second.size;
    }
    custom_text->text = std::to_string(in_data.damage);
    ui_anim_player->Play("In", std::move(in_end));
}

}
