/*
 * Prepares an account on the local server, copies it into the game with `Refresh`, and drives the
 * home scene from there. Changes to `player` are made on the server's side, so they have to come
 * before the fetch that brings them into the game's data. The waits step the game, and their
 * conditions may click or take notes as well as test.
 */
#include "tests/support/HomePlayer.h"

#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/ui/Badge.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Call.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"

using namespace solvane;

// The members are initialised in the order of their declaration: the game has to run before an
// account can be made in it and before `GameDataAccessor` has an instance.
HomePlayer::HomePlayer(engine::EngineOptions options)
    : game(std::move(options)), player(NewPlayer(game)), temp(*GameDataAccessor::instance()->temp) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "HomeTalkMaster", "HomeActionMaster", "SystemVoiceMaster", "MainStoryQuestMaster",
                      "MainStoryGroupMaster", "BannerMaster", "EventQuestScheduleMaster", "PlayerRankMaster",
                      "BattleEventQuestMaster", "DailyQuestMaster", "DailyQuestGroupMaster",
                      "LoginBonusMaster", "LoginBonusScheduleMaster", "ItemMaster"});
    CompleteTutorials(player);
    player.info.tutorialFlagList.push_back(int(TipsType::MainStoryMenu));
    player.info.tutorialFlagList.push_back(int(TipsType::DailyQuestMenu));
    localserver::SetQuestStatus(player, 1001, QuestTypes::Main, QuestStatusType::Clear);
    localserver::SetQuestStatus(player, 1002, QuestTypes::Main, QuestStatusType::InProgress);
    Refresh(game);
    SaveDataManager::instance()->Load();
    // Counts the server's resources as downloaded already, so that the two versions agree.
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
}

// Collects the login bonus from the server, then empties the list of rewards, so that nothing is
// left to show.
void HomePlayer::MarkHomeVisited() {
    Call(game, NewRequest<ClientAPI::LoginBonusAPI>());
    temp.loginBonusRewardList.clear();
    temp.home_info_view = true;
}

HomeScene& HomePlayer::EnterHome() {
    // This reference turns null when the old home scene is destroyed. Without it, going from home
    // to home would end at once with the old scene.
    const Ref<HomeScene> before = Game::Find<HomeScene>();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    REQUIRE(game.Until([&] { return !before && Game::Find<HomeScene>(); }));
    return *Game::Find<HomeScene>();
}

void HomePlayer::SkipBonuses() {
    REQUIRE(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    // The condition also acts: at each test it clicks the skip button if that is shown, until the
    // menu is gone, however many clicks that takes.
    const auto skips = [&] {
        const auto* menu = Game::Find<LoginBonusMenuScene>();
        if (menu && menu->_skip_button->IsActive()) game.fingers.Click(*menu->_skip_button);
        return !menu;
    };
    CHECK(game.Until(skips));
}

bool HomePlayer::WaitUntilUsable(const HomeScene& home) {
    // All three must hold at the same moment, since the button alone doesn't tell whether input is
    // on or the scene is idle.
    return game.Until(
        [&] {
            return home._mainStoryButton->IsActiveAndInteractable() && CustomButton::InputEnabled() &&
                   home.IsIdle();
        },
        20);
}

bool GemShopComesOver(Game& game) {
    bool is_dark = false;
    const bool has_come = game.Until([&] {
        // Remembers a fade from an earlier test, so that one which is over before the shop is
        // usable still counts.
        is_dark |= UIManager::instance()->GetFadeState() != Fade::State::Idle;
        const auto* shop = Game::Find<GemShopMenuScene>();
        return shop && !shop->IsBusy() && InteractivityOf(shop->object()) == Interactivity::Usable;
    });
    return has_come && !is_dark;
}
