#pragma once

#include "game/field/scene/SeamlessObjectBase.h"

namespace solvane {

// Somebody of the field with up to three things to tell, one at each talk.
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
    // Talks so far.
    int _eventCount = 0;
};

// Marks where a quest goes on, or shows a message of the field. The step itself makes him speak.
class SeamlessMissionMessageEventObject final : public SeamlessObjectBase {
public:
    int seamlessFieldMessageGroupId() const { return _seamlessFieldMessageGroupId; }
    // In place of what was shown before; false when the player has gone meanwhile.
    Task<bool> SetMessage(std::string in_addressable_name);

protected:
    void SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) override;
    Task<> OnEnter() override;

private:
    // 0 for none.
    int _fieldMessageId = 0;
    int _seamlessFieldMessageGroupId = 0;
};

}
