/*
 * Draws the chapters and episodes of the story menu and moves the chapter list. Each cell is
 * filled from an item by UpdateData, which sets every part that depends on the item, so that
 * nothing remains from the one shown before. The chapter list turns drags, flicks and the mouse
 * wheel into jumps to a whole chapter. LevelCapMask compares the player's rank with what an
 * episode needs.
 */
#include "game/menus/quest/QuestMenuCells.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

bool LevelCapMask::IsReached(int need_level) {
    return GameDataAccessor::instance()->system->user.rank >= need_level;
}

void LevelCapMask::Show(int need_level) {
    // Reaching the rank exactly is enough: with a required rank of 20, the mask covers the entry
    // at rank 19 and is gone at 20.
    object().SetActive(!IsReached(need_level));
    _LevelCapMaskText->text =
        LocalizeManager::instance()->GetLocalizedString("MainStoryMenu", "LEVELCAP", {need_level});
}

void MainQuestScrollViewCell::UpdateData(const CustomScrollItem& item) {
    CustomScrollViewCell::UpdateData(item);
    // A cast to a reference, so an item of another type throws std::bad_cast instead of giving
    // null.
    const auto& chapter = dynamic_cast<const MainQuestScrollItemData&>(*item);
    const bool is_open = chapter._status_type != QuestStatusType::Unopened;
    const bool is_played = chapter._status_type == QuestStatusType::InProgress;
    _cell_button->object().SetActive(is_open);
    const auto texts = LocalizeManager::instance();
    _closedHint->object().SetActive(!is_open);
    // TO_BE_CONTINUE is in the table "Menu", as the home screen shows this text too.
    _closedHint->text = chapter.is_to_come ? texts->GetLocalizedString("Menu", "TO_BE_CONTINUE")
                                           : texts->GetLocalizedString("MainStoryMenu", "CHAPTER_CLOSED");
    _chapter_number_text->text = texts->GetLocalizedString("MainStoryMenu", "CHAPTER_NUMBER", {chapter._id});
    SetTitle(is_open ? chapter._title_text : "???");
    progress->object().SetActive(is_played);
    clear->object().SetActive(chapter.is_cleared);
    // Must follow the two SetActive calls above, because UpdateChapterNumUi asks whether
    // `progress` is active to decide which status text to show.
    ChangeFocusCellEvent(false);
    if (is_played)
        _animation_player->Play("Roop");
    else
        _animation_player->Stop();
}

void MainQuestScrollViewCell::ChangeFocusCellEvent(bool focused) {
    _focus_image->SetActive(focused);
    UpdateChapterNumUi(focused);
}

void MainQuestScrollViewCell::UpdateChapterNumUi(bool focused) {
    _chapter_number_text->color = focused ? _select_number_color : _inactive_number_color;
    progress->SetTextEnable(focused);
    // A chapter can be in progress and cleared at once, since `is_cleared` covers only the quests
    // open so far. The text about the progress then takes precedence.
    clear->SetTextEnable(focused && !progress->IsActive());
}

void MainQuestScrollViewCell::SetTitle(std::string title) { _title_text->text = std::move(title); }

void MainQuestScrollView::UpdateScrollView(Items items, Callback<int> clicked, int focus) {
    // Add space at both ends, so that the first and the last chapter can also reach the middle.
    const float beside = (scroller->ViewSize() - Rect::Of(_cellTemplate->object())->size.x) / 2;
    // In a view 1000 wide with cells of 400, each side gets 300, which puts the first cell exactly
    // in the middle. Set before the base class places the cells.
    scroller->padding.left = scroller->padding.right = beside;
    CustomScrollView::UpdateScrollView(std::move(items), std::move(clicked), focus);
}

void MainQuestScrollView::OnEndDrag(const PointerEvent& event) {
    constexpr float flick = 3;
    int to = GetFocusIndex();
    // A short, quick drag may end on the chapter where it began. If its last movement was more
    // than 3, it still moves one chapter: from chapter 2, a delta of -5 leads to 3, a delta of 5
    // to 1, and a delta of 2 stays at 2.
    if (to == from_ && std::abs(event.delta.x) > flick) to += event.delta.x > 0 ? -1 : 1;
    // Jumps even if the chapter is the same, which brings it back to the middle. The clamp stops a
    // flick past either end: from chapter 0, -1 becomes 0.
    JumpScrollView(std::clamp(to, 0, GetItemLastIndex()));
}

void MainQuestScrollView::OnScroll(const PointerEvent& event) {
    // One event moves one chapter, however far the wheel was turned.
    JumpScrollView(std::clamp(GetFocusIndex() + (event.scroll > 0 ? -1 : 1), 0, GetItemLastIndex()));
}

void QuestMenuEpisodeScrollViewCell::UpdateData(const CustomScrollItem& item) {
    CustomScrollViewCell::UpdateData(item);
    const auto& episode = dynamic_cast<const QuestMenuEpisodeScrollItemData&>(*item);
    _title_text->text = episode._title_text;
    _episode_number_text->text = episode._episode_number_text;
    _progressImage->SetActive(episode._status_type == QuestStatusType::InProgress);
    clear_image->SetActive(episode._status_type == QuestStatusType::Clear);
    _LevelCapMask->Show(episode._need_level);
}

}
