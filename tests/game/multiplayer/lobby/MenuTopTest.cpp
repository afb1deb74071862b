#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/ui/BackButton.h"
#include "game/ui/BannerList.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/EventBannerListCtrl.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("the lobby leads to its gacha and to its own shop, and both lead back") {
    CoopLobby lobby(1, 602);
    // As the title does.
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    GameDataAccessor::instance()->badge->info.emplace();
    const auto open = [&] {
        for (int frame = 0; frame < 60; ++frame)
            lobby.Step();
    };
    // Before they move on by themselves.
    const auto& banners = lobby.Shown<MenuTopMain>(0).event_banner_list_ctrl->_bannerList->object();
    const auto banner = [&] { return banners.GetInChildren<BannerListCellView>(); };
    REQUIRE(lobby.Until([&] { return bool(banner()); }));
    lobby.Press(0, *banner()->GetButton());
    const auto has_gachas = [] {
        return Game::Find<GachaMenuScene>() && Game::Find<GachaMenuScene>()->_banner_list->Current();
    };
    REQUIRE(lobby.Until(has_gachas));
    open();
    const auto& gachas = lobby.Shown<GachaMenuScene>(0);
    CHECK(gachas._banner_list->Current()->Id() == 4);
    lobby.Press(0, *gachas._backButton->_button);

    lobby.Press(0, *lobby.Shown<MenuTopMain>(0).shop_button);
    const auto has_goods = [] {
        return Game::Find<ShopMenuScene>() && !Game::Find<ShopMenuScene>()->_list->Items().empty();
    };
    REQUIRE(lobby.Until(has_goods));
    open();
    const auto& shop = lobby.Shown<ShopMenuScene>(0);
    CHECK(ShopMenuScene::tabs[shop._tab_bar->GetIndex()] == ShopMenuScene::ShopType::Event);
    lobby.Press(0, *shop._backButton->_button);
    lobby.Shown<MenuTopMain>(0);
}

TEST_CASE("an event that the server no longer lists leads home, with a word") {
    CoopLobby lobby(1);
    const auto& top = lobby.Shown<MenuTopMain>(0);
    GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id = 9999;
    lobby.Press(0, *top.solo_play_button);
    lobby.Answer(0);
    CHECK(lobby.Until([] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::Home;
    }));
}
