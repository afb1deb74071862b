#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class ItemIcon;
struct EventStaminaMasterData;

// Asks whether the player refills an event's stamina for gems, and shows what becomes of both. While that
// isn't possible, "OK" only tells why.
class EventMarathonStaminaRecoverPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventMarathon/EventMarathonStaminaRecoverPopup";
    struct InitData {
        MasterRow<EventStaminaMasterData> eventStaminaMasterData;
        // The player wanted to do something that costs more than he has.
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

// Tells how much stamina there is now.
class EventMarathonStaminaPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/EventMarathon/EventMarathonStaminaPopup";

    Ref<ItemIcon> _itemIcon;
    Ref<Label> _countLabel;

    using CommonWindow::Initialize;
    void Initialize(const MasterRow<EventStaminaMasterData>& stamina);
};

// Refills it once the player has agreed, unless he hears why that isn't possible; `refill` asks the server
// for it, and answers whether it did.
Task<> RecoverEventStamina(Ref<SceneObject> popupParent, EventMarathonStaminaRecoverPopup::InitData offer,
                           std::function<Task<bool>()> refill);

}
