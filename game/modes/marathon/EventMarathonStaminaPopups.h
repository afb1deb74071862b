#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class ItemIcon;
struct EventStaminaMasterData;

// Asks whether to refill an event's stamina for gems. Shows the amounts of stamina and gems before and after
// the refill. If a refill isn't possible, "OK" only shows the reason.
class EventMarathonStaminaRecoverPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventMarathon/EventMarathonStaminaRecoverPopup";
    struct InitData {
        MasterRow<EventStaminaMasterData> eventStaminaMasterData;
        // Set if the player wanted to do something for which his stamina isn't enough.
        bool is_point_missing = false;
    };

    Ref<ItemIcon> _itemIcon;
    Ref<Label> _pointMissingLabel, _recoveryTimeLabel;
    HoldingLabels _stamina, _gems;

    using CommonWindow::Initialize;
    void Initialize(const InitData& data);

protected:
    void Press(int button) override;

private:
    MasterRow<EventStaminaMasterData> _eventStaminaMasterData;
};

// Shows the new amount of stamina after a refill.
class EventMarathonStaminaPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventMarathon/EventMarathonStaminaPopup";

    Ref<ItemIcon> _itemIcon;
    Ref<Label> _countLabel;

    using CommonWindow::Initialize;
    void Initialize(const MasterRow<EventStaminaMasterData>& stamina);
};

// Asks the player to confirm, and then refills the stamina. `refill` sends the request, and returns whether
// the server has accepted it.
Task<> RecoverEventStamina(Ref<SceneObject> popupParent, EventMarathonStaminaRecoverPopup::InitData offer,
                           std::function<Task<bool>()> refill);

}
