#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane::Battle::BattleContext {

// Searches the battle's own HUD elements (`ui_obj`) for a widget that a rule needs. If the search fails,
// creates the widget from the UI asset `in_template`. Returns null if that fails too.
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
