#include "game/modes/team-conflict/EventTeamConflictMenu.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/DailyLogin.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuInitParamter.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-conflict/TeamConflictRewardPopups.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"

namespace solvane {

static constexpr auto season_sprites = SpriteAtlasNameEnum::Icon_TeamConflict_SpriteAtlas;

static TeamConflictParameter& Season() { return GameDataAccessor::instance()->system->team_conflict_data; }

bool EventTeamConflictMenu::IsSeasonOver() {
    const auto season = MasterDataAccessor::instance()->GetTeamStruggleMasterData(Season().seasonId);
    return !season || GameNowMilliseconds() >= season->GetEndDateEpoch();
}

// Opening the menu

Task<> EventTeamConflictMenu::Begin() {
    const auto parameter =
        MenuManager::instance()->GetSceneInitParameter<EventTeamConflictMenuInitParamter>();
    const bool has_season = Season().seasonId != 0;
    // If the season ended during the battle, open the menu as if the player didn't come from a battle. The
    // player then enters the next season and sees the rewards of the previous season.
    _isBackFromReslut = parameter && parameter->_isBackFromReslut && !(has_season && IsSeasonOver());
    const bool is_entered = _isBackFromReslut && has_season && !Season().is_fighting;
    // Send the request first, so that the server answers while texts and pictures load.
    const Task<bool> entered = is_entered ? Task<bool>() : EnterSeason();
    co_await Prepare(KeyGuideType::TeamConflictMenuTop,
                     {"TeamStruggleSystem", "Menu", "CharacterName", "StyleName"}, "TEAM_CONFLICT");
    co_await UIManager::instance()->LoadSpriteAtlas(season_sprites);
    has_sprites_ = true;
    ShowPicture({}, "event/TeamConflict_Bg", _menuBg).Forget();
    ShowPicture({}, "event/TeamConflict_Versus", _finalMenuBg).Forget();
    _tipsButton->Initialize(TipsType::TeamConflictMenu);
    _staminaAndGem->Initialize(GameDefine::TEAM_CONFLICT_STAMINA_MAX,
                               [] { return Season().staminat + Season().addStaminat; });
    BindButtons();
    if (entered && !co_await entered) co_return OnClosed();
    if (!co_await UpdateRanking()) co_return OnClosed();
    constexpr auto music = "sv_bgm_kousou";
    if (SoundManager::instance()->GetPlayingInfo().cueName != music) PlayMusic(music, "Sound/bgm_kousou");
    // After a battle, show the page that prepares the next battle, unless the season is over.
    _isBackFromReslut = _isBackFromReslut && !IsSeasonOver();
    if (_isBackFromReslut) co_await _battlePrepare->Initialize();
    _topMenu->object().SetActive(!_isBackFromReslut);
    Open();
}

void EventTeamConflictMenu::BindButtons() {
    using Self = EventTeamConflictMenu;
    for (const auto& [button, work] : {std::pair(_topMenu->_perpationButton, &Self::PrepareBattle),
                                       {_topMenu->_rewardButton, &Self::ShowRewards},
                                       {_staminaAndGem->_gemButton, &Self::VisitGemShop}})
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return (this->*work)(); }); }});
    _staminaAndGem->_staminaButton->AddClickEvent(
        {this, [this] { RunExclusive([&] { return RecoverStamina(false); }); }});
}

void EventTeamConflictMenu::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::West, _topMenu->_rewardButton);
    data.SetUICommonButton(Type::LeftStickPress, _staminaAndGem->_staminaButton);
    data.SetUICommonButton(Type::RightStickPress, _staminaAndGem->_gemButton);
}

// Logs the player in to the season. Returns false if the server refuses.
Task<bool> EventTeamConflictMenu::EnterSeason() {
    const auto season = co_await Change<TeamStruggleLoginAPI>();
    if (!season) co_return false;
    // If the reply lists no formations, the server may have added the player's first ones only after creating
    // the reply. So log in again to get them.
    if (season->formationList.empty() && !co_await Change<TeamStruggleLoginAPI>()) co_return false;
    co_await SetMissingFormations();
    // A battle that the player has left unfinished counts as lost.
    constexpr int lost = 2;
    if (Season().is_fighting) co_await Change<TeamStruggleEndBattleAPI>(lost);
    co_return true;
}

