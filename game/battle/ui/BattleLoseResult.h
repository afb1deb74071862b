#pragma once

#include "engine/ui/Label.h"
#include "game/ui/WindowBase.h"

namespace solvane {

enum class MenuScene : int;

// The window after a lost battle. The player can strengthen the party, try again or give up. When the window
// has closed, the callback receives whether to try again, and whether the party may have changed.
class BattleLoseResult final : public WindowBase<Callback<bool, bool>> {
public:
    static constexpr const char* address = "Main/Result/BattleLoseResult";

    Ref<CustomButton> _styleButton, _equipButton, _retryButton, _cancelButton;
    Ref<Label> _failureLabel, _label;

    void Initialize(const Callback<bool, bool>& in_callback) override;
    // Replaces the general advice by these texts of the table "Battle". Call this after Initialize.
    void ShowAdvice(const std::vector<std::string>& keys);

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
