/*
 * Lets the player pick a favourite style from the owned ones and hands the choice back to the
 * caller. Choose rebuilds the list, and selecting a style only records its id and updates the
 * preview. The change button marks the choice as confirmed, and leaving the page in another way
 * discards it.
 */
#include "game/menus/social/ProfileMenuFavoriteStyleChange.h"

#include "game/menus/styles/StylePreview.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void ProfileMenuStyleIcon::Show(const ProfileMenuFavoriteStyleChangeScrollViewCellData& style) {
    _style_icon->SetData(&style._styleParameter, style._styleMasterData);
    _partySetFrame->SetActive(style._select);
}

void ProfileMenuFavoriteStyleChange::SetupButtons() {
    _scroll_view->id = &CellData::sortStyleId;
    _scroll_view->chosen = {this, [this](const CellData& style) {
                                _select_style_id = style.sortStyleId;
                                _preview->Show(_select_style_id);
                            }};
    _change_button->AddClickEvent({this, [this] {
                                       // Set the flag before leaving, because Choose reads it as
                                       // soon as the page has closed.
                                       _is_change = true;
                                       GoBack();
                                   }});
    order_ = Make<StyleListOrder>(*this, _sort_filter_buttons,
                                  Callback<>(this, &ProfileMenuFavoriteStyleChange::ShowStyles));
}

Task<std::optional<int>> ProfileMenuFavoriteStyleChange::Choose(int favorite) {
    // `order_` also tells whether the setup is done, so that the click events are added only once.
    // SetupController needs it too, so it must exist before the page is shown.
    if (!order_) SetupButtons();
    co_await Prepare(KeyGuideType::Profile_CharacterChange, {"Menu", "StyleName_Sort"},
                     "PROFILE_FAVORITE_STYLE_CHANGE");
    _datas.clear();
    for (OwnedStyle& style : OwnedStyle::All())
        _datas.push_back({std::move(style), style.sortStyleId == favorite});
    _select_style_id = favorite;
    _is_change = false;
    order_->ShowChoice();
    ShowStyles();
    // Without a favourite, select the first style shown, so that confirming at once returns a real
    // style. If the filter hides everything, take the first owned style instead.
    if (favorite < 1 && !_datas.empty())
        _select_style_id =
            (_scroll_view->Items().empty() ? _datas : _scroll_view->Items()).front().sortStyleId;
    co_await ShowModal();
    co_return _is_change ? std::optional(_select_style_id) : std::nullopt;
}

// Shows the styles sorted and filtered. If the filter hides the selected style, the style stays selected, and
// only the cursor moves.
void ProfileMenuFavoriteStyleChange::ShowStyles() {
    _scroll_view->Set(StyleSort::InOrder(_datas));
    if (!_scroll_view->MoveTo(_select_style_id)) _scroll_view->MoveCursor(0);
}

}
