#pragma once

#include "game/title/Title2MenuState.h"
#include "game/title/TitleWindowBase.h"

namespace solvane {

struct Title2MenuInitializeData : WindowInitDataBase {
    // Whatever has no action is shown, but can't be used.
    std::map<Title2MenuState::MenuEventState, Callback<>> _buttonEvent;
    Callback<> _menuExit;
    // Where the frame begins, among the items.
    int _first = 0;
};

// What the title screen offers besides the game.
class Title2Menu final : public WindowBase<Title2MenuInitializeData, TitleWindowBase> {
public:
    static constexpr const char* controller_key = "TitleMenu";
    struct Item {
        Title2MenuState::MenuEventState event;
        const char* textKey;
    };
    // From the left, and from the top: three rows.
    static const std::array<Item, 9> items;

    std::vector<Ref<CustomButton>> select_button_items;
    Ref<CustomButton> _closeButton, _backgroundButton;

    void Initialize(const Title2MenuInitializeData& data) override;
    // The back key is the menu state's.
    void Open() override { WindowTransition::Open(); }

protected:
    void OnController() override;

private:
    int first_ = 0;
};

}
