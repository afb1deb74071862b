/*
 * Queues notices in the NoticeManager and starts their display from an event. ShowNotice only adds
 * an entry; Proc later starts the display and destroys the event at once, without waiting for the
 * notices to end.
 */
#include "game/field/events/NoticeEvents.h"

#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

MainStateEvent NoticeEvent::Proc() {
    NoticeManager::instance()->StartNotice();
    EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

void QuestNoticeEvent::ShowNotice(int quest_id, QuestNotice::QuestNoticeType quest_notice_type) {
    log::Info("ShowNotice quest_id = {} {}", quest_id, EnumName(quest_notice_type));
    NoticeManager::instance()->AddNotice(quest_id, quest_notice_type);
}

void QuestNoticeEvent::TellGoal() {
    const auto hud = PlayerUI::instance();
    // The panel counts as read only if the HUD and the panel exist and the panel is active.
    // Without a HUD, the notice is still created.
    const bool is_read = hud && hud->main_story && hud->main_story->IsActive();
    if (is_read || MainUtility::IsMulti() || QuestUtility::GetCurrentQuestType() != QuestTypes::Main) return;
    EventManager::instance()
        ->CreateEvent<QuestNoticeEvent>(EventData("quest notice start"))
        ->ShowNotice(GameDataAccessor::instance()->game->quest_id, QuestNotice::QuestNoticeType::Start);
}

void ChallengeNoticeEvent::ShowNotice(int challenge_id) {
    log::Info("ShowNotice challenge_id = {}", challenge_id);
    NoticeManager::instance()->AddNotice(challenge_id, QuestNotice::QuestNoticeType::Challenge);
}

}
