#pragma once

#include "game/field/scene/SeamlessObjectBase.h"

namespace solvane {

// A character in the field who has up to three things to say, one in each talk.
class SeamlessFieldMessageEventObject final : public SeamlessObjectBase {
public:
    int GetGroupId() { return ChooseTalk(_messageType, _groupList, _eventCount); }

protected:
    void SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) override;
    Task<> OnEnter() override;

private:
    void Reaction();

    std::vector<int> _groupList;
    MessageType _messageType{};
    // The number of talks so far.
    int _eventCount = 0;
};

// A character in a quest, who shows a field message or a quest's icon overhead. The character's lines are
// shown by SeamlessQuestEvent, the event of the quest step.
class SeamlessMissionMessageEventObject final : public SeamlessObjectBase {
public:
    int seamlessFieldMessageGroupId() const { return _seamlessFieldMessageGroupId; }
    // Replaces the balloon over the character. Returns false if the player has walked away meanwhile.
    Task<bool> SetMessage(std::string in_addressable_name);

protected:
    void SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) override;
    Task<> OnEnter() override;

private:
    // 0 if the character shows no message.
    int _fieldMessageId = 0;
    int _seamlessFieldMessageGroupId = 0;
};

}
