#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/OwnedStyle.h"

namespace solvane {

class MemberSelectInfo;
class SortFilterButtons;
class StylePreview;

// All styles of the player, of whom he chooses one to strengthen.
class StyleMenuScene final : public MenuSceneBase {
public:
    Ref<SortFilterButtons> _sort_filter_buttons;
    Ref<ItemList<OwnedStyle>> _scroll_view;
    Ref<CustomButton> _determination_button;
    // The chosen one.
    Ref<StylePreview> _preview;
    Ref<MemberSelectInfo> _memberSelectInfo;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override { order_->Drive(data); }
    void OnOpened() override;

private:
    void ShowStyles();
    void SetCursor(const OwnedStyle& style);
    Task<> OpenStyleUpgradeScene();
    // What has become of them, where they are.
    void UpdateStyles();
    Task<> Teach();

    std::vector<OwnedStyle> styles_;
    int chosen_ = 0;
    Own<StyleListOrder> order_;
};

}
