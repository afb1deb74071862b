/*
 * Shows rewards in scrolling lists and reveals them row by row. Reveal takes the rows in order:
 * ShowRow scrolls to a row, plays the animation of its cell and then marks the row's data as
 * ended. The progress is kept in the data because a cell may leave the view at any time.
 * SkipAnimation sets `is_skipped`, which all waits check, and ends all rows at once.
 */
#include "game/battle/ui/BattleRewardList.h"

namespace solvane {

// One reward

void MainBattleResultHRewardCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    const auto row = std::dynamic_pointer_cast<MainBattleResultHRewardCellViewCellData>(inData);
    if (!row) throw Error("a reward was given data of another type");
    _icon->SetData(row->data);
}

// Row of rewards

void MainBattleResultRewardCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    _data = std::dynamic_pointer_cast<MainBattleResultRewardCellViewCellData>(inData);
    if (!_data) throw Error("a row of rewards was given data of another type");
    // Icons are reused and never removed. If a row of five rewards is followed by one of three,
    // the last two icons are hidden.
    while (_icons.size() < _data->datas.size())
        _icons.push_back(&_iconTemplate.Instantiate(*_iconParent));
    for (size_t i = 0; i < _icons.size(); ++i) {
        const bool is_there = i < _data->datas.size();
        _icons[i]->object().SetActive(is_there);
        if (is_there) _icons[i]->SetData(_data->datas[i]);
    }
}

// Plays the icons one after the other, each callback starting the next. With two rewards, Play(0)
// leads to Play(1), and Play(2) calls `end`. An empty row ends immediately.
void MainBattleResultRewardCellView::Play(size_t index, Callback<> end) {
    if (index >= _data->datas.size()) return end();
    _icons[index]->PlayAnimation({this, [this, index, end] { Play(index + 1, end); }});
}

void MainBattleResultRewardCellView::SkipAnimation() {
    // Counts the rewards, not the icons, since spare icons have no reward in this row.
    for (size_t i = 0; i < _data->datas.size(); ++i)
        _icons[i]->SkipAnimation();
}

// Lists

void ResultScrollViewBase::Initialize(Rows inDatas) {
    _datas = std::move(inDatas);
    _scroller->SetSource(Ref<ListSource>(this, this));
}

Task<> ResultScrollViewBase::ShowRow(int index) {
    // Scrolls only if the cell ends below the visible part. In a view of size 300 at position 0, a
    // cell that ends at 400 needs a scroll, but one that ends at 300 doesn't.
    if (_scroller->CellEnd(index) > _scroller->ScrollPosition() + _scroller->ViewSize()) {
        _scroller->JumpTo(index, {.viewOffset = 1, .cellOffset = 1, .seconds = _scrollAnimTime});
        // Captures the list instead of `this`, so the wait also ends if the list is destroyed.
        co_await Until([list = _scroller] { return !list || !list->IsTweening(); });
    }
    if (is_skipped || IsDestroyed()) co_return;
    // Stop waiting if the player scrolls the cell out of view, as its animation never ends then.
    if (ListCell* cell = _scroller->GetCellViewAt(index)) {
        TaskSource<> shown;
        dynamic_cast<IQuestResultAnimation&>(*cell).PlayAnimation([shown] { shown.SetResult(); });
        co_await Until([this, index, cell, shown] {
            return is_skipped || IsDestroyed() || shown.task().IsDone() ||
                   _scroller->GetCellViewAt(index) != cell;
        });
    }
    // Reached even if the cell was missing or has left the view, so the row counts as shown either
    // way.
    if (!IsDestroyed()) _datas.at(size_t(index))->EndAnimation();
}

Task<> ResultScrollViewBase::Reveal(Callback<> end) {
    is_skipped = false;
    // The list didn't have its size yet in Initialize, so create its cells again.
    _scroller->ReloadData();
    for (int i = 0; i < int(_datas.size()) && !is_skipped && !IsDestroyed(); ++i)
        co_await ShowRow(i);
    // After a skip `end` isn't called, so a caller must watch for the skip itself, as PlayParts
    // does.
    if (is_skipped || IsDestroyed()) co_return;
    EndReveal();
    // EndReveal may have started to scroll the list back, so wait for that too.
    co_await Until([this] { return is_skipped || IsDestroyed() || !_scroller->IsTweening(); });
    if (!is_skipped && !IsDestroyed()) end();
}

void ResultScrollViewBase::SkipAnimation() {
    // Ends the waits in Reveal and ShowRow. The rows must be marked before ReloadData, which
    // creates the cells again from them.
    is_skipped = true;
    for (const auto& row : _datas)
        row->EndAnimation();
    _scroller->ReloadData(RestingPlace());
}

void MainBattleResultScrollView::SkipAnimation() {
    ResultScrollViewBase::SkipAnimation();
    // A skipped reveal never gets to EndReveal, so the scroll bar is enabled here.
    _scrollBarEnabled = true;
}

void MainBattleResultScrollView::EndReveal() {
    if (_scroller->ScrollPosition() > 0) _scroller->JumpTo(0, {.seconds = _endScrollAnimTime});
    _scrollBarEnabled = true;
}

void MainBattleResultScrollView::OnFrame() {
    // `length` is the size of the whole content. With a view of 300 and 600 left to scroll it is
    // 900, so at position 300 the handle reaches from 1/3 to 2/3 of the bar.
    const float seen = _scroller->ViewSize(), length = seen + _scroller->ScrollSize();
    if (_scroller->ScrollPosition() > 0) _scrollBarEnabled = true;
    const bool scrolls = _scrollBarEnabled && _scroller->NumberOfCells() > 0 && length > seen + 1;
    _scrollBarImage->object().SetActive(scrolls);
    if (!scrolls) return;
    Rect& handle = *Rect::Of(_scrollBarHandle->object());
    handle.anchorMin.x = _scroller->ScrollPosition() / length;
    handle.anchorMax.x = handle.anchorMin.x + seen / length;
}

// Any row that isn't a title uses the reward template.
const TemplateOf<QuestRewardCellViewBase>&
QuestResultRewardScrollView::TemplateFor(const QuestRewardCellDataBase& row) const {
    return dynamic_cast<const QuestRewardTitleCellData*>(&row) ? _titleCellView : _rewardCellView;
}

}
