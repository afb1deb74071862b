#pragma once

#include "engine/ui/Label.h"
#include "game/ui/WindowBase.h"

namespace solvane {

enum class MenuScene;

// What a lost battle offers: a stronger party, another try, or the way out. It hears when it has closed
// whether the player tries again, and whether he may have changed his party.
class BattleLoseResult final : public WindowBase<Callback<bool, bool>> {
public:
    static constexpr const char* address = "Main/Result/BattleLoseResult";

    Ref<CustomButton> _styleButton, _equipButton, _retryButton, _cancelButton;
    Ref<Label> _failureLabel, _label;

    void Initialize(const Callback<bool, bool>& in_callback) override;

protected:
    void OnController() override;
    void FinishOpen() override;
    void FinishClose() override;

private:
    void Choose(bool is_retry);
    Task<> Strengthen(MenuScene menu);

    Callback<bool, bool> _callback;
    bool _isRetry = false;
    bool _isUpdateStatus = false;
};

}
