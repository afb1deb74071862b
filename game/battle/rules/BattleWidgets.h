#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane::Battle::BattleContext {

// Finds a rule's widget in the battle's additional display (`ui_obj`), or else creates it from the template
// `in_template`. Null if neither has one.
template <class Widget>
Task<Ref<Widget>> FindBattleWidget(Ref<BattleContextDataBase> in_context_data, std::string in_template) {
    const auto battle_ui = in_context_data.As<IBattleUIData>();
    if (battle_ui && battle_ui->ui_obj)
        if (auto widget = battle_ui->ui_obj->template GetInChildren<Widget>()) co_return widget;
    const auto made = co_await SystemUtility::CreateAssetObject(std::move(in_template),
                                                                PlayerUI::instance()->SafeAreaObject);
    if (!made) co_return nullptr;
    auto widget = made->template Get<Widget>();
    if (!widget) SceneObject::Remove(made.Get());
    co_return widget;
}

}
