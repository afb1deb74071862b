#pragma once

#include "engine/async/ExclusiveTask.h"
#include "engine/scene/Template.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class CountChangeButtons;
class StyleUpgradeCapUnlockCell;
class StyleUpgradeItemIcons;
struct StyleParameter;

// Asks how far to awaken a style, sends the request to the server, and celebrates the result. Afterwards the
// game data contains the awakened style.
Task<> AwakenStyle(Ref<SceneObject> popups, int styleId);

// Lets the player choose how far to awaken a style, and shows what that costs and brings.
class CharacterUpgradeMenuCapUnlockPopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* address = "StyleUpgradeMenu/CapUnlockPopup";

    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton, _caplockPopupButton;
    Ref<CountChangeButtons> _countChangeButtons;
    Ref<StyleUpgradeCapUnlockCell> _potentialImages;
    Ref<Label> _pieceNameLabel;
    Ref<StyleUpgradeItemIcons> _needPieces;
    // Shows what fraction of the needed pieces the player has.
    Ref<Image> _pieceGauge;
    Color _noMaxPieceGaugeColor, _maxPieceGaugeColor;
    Ref<CustomRichText> _levelCapLabel;
    std::string _nectLevelCapTextColor = "#FFEB04";

    void SetData(const StyleParameter& style);
    int Awakening() const { return _nextPotential; }

protected:
    void OnCreate() override;
    void OnController() override;

private:
    void OnChangePotential(int awakening);
    Task<> ShowCaps();

    ExclusiveTask capsTask_;
    int _styleId = 0, _currentPotential = 0, _nextPotential = 0;
};

// Shows the highest level that styles can reach, for each rarity and awakening.
class CharacterUpgradeMenuCapUnlockStepPopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* address = "StyleUpgradeMenu/CapUnlockStepPopup";

    Ref<CustomButton> _backButton, _backgroundButton;
    // Indexed by rarity, beginning with R, and then by the number of awakenings, beginning with 0.
    std::vector<std::vector<Ref<Label>>> _cells;

    void Initialize(const WindowInitDataBase& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
