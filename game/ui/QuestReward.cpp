/*
 * Builds reward data from several kinds of records and shows it in the cells of a scrolling list.
 * Cells are reused for different rows, so whatever must outlast a cell lives in the shared row
 * data, above all `endAnimation`. SetData reads that flag to decide whether a row is visible, and
 * PlayAnimation and SkipAnimation set it. SetData must therefore come before either of them, or
 * there is no data to mark.
 */
#include "game/ui/QuestReward.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/platform/DisplayNames.h"

namespace solvane {
namespace {

template <class Item> QuestRewardIcon::Data RewardOf(const Item& item) {
    QuestRewardIcon::Data data;
    data.itemId = item.itemId;
    data.itemType = ItemType(item.itemType);
    data.itemCount = item.itemNum;
    return data;
}

template <class Row> std::shared_ptr<Row> RowAs(const std::shared_ptr<QuestRewardCellDataBase>& data) {
    auto row = std::dynamic_pointer_cast<Row>(data);
    // Fails here with a clear message instead of passing a null row on to the cell.
    if (!row) throw Error("a row of rewards was given data of another type");
    return row;
}

void ShowPart(const Ref<SceneObject>& part, bool shown) {
    if (part) part->SetActive(shown);
}

// Ends an animation that stopped halfway because the cell's previous row was scrolled out of view. Otherwise
// the animation would continue in the cell's new row.
void EndInterruptedAnimation(const Ref<UISimpleAnimationPlayer>& player) {
    if (!player || player->IsActive() || !player->isPlaying()) return;
    player->SetLastFrame("In");
    player->Stop();
}

}

// The shared fields are filled by RewardOf first, and the body then adds what is special to this
// source.
QuestRewardIcon::Data::Data(const BattleChallengeGroupMasterData& reward, int index, bool inIsGet)
    : Data(RewardOf(reward)) {
    battleChallengeIndex = index;
    isGet = inIsGet;
}

QuestRewardIcon::Data::Data(const QuestFirstRewardMasterData& reward, bool inIsGet) : Data(RewardOf(reward)) {
    isFirstReward = true;
    isGet = inIsGet;
}

QuestRewardIcon::Data::Data(const QuestRewardTableMasterData& reward) : Data(RewardOf(reward)) {}

QuestRewardIcon::Data::Data(const ClientAPI::InsItemData& item, bool first, int challenge, bool inRare)
    : Data(RewardOf(item)) {
    isFirstReward = first;
    battleChallengeIndex = challenge;
    rare = inRare;
}

QuestRewardIcon::Data::Data(const ItemData& item) : Data(RewardOf(item)) {}

std::vector<ClientAPI::InsItemData> MergeRewards(const std::vector<ClientAPI::InsItemData>& items) {
    std::vector<ClientAPI::InsItemData> merged;
    for (const ClientAPI::InsItemData& item : items) {
        // Only entries without an instance id are merged, and id and type must both match. Counts
        // of 2 and 3 of the same item become one entry of 5 at the first one's place, while an
        // item with an instance id keeps its own entry.
        const auto same = std::ranges::find_if(merged, [&](const auto& other) {
            return other.itemInsId == 0 && other.itemId == item.itemId && other.itemType == item.itemType;
        });
        if (item.itemInsId != 0 || same == merged.end())
            merged.push_back(item);
        else
            same->itemNum += item.itemNum;
    }
    return merged;
}

void QuestRewardIcon::SetData(std::shared_ptr<Data> inData) {
    _data = std::move(inData);
    bool challenge = _data->battleChallengeIndex >= 0;
    for (size_t i = 0; i < _battleChallengeIcons.size(); ++i) {
        auto& icon = _battleChallengeIcons[i];
        icon->SetEnabled(challenge);
        // Marks only the icon of the challenge that gave the reward: index 1 of three icons gives
        // None, Clear, None.
        icon->SetClear(int(i) == _data->battleChallengeIndex ? BattleChallengeStatus::Clear
                                                             : BattleChallengeStatus::None);
    }
    // `_badge` contains `_firstLabel` and the challenge icons, which show the reason for the reward. Rare
    // rewards show `_rareObj` and hide `_badge` with everything in it.
    bool reason = !_data->rare && (challenge || _data->isFirstReward);
    if (_firstLabel) {
        // For rewards that aren't rare, a challenge takes precedence over the first clear. With
        // both set, the badge shows the challenge icons without the label.
        _firstLabel->object().SetActive(_data->isFirstReward && (_data->rare || !challenge));
        _firstLabel->text = LocalizeManager::instance()->GetLocalizedString("Menu", "FIRST_CLEAR");
    }
    ShowPart(_badge, reason);
    ShowPart(_rareObj, _data->rare);
    ShowPart(_getImageObj, _data->isGet);
    _icon->SetData(_data->itemId, _data->itemType, _data->itemCount, false);
    if (_nameLabel) _nameLabel->text = SystemUtility::GetItemName(_data->itemId, _data->itemType);
    EndInterruptedAnimation(_animationPlayer);
    // Set after the interrupted animation was ended, so that its last frame doesn't decide the
    // visibility. A reward whose animation hasn't finished yet starts out invisible.
    if (_canvasGroup) _canvasGroup->alpha = _data->endAnimation ? 1 : 0;
}

void QuestRewardIcon::PlaySE() const {
    if (_data && !_data->acb.empty() && !_data->cueName.empty())
        SoundManager::instance()->PlayCRI(_data->cueName, _data->acb, false);
}

void QuestRewardIcon::PlayAnimation(Callback<> inCallback) {
    PlaySE();
    // Keep this reward's data, as the icon may show another reward when the animation ends.
    _animationPlayer->Play("In", [data = _data, inCallback] {
        if (data) data->endAnimation = true;
        inCallback();
    });
}

// Jumps to the end without calling PlaySE, and marks the data so that the reward stays visible
// when it is scrolled back into view.
void QuestRewardIcon::SkipAnimation() {
    _animationPlayer->SetLastFrame("In");
    if (_data) _data->endAnimation = true;
}

void QuestRewardListCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    auto row = RowAs<QuestRewardListCellData>(inData);
    for (size_t i = 0; i < _iconList.size(); ++i) {
        // Icons beyond the row's rewards are hidden, as a reused cell may have shown more before.
        // Rewards beyond the number of icons aren't shown.
        bool shown = i < row->rewards.size();
        _iconList[i]->object().SetActive(shown);
        if (shown) _iconList[i]->SetData(row->rewards[i]);
    }
}

void QuestRewardTitleCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    _data = RowAs<QuestRewardTitleCellData>(inData);
    _titleLabel->text = _data->titleText;
    EndInterruptedAnimation(_animationPlayer);
    if (_canvasGroup) _canvasGroup->alpha = _data->endAnimation ? 1 : 0;
}

void QuestRewardTitleCellView::PlayAnimation(Callback<> inCallback) {
    // The lambda holds the row's data itself, because the cell may show another title by the time
    // the animation ends.
    _animationPlayer->Play("In", [data = _data, inCallback] {
        if (data) data->endAnimation = true;
        inCallback();
    });
}

void QuestRewardTitleCellView::SkipAnimation() {
    if (_data) _data->endAnimation = true;
    _animationPlayer->SetLastFrame("In");
}

void QuestBattleChallengeCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    const auto row = RowAs<QuestBattleChallengeCellData>(inData);
    _icon->SetClear(row->status);
    _label->text = row->text;
}

// Measures by putting the text into this cell's own label, which changes what the cell shows. The
// text wraps at the label's current width, and the label's offset is added: a height of 60 at
// position.y = -10 needs 70. `cellSize` is the minimum.
float QuestBattleChallengeCellView::GetCellSize(const std::string& text) const {
    _label->text = text;
    const float height = _label->TextSize(_label->rect().ActualSize().x).y;
    return std::max(cellSize, height - _label->rect().position.y);
}

float QuestBattleChallengeCellView::SizeOf(const QuestRewardCellDataBase& row) const {
    return GetCellSize(dynamic_cast<const QuestBattleChallengeCellData&>(row).text);
}

// The row sets its own height, so gaps of different sizes can share one kind of cell.
float QuestRewardSpaceCellView::SizeOf(const QuestRewardCellDataBase& row) const {
    return dynamic_cast<const QuestRewardSpaceCellData&>(row).cellSize;
}

}
