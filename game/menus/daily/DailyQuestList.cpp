/*
 * Shows groups of daily quests as tiles on the pages of a carousel. DailyQuestList holds the
 * groups and is the source from which the RecyclingList gets its cells. Pages may be repeated to
 * fill the screen, so a data index is reduced modulo the page count to find its page. A press goes
 * from the tile to its page cell, which reports the tile's place, and then to the callback given
 * to SetData, as an index into the current groups.
 */
#include "game/menus/daily/DailyQuestList.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/QuestRows.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/daily/DailyQuestTexts.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CarouselScroller.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/TimeLimitInfo.h"

namespace solvane {

// The tile of a group of daily quests

void DailyQuestListCellViewInfo::SetData(const DailyQuestListCellData& data) {
    const DailyQuestGroupMasterData& group = *data._masterData;
    const auto texts = LocalizeManager::instance();
    _nameLabel->text = GetDailyQuestGroupName(group);
    _descriptionLabel->text = texts->GetLocalizedString("DailyQuestGroupExplanation", group.nameId);
    for (const auto& [image, name] : {std::pair(_bg, group.bgSpriteName), {_icon, group.iconSpriteName}})
        image->sprite =
            UIManager::instance()->GetSprite(SpriteAtlasNameEnum::DailyQuestMenuSpriteAtlas, name);
    _timeRemainingView->object().SetActive(group.showCloseDate);
    if (group.showCloseDate) _timeRemainingView->Setup(ReadEpoch(group.endDate), GameNowMilliseconds());
    // The label's parent is switched, so everything under that parent disappears with the text
    // when there is no campaign.
    _campaignInfoLabel->object().Parent()->SetActive(data._campaignRate > 0);
    // The rate is in hundredths, so 200 is passed on as 2.0.
    _campaignInfoLabel->text =
        texts->GetLocalizedString("DailyQuestGroup", "DAILY_QUEST_GROUP_TWICE",
                                  {texts->ToStringFloat(data._campaignRate / 100.0, 2, false)});
}

// DailyQuestListCellView: a page with several tiles

void DailyQuestListCellView::Initialize(Callback<int> callback) {
    for (int i = 0; i < int(_infos.size()); ++i)
        _infos[size_t(i)]->_button->AddClickEvent({this, [callback, i] { callback(i); }});
}

// A page may get fewer groups than it has tiles. The spare tiles are hidden, and shown again when
// the cell is reused for a fuller page.
void DailyQuestListCellView::SetData(std::span<const DailyQuestListCellData> datas) {
    for (size_t i = 0; i < _infos.size(); ++i) {
        _infos[i]->object().SetActive(i < datas.size());
        if (i < datas.size()) _infos[i]->SetData(datas[i]);
    }
}

// DailyQuestList: a carousel of DailyQuestListCellView pages

void DailyQuestList::OnCreate() {
    _scroller->cellInstantiated.Add(
        {this, [this](RecyclingList&, ListCell& cell) {
             // Cells are reused for other pages, so the page is worked out when a tile is pressed,
             // not when the cell is created. With 8 groups there are 2 pages: place 1 in the cell
             // with data index 3 gives 3 % 2 * 6 + 1 = 7, the last group.
             const auto choose = [this, page = Ref(&cell)](int place) {
                 _callback(page->dataIndex % PageCount() * DAILY_QUEST_INFO_COUNT + place);
             };
             dynamic_cast<DailyQuestListCellView&>(cell).Initialize({this, choose});
         }});
    _scroller->SetSource(Ref<ListSource>(this, this));
    _leftButton->AddClickEvent({_carouselScroller.Get(), &CarouselScroller::DecrementScroll});
    _rightButton->AddClickEvent({_carouselScroller.Get(), &CarouselScroller::IncrementScroll});
}

void DailyQuestList::SetData(std::vector<DailyQuestListCellData> datas, Callback<int> callback,
                             int group_id) {
    // This must come before `_datas` is replaced, because PageCount depends on the old groups. The
    // check for an empty list also avoids a modulo by zero.
    int page = _datas.empty() ? 0 : _carouselScroller->NearestIndex() % PageCount();
    _datas = std::move(datas);
    _callback = std::move(callback);
    _noneText->SetActive(_datas.empty());
    const int pages = PageCount();
    const auto group = std::ranges::find(_datas, group_id, [](const DailyQuestListCellData& data) {
        return data._masterData->dailyQuestGroupId;
    });
    if (group != _datas.end()) page = int(group - _datas.begin()) / DAILY_QUEST_INFO_COUNT;
    // The list may have become shorter, so the old page may no longer exist. Without any groups
    // the upper bound is 0, not -1, which keeps the range valid.
    page = std::clamp(page, 0, std::max(pages - 1, 0));
    const bool turns = pages > 1;
    // GetNumberOfCells multiplies by `_copies`, so it must be set before ReloadData.
    _copies = CarouselScroller::CalcDuplicationCount(pages, _cellSize, GameDefine::CANVAS_WIDTH, true);
    _scroller->loop = turns;
    _scroller->object().GetRequired<ScrollView>().SetEnabled(turns);
    for (const auto& button : {_leftButton, _rightButton})
        button->object().SetActive(turns);
    _scroller->ReloadData();
    _dotIndicator->Initialize(pages, page);
    _carouselScroller->Initialize(page, {_dotIndicator.Get(), &DotIndicator::SetIndex});
    const auto cursor = object().GetInParents<PageCursor>();
    if (group == _datas.end() || !cursor) return;
    const size_t place = size_t(group - _datas.begin()) % DAILY_QUEST_INFO_COUNT;
    const auto& tiles = dynamic_cast<DailyQuestListCellView&>(*_scroller->GetCellViewAt(page))._infos;
    cursor->MoveTo(tiles.at(place)->_button);
}

ListCell& DailyQuestList::GetCellView(RecyclingList& list, int dataIndex, int) {
    auto& cell = list.GetCell(_cellTemplate);
    // The modulo keeps `first` below the number of groups, so the subtraction can't wrap around.
    // With 8 groups, page 1 begins at 6 and gets min(8 - 6, 6) = 2 tiles.
    const size_t first = size_t(dataIndex % PageCount()) * DAILY_QUEST_INFO_COUNT;
    cell.SetData(std::span(_datas).subspan(first).first(
        std::min(_datas.size() - first, size_t(DAILY_QUEST_INFO_COUNT))));
    return cell;
}

void DailyQuestList::SetupController(ControllerData& data) const {
    using Type = ControllerData::UICommonType;
    // SetData hides both arrows when there is a single page, so they get no keys either.
    if (PageCount() < 2) return;
    data.SetUICommonButton(Type::ChangeTabLeft, _leftButton, &_leftButton->object());
    data.SetUICommonButton(Type::ChangeTabRight, _rightButton, &_rightButton->object());
}

}
