#pragma once

#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class RecoverTimeUI;
struct BattleEventQuestMasterData;
struct EventStaminaMasterData;

// What a stage costs of its event's stamina.
struct EventStaminaCost {
    Ref<Image> icon;
    Ref<Label> count;

    void Show(const BattleEventQuestMasterData& stage) const;
};

// An event's stamina, which comes back by itself, and the player's gems, each with a button for more of it.
class EventMarathonTicketInfo final : public Behaviour {
public:
    Ref<Label> _staminaCountLabel, _diaCountLabel;
    Ref<Image> _staminaIcon;
    Ref<CustomButton> _staminaButton, _diaButton;
    Ref<RecoverTimeUI> _recoverTimeUI;
    // For events whose stages can be skipped.
    Ref<Label> _skipTicketCountLabel;
    Ref<Image> _skipTicketIcon;

    void Initialize(MasterRow<EventStaminaMasterData> inStamina, ItemData inSkipTicket = {});
    // As the server has it.
    void UpdateStamina(const ClientAPI::BattleTicketInfo& inBattleTicketInfo);

protected:
    void OnFrame() override;

private:
    // What has come back meanwhile belongs to the player.
    void UpdateStaminaTime(int64_t now);

    MasterRow<EventStaminaMasterData> _staminaMasterData;
    int _skipTicketItemId = 0;
    // With the times of what comes back; 0 while nothing is missing. Menus over each other that show the same
    // stamina share it, or it would count twice.
    std::shared_ptr<ClientAPI::BattleTicketInfo> _battleTicketInfo =
        std::make_shared<ClientAPI::BattleTicketInfo>();
};

}
