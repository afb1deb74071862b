#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct TipsMasterData;

struct TipsWindowInitData : WindowInitDataBase {
    int tips_group_id = 0;
    // Called when the player presses the close button.
    Callback<> set_close_button_event;
    // Whether to tell the server that the player has seen these tips.
    bool connect = true;
};

// Explains something on one or more pages. The window opens once the pages are loaded, and removes itself
// after it has closed. The back key closes it on any page.
class TipsWindow final : public WindowBase<TipsWindowInitData> {
public:
    Ref<Label> _main_text, _close_text, _next_text, _prev_text;
    Ref<CustomButton> _close_button, _next_button, _prev_button;
    Ref<Image> _tips_image;
    Ref<DotIndicator> _page_icon;

    void Initialize(const TipsWindowInitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;
    void OnRemove() override;

private:
    Task<> LoadPages();
    void PressBack();
    Task<> Finish();
    void UpdateWindow();
    // Moves the cursor to the button "next", or on the last page to the button "close".
    void MoveCursor();
    void OnClickNextButton() { Turn(1, "se_sys_menu_choose_01"); }
    void OnClickPreviousButton() { Turn(-1, "se_sys_menu_back"); }
    void Turn(int by, const char* sound);

    TipsWindowInitData _init_data;
    MasterRows<TipsMasterData> _tips_data_list;
    // One handle for each page. Pages without a picture have an empty handle.
    std::vector<AssetHandle<Picture>> _texture_handles;
    int _now_data_index = 0;
};

}
