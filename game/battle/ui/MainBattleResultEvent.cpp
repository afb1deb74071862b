/*
 * Opens the result popup and waits until the player has closed it. Proc polls show_task and, once
 * it's done, replaces this event with a QuestEndEvent for the same quest.
 */
#include "game/battle/ui/MainBattleResultEvent.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/QuestEndEvent.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> MainBattleResultEvent::Show(BattleResultPopup::InitData result) {
    // The string table is loaded before the popup is created and unloaded only after the popup is
    // gone.
    co_await LocalizeManager::instance()->LoadStringTableAsync("BattleChallenge");
    const auto popup = co_await CreatePopup<BattleResultPopup>("Main/Result/BattleResultPopup",
                                                               PlayerUI::instance()->resultParent, result);
    // If the quest's last story began when the player entered the field, the field's own music hasn't
    // started.
    if (!SoundManager::instance()->IsPlayCRI()) EventManager::instance()->PlayFieldEventBgm();
    if (const auto ui = UIManager::instance(); ui->GetFadeState() != Fade::State::Idle) ui->FadeIn();
    popup->Open();
    // The reference becomes null when the popup is destroyed, which ends the wait.
    co_await Until([popup] { return !popup; });
    LocalizeManager::instance()->UnloadStringTable("BattleChallenge");
}

MainStateEvent MainBattleResultEvent::Proc() {
    if (!show_task.IsDone()) return MainStateEvent::None;
    const auto events = EventManager::instance();
    // Copied first, so that event_data isn't read after this event is destroyed.
    const int quest = event_data->quest_id;
    events->DestroyEvent(this);
    events->CreateEvent<QuestEndEvent>(EventData("quest end", quest));
    return MainStateEvent::None;
}

}