Task<> EventTeamConflictMenu::SetMissingFormations() {
    if (Season().formation_list.empty()) co_return;
    const int first = Season().formation_list.front();
    for (size_t i = 0; i < Season().player_all_party_data.size(); ++i) {
        const auto& team = Season().player_all_party_data[i];
        if (team.formationId != 0) continue;
        if (!co_await Change<TeamStruggleChangeTeamFormationAPI>(team.teamNum, first)) co_return;
        Season().player_all_party_data.at(i).formationId = first;
    }
}

Task<bool> EventTeamConflictMenu::UpdateRanking() {
    const auto season = co_await Fetch<TeamStruggleGetRankingAPI>();
    if (season) _topMenu->Initialize(*season);
    if (season) _playerRank = season->ranking;
    co_return bool(season);
}

void EventTeamConflictMenu::OnOpened() {
    MenuSceneBase::OnOpened();
    _topMenu->object().SetActive(true);
    // The cursor begins on the ranking, which is hidden while the season's results are being counted.
    if (!_topMenu->_scroller->IsActive())
        object().GetRequired<PageCursor>().MoveTo(_topMenu->_perpationButton);
    RunExclusive([this] { return _isBackFromReslut ? VisitPrepare() : RunIntroduction(); });
}

Task<> EventTeamConflictMenu::RunIntroduction() {
    if (Season().last_result.ranking > 0) {
        const auto popup =
            co_await CreatePopup<EarnRewardsPopup>(EarnRewardsPopup::address, _popups, Season().last_result);
        Season().last_result = {};
        co_await popup->Ask();
    }
    TaskSource<> read;
    UIManager::instance()->OpenTipsWindow(TipsType::TeamConflictMenu, true, [read] { read.SetResult(); });
    co_await read.task();
}

void EventTeamConflictMenu::OnRemove() {
    MenuSceneBase::OnRemove();
    if (const auto ui = UIManager::instance(); ui && has_sprites_) ui->UnLoadSpriteAtlas(season_sprites);
}

// Checks before an action

Task<> EventTeamConflictMenu::CheckLoginTime() { return CheckGameDay(this); }

Task<> EventTeamConflictMenu::CheckSeason() {
    // A new season may begin with a new day, so check the day first.
    co_await CheckLoginTime();
    if (!IsSeasonOver()) co_return;
    ToastManager::instance()->Show(ToastType::Normal,
                                   std::make_shared<ToastData>(Text("AGGREGATING_TEXT"), "AGGREGATING_TEXT"));
    throw Cancelled();
}

// Actions of the player

Task<> EventTeamConflictMenu::PrepareBattle() {
    co_await CheckSeason();
    co_await _battlePrepare->Initialize();
    co_await VisitPrepare();
}

Task<> EventTeamConflictMenu::VisitPrepare() {
    _staminaAndGem->SetActiveButton(false);
    // Scroll the ranking back to its top before another page covers it.
    _topMenu->_scroller->MoveCursor(0);
    co_await _battlePrepare->ShowModal();
    _staminaAndGem->SetActiveButton(true);
}

Task<> EventTeamConflictMenu::ShowRewards() {
    co_await CheckLoginTime();
    const auto popup = co_await CreatePopup<EventTeamConflictRewardListPopup>(
        EventTeamConflictRewardListPopup::address, _popups, WindowInitDataBase());
    co_await popup->Ask();
}

Task<> EventTeamConflictMenu::RecoverStamina(bool is_missing) {
    co_await CheckSeason();
    const int points = co_await StaminaPurchasePopup::AskPoints(
        _popups, {.title = Text("STAMINA_RECOVERY"),
                  .body = Text("STAMINA_RECOVERY_TEXT"),
                  .warning = is_missing ? Text("STAMINA_IS_MISSING") : "",
                  .stamina = Season().staminat + Season().addStaminat,
                  .maximum = GameDefine::TEAM_CONFLICT_STAMINA_MAX,
                  .price = GameDefine::TEAM_CONFLICT_GEM_CONSUMED,
                  .keyGuide = KeyGuideType::TeamConflictMenuAddStamina});
    if (points == 0) co_return;
    // The day or the season may have ended while the player chose the amount.
    co_await CheckSeason();
    co_await Change<TeamStruggleRecoverStaminaAPI>(points);
}

Task<> EventTeamConflictMenu::VisitGemShop() {
    co_await CheckLoginTime();
    co_await ShowMenuOver(this, MenuScene::GemShop, nullptr, {}, false);
}

}
