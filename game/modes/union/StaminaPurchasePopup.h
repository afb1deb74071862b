#pragma once

#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class CountChangeButtons;

struct StaminaPurchase {
    std::string title, body;
    // Says why he is asked, when he wanted to do something that he has too little stamina for.
    std::string warning;
    int stamina = 0, maximum = 0;
    // Gems for a point.
    int price = 0;
    // Points that he may still buy, and what they are called.
    std::optional<int> remaining = {};
    std::string remainingTitle = {};
    KeyGuideType keyGuide = KeyGuideType::DailyBattleTryCount;
};

// Asks how much stamina the player buys for gems, the free ones first. What can't be done can be pressed all
// the same, and tells why.
class StaminaPurchasePopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/StaminaPurchasePopup";

    Ref<Label> _warningLabel, _staminaText, _maxStaminaText;
    Ref<CountChangeButtons> _countChangeButtons;
    Ref<SceneObject> _remaining;
    Ref<Label> _remainingTitle, _remainingText;
    HoldingLabels _freeGems, _paidGems;

    // 0 for none.
    static Task<int> AskPoints(Ref<SceneObject> popupParent, StaminaPurchase offer);
    using CommonWindow::Initialize;
    void Initialize(const StaminaPurchase& offer);

protected:
    void Press(int button) override;
    void SetupController(ControllerData& data) override;

private:
    void ChangeStamina(int stamina);
    // Tells who can't get further that way.
    void ExplainLimit(bool adds);
    int Chosen() const;
    void ShowLimits(int stamina);
    // Why he can't buy more than this; null when he can.
    const char* Limit(int stamina) const;

    StaminaPurchase offer_;
    // Before a button is pressed.
    int before_ = 0;
};

}
