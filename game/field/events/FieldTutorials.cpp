#include "game/field/events/FieldTutorials.h"

#include "game/field/events/EventManager.h"
#include "game/field/events/MenuEvent.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/input/ControllerData.h"
#include "game/ui/Notices.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"

namespace solvane {

MoveTutorialEvent::MoveTutorialEvent() : TutorialBaseEvent(TipsType::TutorialMove) {}

Task<> MoveTutorialEvent::RunTutorial() {
    const Ref<SceneObject> area = &PlayerUI::instance()->player_ui_canvas->AddChild("mask_rect");
    co_await tutorial_mask->Explain(PlayerUI::instance()->tutorial->PlaceOverStick(*area),
                                    "MOVE_TUTORIAL_MESSAGE");
    SceneObject::Remove(area.Get());
}

QuestNoticeTutorialEvent::QuestNoticeTutorialEvent() : TutorialBaseEvent(TipsType::TutorialQuestNotice) {}

Task<> QuestNoticeTutorialEvent::RunTutorial() {
    co_await ExplainNotice();
    const auto hud = PlayerUI::instance();
    hud->SetMainStoryButtonActive(true);
    if (const auto panel = hud->owner->story_progress_ui) {
        panel->Initialize();
        // Layout moves the panel to its final place only in the next frame. The highlight must surround the
        // panel there.
        co_await NextFrame();
        co_await tutorial_mask->Explain(Rect::Of(*panel->main_story.block), "NAVIGATION_TUTORIAL_MESSAGE");
    }
    hud->SetMiniMapButtonActive(true);
    co_await NextFrame();
    const auto map = Rect::Of(hud->minimap->object());
    co_await tutorial_mask->Explain(map, "MINIMAP_TUTORIAL_MESSAGE_0");
    co_await tutorial_mask->Explain(map, "MINIMAP_TUTORIAL_MESSAGE_1");
}

Task<> QuestNoticeTutorialEvent::ExplainNotice() {
    const auto notices = NoticeManager::instance();
    if (!notices->quest_notice) co_return;
    const int quest_id = event_data->quest_id;
    notices->AddNotice(quest_id, QuestNotice::QuestNoticeType::Start);
    TaskSource<> in_view;
    notices->TutorialOpen(quest_id, [in_view] { in_view.SetResult(); });
    co_await in_view.task();
    co_await tutorial_mask->Explain(Rect::Of(notices->quest_notice->object()), "NOTICE_TUTORIAL_MESSAGE");
    notices->TutorialDelete(quest_id);
    // The notice would cover what is explained next.
    if (notices->quest_notice) notices->quest_notice->Dismiss();
}

HomeTutorialEvent::HomeTutorialEvent() : TutorialBaseEvent(TipsType::TutorialHome) { is_redirected = true; }

bool HomeTutorialEvent::IsRunning() {
    return EventManager::instance()->IsAny(
        [](const IEvent& event) { return dynamic_cast<const HomeTutorialEvent*>(&event); });
}

// While the tutorial waits for the home button, the type `Playable` keeps the field running. The home button
// starts a MenuEvent, which pauses all `Playable` events. The tutorial then changes to the type `Event`:
// EventManager runs the older event first, so the tutorial can end before the MenuEvent continues.
EventType HomeTutorialEvent::GetEventType() const {
    const bool is_free = is_awaiting_home && !MenuEvent::IsOnWayHome();
    return is_free ? EventType::Playable : QuestBaseEvent::GetEventType();
}

Task<> HomeTutorialEvent::RunTutorial() {
    const auto hud = PlayerUI::instance();
    hud->SetHomeButtonActive(true);
    const auto home = Rect::Of(hud->buttons->home->object());
    for (int page = 0; page < 2; ++page)
        co_await tutorial_mask->Explain(home, fmt::format("HOME_TUTORIAL_MESSAGE_{}", page));
    tutorial_mask->ResetTutorial();
    tutorial_mask->SetUnmask(home, true);
    tutorial_mask->SetArrow(true, false, {0, 0});
    tutorial_mask->Say("HOME_TUTORIAL_MESSAGE_2");
    is_awaiting_home = true;
    co_await Until([this] {
        // Disable all actions except Home, and repeat this in every frame: the game enables all actions again
        // when the player switches to another input device, or has answered a question.
        const auto input = SolvaneActionsAssessor::instance();
        if (input->GetActions().Main.enabled())
            input->SetOnlyAction(SolvaneActionsAssessor::ActionMapID::Main, "Home");
        return IsDestroyed() || MenuEvent::IsOnWayHome();
    });
}

}
