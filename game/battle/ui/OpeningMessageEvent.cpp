/*
 * Start launches a coroutine that plays the groups through one shared banner, and Proc polls its
 * task and asks for the event's destruction once it is done. Exit runs the end action and removes
 * the banner.
 */
#include "game/battle/ui/OpeningMessageEvent.h"

#include "game/battle/ui/BattleBanners.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void OpeningMessageEvent::Start(Messages in_messages, Callback<> in_end_action) {
    end_action = std::move(in_end_action);
    show_task = PlayOpeningMessage(std::move(in_messages));
}

Task<> OpeningMessageEvent::PlayOpeningMessage(Messages messages) {
    if (messages.empty()) co_return;
    // In free mode, the banner for the battle's start may still be on the screen.
    co_await Until([hud = PlayerUI::instance()] {
        return !hud || !hud->player_ui_canvas->GetInChildren<BattleNormalStartAnimation>();
    });
    opening_message_ui = co_await SystemUtility::InstantiateAssetObject<OpeningMessageUI>(
        "Main/Battle/OpeningMessage", PlayerUI::instance()->SafeAreaObject);
    // The texts of a group share one banner page: "A" and "B" become "A\n\rB". The banner is
    // checked again for each group, as it can vanish while the previous one plays.
    for (const auto& [character, texts] : messages)
        if (opening_message_ui)
            co_await opening_message_ui->Play(fmt::format("{}", fmt::join(texts, "\n\r")));
}

MainStateEvent OpeningMessageEvent::Proc() {
    if (show_task.IsDone()) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

void OpeningMessageEvent::Exit() {
    EventBase::Exit();
    // The member is emptied before the action runs, so the action is not kept afterwards.
    std::exchange(end_action, nullptr)();
    if (auto banner = std::exchange(opening_message_ui, nullptr)) SceneObject::Remove(&banner->object());
}

}
