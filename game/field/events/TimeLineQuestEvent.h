#pragma once

#include "game/field/events/QuestBaseEvent.h"
#include "game/field/events/TimeLineMenu.h"

namespace solvane {

class BorrowedField;

// A step of a quest that is a scene in the field itself. Its template carries a sequence, which has a camera
// and characters of its own; those of the field are away meanwhile.
class TimeLineQuestEvent final : public QuestBaseEvent {
public:
    TimeLineQuestEvent();
    ~TimeLineQuestEvent() override;

    void SetAddresableName(std::string in_name) { addresable_name = std::move(in_name); }
    void Exit() override;

protected:
    Task<> StartEvent() override;
    // Whatever has ended it.
    bool UpdateEvent() override { return !playable_director || !playable_director->IsPlaying(); }
    Task<> EndEvent() override;

private:
    Task<> Load();
    void Play();
    void GiveBack();

    std::string addresable_name;
    std::unique_ptr<BorrowedField> field;
    Ref<SequencePlayer> playable_director;
    Own<TimeLineMenu> menu;
};

}
