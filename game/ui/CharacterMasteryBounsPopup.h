#pragma once

#include "engine/scene/Template.h"
#include "game/ui/CommonWindow.h"

namespace engine {
class ScrollView;
}

namespace solvane {

class CommonTabBar;
struct MasteryBonusMasterData;
enum class StyleType;

// A row for one mastery rank: the total style level that the rank needs, and the bonuses that the rank gives.
class CharacterMasteryBounsCell final : public Behaviour {
public:
    Ref<Label> _rankLabel, _levelLabel;
    Ref<Label> _revisionAttackLabel, _revisionDefenseLabel, _revisionHealthLabel;
    // Covers the row of a rank that the player hasn't reached yet.
    Ref<SceneObject> _grayout;

    void SetData(const MasteryBonusMasterData& rank, bool is_reached);
};

// Shows the bonuses that characters get for the total level of the player's character styles. Each type of
// style has its own tab, total level and bonuses.
class CharacterMasteryBounsPopup final : public CommonWindow {
public:
    static constexpr const char* address = "UI/CharacterMasteryBounsPopup";

    TemplateOf<CharacterMasteryBounsCell> _cellTemplate;
    Ref<ScrollView> _scroller;
    Ref<CommonTabBar> _typeBar;
    Ref<Label> _typeTotalLabel, _totalLevelLabel;

    using CommonWindow::Initialize;
    void Initialize(const WindowInitDataBase&);

protected:
    void SetupController(ControllerData& data) override;

private:
    void SetBounsData(StyleType type);
};

}
