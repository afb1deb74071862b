/*
 * Celebrate looks up the ranks for the experience before and after a gain, and creates the pop-up
 * only if they differ. Initialize fills the labels from these two rows, Open adds the sound, and
 * FinishOpen starts the animation that follows the opening. The task of Celebrate lasts as long as
 * the pop-up exists.
 */
#include "game/battle/ui/PlayerRankUp.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/TextControllerSetting.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> PlayerRankUp::Celebrate(ExpGain in_exp, Ref<SceneObject> in_parent) {
    if (!in_parent) co_return;
    const auto master = MasterDataAccessor::instance();
    const PlayerRankUpInitData data = {
        {}, master->GetRankMasterFromExp(in_exp.before), master->GetRankMasterFromExp(in_exp.after)};
    // A lookup may give no row. The ranks are compared and not the experience, so a gain within
    // one rank shows nothing.
    if (!data._currentExpData || !data._newExpData || data._currentExpData->rank == data._newExpData->rank)
        co_return;
    const auto popup = co_await CreatePopup<PlayerRankUp>("Main/Battle/PlayerRankUp", in_parent, data);
    popup->Open();
    co_await Until([popup] { return !popup; });
}

void PlayerRankUp::OnCreate() { _screenButton->AddClickEvent({this, &PlayerRankUp::ClickToClose}); }

// Both rows must exist, as they are dereferenced unchecked. Celebrate makes sure of that.
void PlayerRankUp::Initialize(const PlayerRankUpInitData& data) {
    const auto texts = LocalizeManager::instance();
    _title->text = texts->GetLocalizedString("Menu", "PLAYER_RANKUP");
    const PlayerRankMasterData &before = *data._currentExpData, &after = *data._newExpData;
    _beforePlayerRank->text = texts->ToStringInteger(before.rank);
    _newPlayerRank->text = texts->ToStringInteger(after.rank);
    // Pairs each line with the master data field that it shows. If the attack bonus goes from 10
    // to 15, its line reads +10 and +15.
    for (auto [bonus, value] : {std::pair(&hp, &PlayerRankMasterData::hp_bonus),
                                {&attack, &PlayerRankMasterData::atk_bonus},
                                {&defense, &PlayerRankMasterData::def_bonus}}) {
        bonus->row->SetActive(before.*value != after.*value);
        // Show a plus sign, as the numbers are only the rank's bonus and not the party's total values.
        bonus->before->text = "+" + texts->ToStringInteger(before.*value);
        bonus->after->text = "+" + texts->ToStringInteger(after.*value);
    }
}

void PlayerRankUp::Open() {
    SoundManager::instance()->PlayCRI("se_sys_stt_chala_runk_up", "Sound/status", false);
    PopupTransition::Open();
}

void PlayerRankUp::FinishOpen() {
    PopupTransition::FinishOpen();
    IgnoreHastyPresses();
    _animationPlayer->Play("Roop");
}

void PlayerRankUp::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "RankUpCanvas");
    // The decide button is tied to the same button as a tap, so both close the pop-up through
    // ClickToClose.
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _screenButton);
    _controllerData->SetTextController(std::make_shared<TextControllerSetting>(
        LocalizeManager::instance()->GetLocalizedString("Menu", "PLAYER_RANKUP_TAP_SCREEN"),
        "PRESS (<sprite=1>) BUTTON", _tapLabel));
    _controllerData->SetFinished();
}

}
