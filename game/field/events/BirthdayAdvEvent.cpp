/*
 * Plays the story of a birthday over the field, then claims the presents from the server and shows
 * them in a window. Play does this as one coroutine, while Proc waits for its end, saves the game
 * and leads to the menu.
 */
#include "game/field/events/BirthdayAdvEvent.h"

#include "game/core/UIManager.h"
#include "game/data/BirthdayData.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/events/EventManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemSendWindow.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> BirthdayAdvEvent::Play() {
    const auto birthday = EventManager::GetBirthdayData(script_id);
    if (!birthday) throw Error("there is no birthday {}", script_id);
    co_await FieldStory::WaitForField();
    // The screen is covered while the story starts, and is revealed only when Start has finished.
    co_await UIManager::instance()->Cover();
    co_await story->Start(birthday->playAdvId, script_FieldObject, script_FieldObjectTurne);
    UIManager::instance()->FadeIn();
    co_await Until([this] { return story->IsOver(); });
    co_await story->End();
    co_await ReceivePresents();
}

Task<> BirthdayAdvEvent::ReceivePresents() {
    auto api = std::make_shared<ClientAPI::BirthdayEventAPI>();
    // Proc clears this birthday, but not before the whole task is done, so the id is still there.
    api->SetRequestParam(GameDataAccessor::instance()->game->birthday.birthdayId);
    // If the request fails, the player has already seen an error message.
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true)) co_return;
    const auto& presents = api->response()->rewardList;
    // With no presents, the window is skipped.
    if (presents.empty()) co_return;
    const auto window = co_await CreatePopup<ItemSendWindow>(
        "Home/ItemSendPopup", &UIManager::instance()->SystemUI()->toastCanvas()->object(),
        WindowInitDataBase());
    window->SetData(presents);
    co_await window->Ask();
}

MainStateEvent BirthdayAdvEvent::Proc() {
    if (!play_task.IsDone()) return MainStateEvent::None;
    GameParameters& game = *GameDataAccessor::instance()->game;
    // The flag is set for this one save and taken back right after it.
    game.save_valid = true;
    SaveDataManager::instance()->Save();
    game.save_valid = false;
    game.birthday = {};
    // Comes last because the event may not be used after it.
    EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::Menu;
}

void BirthdayAdvEvent::Exit() {
    EventBase::Exit();
    // Closes the story if the event is left before Play has ended it.
    story->End().Forget();
}

}
