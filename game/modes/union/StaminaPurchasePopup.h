#pragma once

#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

class CountChangeButtons;

struct StaminaPurchase {
    std::string title, body;
    // Says that the stamina is too low for a battle. Empty if the player only wants to buy stamina.
    std::string warning;
    int stamina = 0, maximum = 0;
    // The price of one point of stamina in gems.
    int price = 0;
    // How many points the player may still buy, if that is limited, and the caption of that number.
    std::optional<int> remaining = {};
    std::string remainingTitle = {};
    KeyGuideType keyGuide = KeyGuideType::DailyBattleTryCount;
};

// Asks how much stamina the player wants to buy for gems. Free gems are spent first. Buttons that have no
// effect look disabled, but explain the reason when pressed.
class StaminaPurchasePopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/StaminaPurchasePopup";

    Ref<Label> _warningLabel, _staminaText, _maxStaminaText;
    Ref<CountChangeButtons> _countChangeButtons;
    Ref<SceneObject> _remaining;
    Ref<Label> _remainingTitle, _remainingText;
    HoldingLabels _freeGems, _paidGems;

    // Returns the number of points that the player wants to buy; 0 if the player cancels.
    static Task<int> AskPoints(Ref<SceneObject> popupParent, StaminaPurchase offer);
    using CommonWindow::Initialize;
    void Initialize(const StaminaPurchase& offer);

protected:
    void Press(int button) override;
    void SetupController(ControllerData& data) override;

private:
    void ChangeStamina(int stamina);
    // If a press on a button of `_countChangeButtons` has changed nothing, explains why.
    void ExplainLimit(bool adds);
    int ChosenPoints() const;
    void ShowLimits(int stamina);
    // The text key of the reason why the player can't choose more than `stamina`; null if more is possible.
    const char* Limit(int stamina) const;

    StaminaPurchase offer_;
    // The stamina that was chosen before the current press on a button of `_countChangeButtons`. ExplainLimit
    // compares the new stamina with this value.
    int previous_stamina_ = 0;
};

}
