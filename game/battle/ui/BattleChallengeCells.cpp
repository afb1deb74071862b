/*
 * Fills the rows of the result pop-ups and reveals them. Whether a row has been revealed is stored
 * in its shared data and not in the view, so a view that receives revealed data shows it at once.
 * PlayAnimation sets this flag when "In" has ended, whereas SkipAnimation sets it immediately and
 * jumps to the last frame. Both need the data to be set first.
 */
#include "game/battle/ui/BattleChallengeCells.h"

#include "game/core/SoundManager.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void QuestResultBattleChallengeInfo::SetData(const QuestBattleChallengeCellData& inData) {
    _challengeIcon->SetClear(inData.status);
    _conditionLabel->text = inData.text;
    _clearIcon->object().SetActive(inData.status == BattleChallengeStatus::FirstClear);
}

void QuestResultBattleChallengeCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    // The cast gives null for data of another type and also for a null pointer, so both end in the
    // error below.
    _data = std::dynamic_pointer_cast<QuestResultBattleChallengeCellData>(inData);
    if (!_data) throw Error("a row of battle challenges was given data of another type");
    _titleLabel->text = _data->titleText;
    for (size_t i = 0; i < _battleChallenges.size(); ++i) {
        // With three objects and two challenges, the third object is hidden. Challenges beyond the
        // number of objects aren't shown.
        const bool is_there = i < _data->battleChallengeDatas.size();
        _battleChallenges[i]->object().SetActive(is_there);
        if (is_there) _battleChallenges[i]->SetData(_data->battleChallengeDatas[i]);
    }
    _canvasGroup->alpha = _data->endAnimation ? 1 : 0;
}

void QuestResultBattleChallengeCellView::PlaySE() const {
    const bool is_first = std::ranges::any_of(_data->battleChallengeDatas, [](const auto& challenge) {
        return challenge.status == BattleChallengeStatus::FirstClear;
    });
    if (is_first && !_acb.empty() && !_cueName.empty())
        SoundManager::instance()->PlayCRI(_cueName, _acb, false);
}

void QuestResultBattleChallengeCellView::PlayAnimation(Callback<> inCallback) {
    PlaySE();
    // The callback holds the data itself, so the flag reaches the right row even if the view has
    // been given other data by then.
    _animationPlayer->Play("In", [data = _data, inCallback] {
        data->endAnimation = true;
        inCallback();
    });
}

void QuestResultBattleChallengeCellView::SkipAnimation() {
    _data->endAnimation = true;
    _animationPlayer->SetLastFrame("In");
}

// Without a rank, the picture shows victory or defeat.
static std::string PictureOf(const MultiQuestResultBattleChallengeCellView::Data& data) {
    if (data.rank > 0) return MasterDataAccessor::instance()->GetRankIconAddresableName(data.rank);
    return data.is_clear ? "Multiplay_Logo_Win" : "Multiplay_Logo_Lose";
}

Task<> MultiQuestResultBattleChallengeCellView::Initialize(std::shared_ptr<Data> in_data) {
    data = in_data;
    const std::string address = PictureOf(*data);
    // Without an address the picture stays as it is, but the alpha is still set.
    if (!address.empty()) {
        const auto icon = LoadAsset<Picture>(address);
        co_await Until([icon] { return icon.IsDone(); });
        // The cell may have received other data while the picture was loading.
        if (data == in_data && icon.Status() == LoadStatus::Succeeded) rank_icon->sprite = {icon.Result()};
    }
    // This reads the member, so a call that was overtaken during loading still uses the newest
    // data.
    canvas_group->alpha = data->end_anim ? 1 : 0;
}

void MultiQuestResultBattleChallengeCellView::PlayAnimation(Callback<> in_callback) {
    animation_player->Play("In", [data = data, in_callback] {
        data->end_anim = true;
        in_callback();
    });
}

void MultiQuestResultBattleChallengeCellView::SkipAnimation() {
    data->end_anim = true;
    animation_player->SetLastFrame("In");
}

}
