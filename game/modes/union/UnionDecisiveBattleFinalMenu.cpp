#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"

#include "engine/core/Random.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuCharacterController.h"
#include "game/modes/union/UnionThemes.h"
#include "game/platform/BattlePower.h"

namespace solvane {

// The half of the page that shows one of the two teams

void UnionDecisiveBattleFinalUserInfo::SetInfo(int theme, std::string name, int64_t power,
                                               const std::vector<int>& styles) {
    _look.Show(theme);
    _userName->text = std::move(name);
    _partyPowerNum->text = LocalizeManager::instance()->ToStringInteger(power);
    std::vector<int> known;
    std::ranges::copy_if(styles, std::back_inserter(known), [](int style) {
        return bool(MasterDataAccessor::instance()->GetStyleMaster(style));
    });
    _figure->Show(known.empty() ? 0 : known[size_t(Random::Below(int(known.size())))]);
}

void UnionDecisiveBattleFinalUserInfo::SetPlayerInfo(const ClientAPI::PartyFormationData& inParty) {
    std::vector<int> styles;
    for (const auto& member : inParty.detailList)
        styles.push_back(member.styleId);
    _playerParty->SetFormationByFinalMenu(inParty);
    SetInfo(UnionData().themeId, GameDataAccessor::instance()->system->user.user_name,
            TeamData(inParty).Power(), styles);
}

void UnionDecisiveBattleFinalUserInfo::SetOpponentInfo(const ClientAPI::OpponentInfo& inOpponent) {
    const auto& party = inOpponent.partyInsData;
    std::vector<int> styles;
    for (const auto& member : party.detailList)
        styles.push_back(member.styleInfo.styleId);
    _playerParty->SetFormationByFinalMenuOpponent(party);
    _weakAnimation->SetActive(inOpponent.weak);
    _beatenMark->SetDestroyImage(inOpponent.destroy);
    SetInfo(inOpponent.themaId, inOpponent.name, SystemUtility::CalcOpponentBattlePower(inOpponent), styles);
}

// The page that shows both teams and starts the battle

void UnionDecisiveBattleFinalMenu::OnCreate() {
    _startButton->AddClickEvent({this, [this] { RunExclusive([this] { return StartBattle(); }); }});
}

void UnionDecisiveBattleFinalMenu::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::Decide, _startButton);
}

Task<> UnionDecisiveBattleFinalMenu::ShowTeams() {
    co_await Prepare(KeyGuideType::UnionDecisiveBattleBattleStart,
                     {"UnionStruggleThemeSystem", "TeamStruggleSystem"}, "MATCH_CONFIRMATION");
    _vs->object().SetActive(false);
    is_vs_shown_ = false;
    _playerInfo->SetPlayerInfo(UnionData().playerParty);
    _enemyInfo->SetOpponentInfo(UnionData().opponentInfo);
    co_await ShowModal();
    _playerInfo->_figure->Clear();
    _enemyInfo->_figure->Clear();
}

void UnionDecisiveBattleFinalMenu::OnFrame() {
    if (is_vs_shown_ || !_playerInfo->_figure->IsReady() || !_enemyInfo->_figure->IsReady()) return;
    is_vs_shown_ = true;
    _vs->object().SetActive(true);
    _vs->Play("In");
}

static bool IsContestOver(int theme_group_id) {
    const auto period = MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(theme_group_id);
    return period && GameNowMilliseconds() >= ReadEpoch(period->closeDate);
}

Task<> UnionDecisiveBattleFinalMenu::StartBattle() {
    // The contest may have ended while the player was on this page.
    if (IsContestOver(_menu->Info().themaGroupId)) {
        co_await ShowMessage("CONTEST_OVER");
        co_await _menu->UpdateInfo();
        co_return GoBack();
    }
    const auto is_missing = [] { return UnionData().stamina + UnionData().addStamina < 1; };
    if (is_missing() && !co_await _menu->UpdateInfo()) co_return;
    if (is_missing()) {
        co_await _menu->RecoverStamina(_popups, true);
        co_return co_await _menu->ShowNews();
    }
    const auto reply = co_await Change<UnionStruggleStartBattleAPI>(UnionData());
    // The server may have started the battle although its reply was lost, so ask whether a battle is running.
    if (!reply && !(co_await _menu->UpdateInfo() && _menu->Info().inBattle)) co_return;
    // ShowNews shows the rewards that the player hasn't seen yet. The server sends each reward only once, so
    // show the rewards before this menu closes.
    co_await _menu->ShowNews();
    _enemyInfo->_figure->Start(false).Forget();
    co_await _playerInfo->_figure->Start();
    co_await UIManager::instance()->Cover();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::UnionConflict);
    // Wait until the next scene has removed this page. If this function returned earlier, the page would
    // accept input again.
    co_await Until([page = Ref(this)] { return !page; });
}

}
