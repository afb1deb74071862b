#pragma once

#include "game/field/events/EventBase.h"
#include "game/ui/Notices.h"

namespace solvane {

// Shows the waiting notices as soon as no event pauses the field.
class NoticeEvent : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;
};

class QuestNoticeEvent final : public NoticeEvent {
public:
    void ShowNotice(int quest_id, QuestNotice::QuestNoticeType quest_notice_type);
    // Shows what to do next in the story, unless the story panel shows it already.
    static void TellGoal();
};

class ChallengeNoticeEvent final : public NoticeEvent {
public:
    void ShowNotice(int challenge_id);
};

}
