#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

enum class TipsType : int;

// The button that opens the explanations of a menu.
class TipsButton final : public Behaviour {
public:
    Ref<CustomButton> _button;

    // Clicks do nothing before Initialize was called. The callback runs when the player closes the tips that
    // the button opens.
    void Initialize(int tipsId, Callback<> callback = {});
    void Initialize(TipsType type, Callback<> callback = {}) { Initialize(int(type), std::move(callback)); }
    void SetCallback(Callback<> callback) { _callback = std::move(callback); }
    void SetButtonEnabled(bool enabled) { _button->SetEnabled(enabled); }

protected:
    void OnCreate() override;

private:
    void OnClicked();
    int _tutorial_id = 0;
    Callback<> _callback;
    bool _initialized = false;
};

}
