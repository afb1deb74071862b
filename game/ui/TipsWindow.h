#pragma once

#include "engine/ui/Label.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct TipsWindowInitData : WindowInitDataBase {
    int tips_group_id = 0;
    Callback<> set_close_button_event;
    // Whether the server is told that the player has seen it.
    bool connect = true;
};

// Explains something once. The back key is off while it is open.
class TipsWindow final : public WindowBase<TipsWindowInitData> {
public:
    Ref<Label> title, body;
    Ref<CustomButton> closeButton;

    void Initialize(const TipsWindowInitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void FinishClose() override;
    void OnRemove() override;

private:
    TipsWindowInitData data_;
};

}
