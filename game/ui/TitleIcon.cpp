/*
 * Shows one title, or a plain plate when there is nothing to show. The public setters end either
 * in SetDataNonSelected or in LoadTitle, which hides the old title, loads both pictures and then
 * reveals the result. `_picturesRequest` lets only the latest request finish, so quick changes
 * can't mix two titles. Reveal chooses the visible layers by looking at the sprites, so these must
 * be set or emptied before it is called.
 */
#include "game/ui/TitleIcon.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static std::string HonourText(const std::string& key) {
    return LocalizeManager::instance()->GetLocalizedString("HonourName", key);
}

void TitleIcon::OnCreate() {
    _button->AddClickEvent({this, [this] {
                                // The row is read at the time of the click, so the listener gets
                                // the title that was set last, even while its pictures are
                                // loading.
                                if (_title_master_data) _on_click_event(_title_master_data->title_id);
                            }});
    _loading->SetEnabled(false);
}

void TitleIcon::SetData(int in_title_id, Callback<> callback) {
    Show(in_title_id, std::move(callback)).Forget();
}

Task<> TitleIcon::Show(int titleId, Callback<> callback) {
    auto row = MasterDataAccessor::instance()->GetHonourMasterData(titleId);
    if (!row) co_return SetDataNonSelected();
    // The callback is skipped if a newer request took over.
    if (co_await LoadTitle(row, true)) callback();
}

void TitleIcon::SetDataMyTitle(int in_title_id, Callback<> callback) {
    auto& owned = GameDataAccessor::instance()->system->title;
    // A title that isn't owned looks like an empty selection, and its callback is not called.
    if (std::ranges::find(owned, in_title_id) == owned.end()) return SetDataNonSelected();
    SetData(in_title_id, std::move(callback));
}

void TitleIcon::SetDataNonSelected() {
    // Drop a pending load first. Otherwise it could finish later and reveal its title over the
    // empty plate.
    _picturesRequest.Clear();
    _title_master_data = nullptr;
    _loading->SetEnabled(false);
    Reveal(false);
    _unkonw_text->text = HonourText("ITEM_NAME_NON_SELECTED");
}

// Shows the title in its frame, or on the plain plate `_unkonw_label` if the title has no frame. If `shown`
// is false, only the plate is visible.
void TitleIcon::Reveal(bool shown) {
    // The frame is hidden through its alpha and stays active. SetLockActive keeps that alpha when
    // it changes the tint.
    bool framed = shown && _frame_image->sprite;
    _frame_image->color.a = framed ? 1 : 0;
    _title_label->object().SetActive(shown);
    const bool has_picture = bool(_character_image->sprite);
    _character_image->object().SetActive(shown && has_picture);
    // The name is beside the picture, or in the middle if there is none.
    Rect::Of(_title_label->object())->Fill(has_picture ? 108 : 16, 8, 16, 8);
    _unkonw_label->object().SetActive(!framed);
}

Task<> TitleIcon::SetData(MasterRow<HonourMasterData> in_title_master_data, bool in_is_condition) {
    if (!in_title_master_data) co_return SetDataNonSelected();
    co_await LoadTitle(in_title_master_data, in_is_condition);
}

Task<bool> TitleIcon::LoadTitle(MasterRow<HonourMasterData> shown, bool isCondition) {
    _title_master_data = shown;
    const HonourMasterData& title = *shown;
    // Empty the sprites before Reveal, which would otherwise lay out the name for the previous
    // title's picture.
    _frame_image->sprite = _character_image->sprite = {};
    Reveal(false);
    _unkonw_text->text.clear();
    SetLockActive(true);
    _title_label->text = HonourText(title.name_id);
    SetFontSize();
    _loading->SetEnabled(true);
    auto pictures = co_await _picturesRequest.Await(
        WhenAll(std::vector{TryPicture(title.frame_type), TryPicture(title.image_id)}));
    // A newer request now owns the sprites and the loading sign, so leave them alone.
    if (!pictures) co_return false;
    // The results are in the order of the requests above: the frame first, then the character.
    _frame_image->sprite = {.picture = pictures->at(0)};
    _character_image->sprite = {.picture = pictures->at(1)};
    _loading->SetEnabled(false);
    if (isCondition)
        Reveal(true);
    else
        _unkonw_text->text = "？？？";
    co_return true;
}

// Despite its name, `true` means unlocked: the mask disappears and the images get `_unlock_color`.
void TitleIcon::SetLockActive(bool in_is_active) {
    _title_mask->object().SetActive(!in_is_active);
    Color tint = in_is_active ? _unlock_color : _lock_color;
    for (const Ref<Image>& image : {_frame_image, _character_image})
        image->color = Color(glm::vec3(tint), image->color.a);
}

// Counts the characters of the label, so the text must be set before. A name of 8 characters gets
// size 44 unless its row asks for the small size, and one of 9 always gets 35.
void TitleIcon::SetFontSize() {
    bool small = _title_master_data->fontSizeType == HonourMasterData::FontSizeType::Small;
    _title_label->maxSize = _title_label->fontSize = small || _title_label->CharacterCount() > 8 ? 35 : 44;
}

void TitleIcon::RemoveButtonEvent() {
    _on_click_event = {};
    _button->SetLongTapEnabled(false);
}

}
