#pragma once

#include "game/field/events/QuestBaseEvent.h"
#include "game/field/events/TimeLineMenu.h"

namespace solvane {

class BorrowedField;

// A quest step that shows a cut scene in the field. The cut scene has its own camera and characters, and the
// field's characters are hidden meanwhile.
class TimeLineQuestEvent final : public QuestBaseEvent {
public:
    TimeLineQuestEvent();
    ~TimeLineQuestEvent() override;

    void SetAddresableName(std::string in_name) { addresable_name = std::move(in_name); }
    void Exit() override;

protected:
    Task<> StartEvent() override;
    // Returns true once the sequence has ended, or was stopped or destroyed.
    bool UpdateEvent() override { return !playable_director || !playable_director->IsPlaying(); }
    Task<> EndEvent() override;

private:
    Task<> Load();
    void Play();
    void RestoreField();

    std::string addresable_name;
    std::unique_ptr<BorrowedField> field;
    Ref<SequencePlayer> playable_director;
    Own<TimeLineMenu> menu;
};

}
