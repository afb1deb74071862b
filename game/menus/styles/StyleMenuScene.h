#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/OwnedStyle.h"

namespace solvane {

class MemberSelectInfo;
class SortFilterButtons;
class StylePreview;

// The menu where the player chooses a style to strengthen.
class StyleMenuScene final : public MenuSceneBase {
public:
    Ref<SortFilterButtons> _sort_filter_buttons;
    Ref<ItemList<OwnedStyle>> _scroll_view;
    Ref<CustomButton> _determination_button;
    // The parts of the menu that show the selected style.
    Ref<StylePreview> _preview;
    Ref<MemberSelectInfo> _memberSelectInfo;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override { order_->BindInputs(data); }
    void OnOpened() override;

private:
    void ShowStyles();
    void SetCursor(const OwnedStyle& style);
    Task<> OpenStyleUpgradeScene();
    // Updates all styles with the current data, but keeps their order.
    void UpdateStyles();
    Task<> RunTutorial();

    std::vector<OwnedStyle> styles_;
    int chosenStyleId_ = 0;
    Own<StyleListOrder> order_;
};

}
