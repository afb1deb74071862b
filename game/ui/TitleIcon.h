#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomButton.h"

namespace solvane {

struct HonourMasterData;

// Shows a title that players can earn: its frame, its name, and a character if it has one.
class TitleIcon final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<Image> _loading, _frame_image, _character_image, _title_mask;
    Ref<Label> _title_label;
    // The plate and its text, shown instead of a title that is hidden or missing. The plate is also the
    // background of titles without a frame.
    Ref<Image> _unkonw_label;
    Ref<Label> _unkonw_text;
    Color _unlock_color = Color(1);
    Color _lock_color = Color(0.5f, 0.5f, 0.5f, 1);

    void SetData(int in_title_id, Callback<> callback = {});
    // Shows the title only if the player owns it.
    void SetDataMyTitle(int in_title_id, Callback<> callback = {});
    // `in_is_condition` says whether the title's condition is met. If it isn't, the title stays hidden.
    Task<> SetData(MasterRow<HonourMasterData> in_title_master_data, bool in_is_condition);
    void SetDataNonSelected();
    void SetLockActive(bool in_is_active);
    // Despite its name, replaces the previous callback.
    void AddClickEvent(Callback<int> in_on_click_event) { _on_click_event = std::move(in_on_click_event); }
    void RemoveButtonEvent();
    bool IsLoading() const { return _loading && _loading->Enabled(); }

protected:
    void OnCreate() override;

private:
    Task<> Show(int titleId, Callback<> callback);
    // Returns false if another title was requested before the pictures had loaded.
    Task<bool> LoadTitle(MasterRow<HonourMasterData> shown, bool isCondition);
    void SetFontSize();
    void Reveal(bool shown);

    MasterRow<HonourMasterData> _title_master_data;
    LatestRequest _picturesRequest;
    Callback<int> _on_click_event;
};

}
