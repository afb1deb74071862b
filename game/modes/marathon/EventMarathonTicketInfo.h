#pragma once

#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class RecoverTimeUI;
struct BattleEventQuestMasterData;
struct EventStaminaMasterData;

// Shows how much of the event's stamina a stage costs.
struct EventStaminaCost {
    Ref<Image> icon;
    Ref<Label> count;

    void Show(const BattleEventQuestMasterData& stage) const;
};

// Shows an event's stamina, which recovers with time, and the player's gems. Each has a button to get more.
class EventMarathonTicketInfo final : public Behaviour {
public:
    Ref<Label> _staminaCountLabel, _diaCountLabel;
    Ref<Image> _staminaIcon;
    Ref<CustomButton> _staminaButton, _diaButton;
    Ref<RecoverTimeUI> _recoverTimeUI;
    // Null for events whose stages can't be skipped.
    Ref<Label> _skipTicketCountLabel;
    Ref<Image> _skipTicketIcon;

    void Initialize(MasterRow<EventStaminaMasterData> inStamina, ItemData inSkipTicket = {});
    // Despite its name, copies only the recovery times from the server's reply, not the amount of stamina.
    void UpdateStamina(const ClientAPI::BattleTicketInfo& inBattleTicketInfo);

protected:
    void OnFrame() override;

private:
    // Adds the stamina that has recovered since the last call.
    void UpdateStaminaTime(int64_t now);

    MasterRow<EventStaminaMasterData> _staminaMasterData;
    int _skipTicketItemId = 0;
    // The recovery times of the event's stamina, which the server calls "battle tickets". The times are 0
    // while the stamina is full. Menus that show the same stamina share this object, so that recovered
    // stamina is added only once.
    std::shared_ptr<ClientAPI::BattleTicketInfo> _battleTicketInfo =
        std::make_shared<ClientAPI::BattleTicketInfo>();
};

}
