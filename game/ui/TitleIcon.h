#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomButton.h"

namespace solvane {

struct HonourMasterData;

// One of the player's titles: its frame, perhaps a character, and its name.
class TitleIcon final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<Image> _loading, _frame_image, _character_image, _title_mask;
    Ref<Label> _title_label;
    // Instead of a title that is hidden or missing.
    Ref<Image> _unkonw_label;
    Ref<Label> _unkonw_text;
    Color _unlock_color = Color(1);
    Color _lock_color = Color(0.5f, 0.5f, 0.5f, 1);

    void SetData(int in_title_id, Callback<> callback = {});
    // Only a title that the player owns.
    void SetDataMyTitle(int in_title_id, Callback<> callback = {});
    // A title whose condition isn't met stays hidden.
    Task<> SetData(MasterRow<HonourMasterData> in_title_master_data, bool in_is_condition);
    void SetDataNonSelected();
    void SetLockActive(bool in_is_active);
    // Replaces the one before.
    void AddClickEvent(Callback<int> in_on_click_event) { _on_click_event = std::move(in_on_click_event); }
    void RemoveButtonEvent();
    bool IsLoading() const { return _loading && _loading->Enabled(); }

protected:
    void OnCreate() override;

private:
    Task<> Show(int titleId, Callback<> callback);
    // False when another title was wanted before this one's pictures came.
    Task<bool> LoadTitle(MasterRow<HonourMasterData> shown, bool isCondition);
    void SetFontSize();
    void Reveal(bool shown);

    MasterRow<HonourMasterData> _title_master_data;
    Latest _pictures;
    Callback<int> _on_click_event;
};

}
