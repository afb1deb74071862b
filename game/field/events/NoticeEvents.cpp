#include "game/field/events/NoticeEvents.h"

#include "game/field/events/EventManager.h"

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

void ChallengeNoticeEvent::ShowNotice(int challenge_id) {
    log::Info("ShowNotice challenge_id = {}", challenge_id);
    NoticeManager::instance()->AddNotice(challenge_id, QuestNotice::QuestNoticeType::Challenge);
}

}
