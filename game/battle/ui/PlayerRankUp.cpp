#include "game/battle/ui/PlayerRankUp.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/TextControllerSetting.h"
#include "game/platform/OwnedThings.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> PlayerRankUp::SetPlayerExp(int in_exp, Ref<SceneObject> in_parent) {
    const int before = GameDataAccessor::instance()->system->user.exp;
    // Also when it can't be celebrated.
    SystemUtility::SetPlayerExp(in_exp);
    return Celebrate(before, in_exp, in_parent);
}

Task<> PlayerRankUp::Celebrate(int in_before, int in_after, Ref<SceneObject> in_parent) {
    if (!in_parent) co_return;
    const auto master = MasterDataAccessor::instance();
    const PlayerRankUpInitData data = {
        {}, master->GetRankMasterFromExp(in_before), master->GetRankMasterFromExp(in_after)};
    if (!data._currentExpData || !data._newExpData || data._currentExpData->rank == data._newExpData->rank)
        co_return;
    const auto popup = co_await CreatePopup<PlayerRankUp>("Main/Battle/PlayerRankUp", in_parent, data);
    popup->Open();
    co_await Until([popup] { return !popup; });
}

void PlayerRankUp::OnCreate() { _screenButton->AddClickEvent({this, &PlayerRankUp::ClickToClose}); }

void PlayerRankUp::Initialize(const PlayerRankUpInitData& data) {
    const auto show = [](const Ref<Label>& label, int value) {
        label->text = LocalizeManager::instance()->ToStringInteger(value);
    };
    const PlayerRankMasterData &before = *data._currentExpData, &after = *data._newExpData;
    show(_beforePlayerRank, before.rank);
    show(_newPlayerRank, after.rank);
    for (auto [bonus, value] : {std::pair(&hp, &PlayerRankMasterData::hp_bonus),
                                {&attack, &PlayerRankMasterData::atk_bonus},
                                {&defense, &PlayerRankMasterData::def_bonus}}) {
        bonus->row->SetActive(before.*value != after.*value);
        show(bonus->before, before.*value);
        show(bonus->after, after.*value);
    }
}

void PlayerRankUp::Open() {
    SoundManager::instance()->PlayCRI("se_sys_stt_chala_runk_up", "Sound/status", false);
    PopupTransition::Open();
}

void PlayerRankUp::FinishOpen() {
    PopupTransition::FinishOpen();
    _animationPlayer->Play("Roop");
}

void PlayerRankUp::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "RankUpCanvas");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _screenButton);
    _controllerData->SetTextController(std::make_shared<TextControllerSetting>(
        LocalizeManager::instance()->GetLocalizedString("Menu", "PLAYER_RANKUP_TAP_SCREEN"),
        "PRESS (<sprite=1>) BUTTON", _tapLabel, true));
    _controllerData->SetFinished();
}

}
