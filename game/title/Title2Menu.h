#pragma once

#include "game/title/Title2MenuState.h"
#include "game/title/TitleWindowBase.h"

namespace solvane {

struct Title2MenuInitializeData : WindowInitDataBase {
    // The action of each menu item. Items that are missing here are shown, but disabled.
    std::map<Title2MenuState::MenuEventState, Callback<>> _buttonEvent;
    Callback<> _menuExit;
    // Index of the item that has the focus at first.
    int _first = 0;
};

class Title2Menu final : public WindowBase<Title2MenuInitializeData, TitleWindowBase> {
public:
    static constexpr const char* controller_key = "TitleMenu";
    struct Item {
        Title2MenuState::MenuEventState event;
        const char* textKey;
    };
    // The items of the menu: three rows, each from left to right.
    static const std::array<Item, 9> items;

    std::vector<Ref<CustomButton>> select_button_items;
    Ref<CustomButton> _closeButton, _backgroundButton;

    void Initialize(const Title2MenuInitializeData& data) override;
    // Skips PopupTransition::Open, which would also handle the back key: Title2MenuMainState already does so.
    void Open() override { WindowTransition::Open(); }

protected:
    void OnController() override;

private:
    int first_ = 0;
};

}
