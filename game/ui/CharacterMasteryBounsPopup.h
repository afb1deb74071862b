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

// A rank of a style type, with what it adds to everybody.
class CharacterMasteryBounsCell final : public Behaviour {
public:
    Ref<Label> _rankLabel, _levelLabel;
    Ref<Label> _revisionAttackLabel, _revisionDefenseLabel, _revisionHealthLabel;
    // Lies over a rank that the player hasn't reached yet.
    Ref<SceneObject> _grayout;

    void SetData(const MasteryBonusMasterData& rank, bool is_reached);
};

// What the levels of all styles of a type, taken together, add to the player's characters.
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
