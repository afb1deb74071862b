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

// A character of a quest. While the player is near, a speech balloon over the character shows a short text or
// the quest's icon. SeamlessQuestEvent shows the dialogue with the character.
class SeamlessMissionMessageEventObject final : public SeamlessObjectBase {
public:
    int seamlessFieldMessageGroupId() const { return _seamlessFieldMessageGroupId; }
    // Replaces the speech balloon over the character by one made from the template `in_addressable_name`.
    // Returns false if the player has walked away meanwhile.
    Task<bool> SetMessage(std::string in_addressable_name);

protected:
    void SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) override;
    Task<> OnEnter() override;

private:
    // The id of the text in the speech balloon, from the table of field messages. If 0, the balloon shows the
    // quest's icon instead.
    int _fieldMessageId = 0;
    int _seamlessFieldMessageGroupId = 0;
};

}
