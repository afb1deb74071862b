#pragma once

#include "game/field/events/EventBase.h"
#include "game/ui/Notices.h"

namespace solvane {

// Shows the notices that it was given, once the field goes on, and is done.
class NoticeEvent : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;
};

class QuestNoticeEvent final : public NoticeEvent {
public:
    void ShowNotice(int quest_id, QuestNotice::QuestNoticeType quest_notice_type);
    // What to do next in the story, where nothing else says so.
    static void TellGoal();
};

class ChallengeNoticeEvent final : public NoticeEvent {
public:
    void ShowNotice(int challenge_id);
};

}
