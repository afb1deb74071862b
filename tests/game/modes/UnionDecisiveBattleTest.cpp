#include "engine/http/Http.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuInitParameter.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleResultAnnouncement.h"
#include "game/modes/union/UnionDecisiveBattleResultMenu.h"
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"
#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/modes/union/UnionDecisiveBattleWindows.h"
#include "game/net/api/APIUtility.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/ServerDays.h"
#include "game/ui/BackButton.h"
#include "game/ui/Badge.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TipsWindow.h"
#include "localserver/MasterFiles.h"
#include "tests/support/HomeComing.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

constexpr int unionEvent = 4000003;
// Of the second contest, the last of which is the one that the player joins.
constexpr int yakisoba = 3, melon = 4, lemonade = 5;

// As the server has them today. Nobody advertises a gacha at home.
void UseTodaysTables() {
    UseAllMasterContent();
    SetMasterRows("GachaTopMaster", "gachaTopId\n");
    for (const char* table : {"EventQuestScheduleMaster", "UnionStruggleThemaPeriodMaster",
                              "ChallengeGroupMaster", "BannerMaster", "ShopItemMaster"})
        SetMasterRows(table,
                      localserver::ReadTable(ContentFolder() / "master" / fmt::format("{}.csv", table)));
}

struct Contest {
    explicit Contest(int group) {
        const auto row = MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(group);
        shown = *ReadDate(row->intervalDate);
        opens = *ReadDate(row->openDate);
        closes = *ReadDate(row->closeDate);
    }
    DateTime shown, opens, closes;
};

struct UnionGame : HomeComing {
    UnionGame() {
        UseTodaysTables();
        player.info.stone = {.paidStone = 0, .freeStone = 100};
        Refresh(game);
    }
    void ItIs(DateTime time) {
        game.server.api.ahead = FromJapanTime(time) - SystemUtility::GetUnixTime();
        PlayerData().SetResLoginUtcTime(FromJapanTime(time));
        Refresh(game);
    }
    static UnionDecisiveBattleMenu& Menu() { return *Game::Find<UnionDecisiveBattleMenu>(); }
    static bool IsCalm() {
        return CustomButton::InputEnabled() && UIManager::instance()->GetFadeState() == Fade::State::Idle &&
               !ClientAPIManager::instance()->isRequestExist();
    }
    // One can use it.
    void Settle() {
        REQUIRE(game.Until([] { return Game::Find<UnionDecisiveBattleMenu>() && IsCalm(); }));
        game.Frames(60);
        REQUIRE(game.Until([] { return IsCalm(); }));
    }
    void Open(UnionDecisiveBattleMenuInitParameter parameter = {}) {
        MenuManager::instance()->Open(MenuScene::EventUnionConflict, {},
                                      std::make_shared<UnionDecisiveBattleMenuInitParameter>(parameter));
        Settle();
    }
    void Click(const Behaviour& control) {
        game.fingers.Click(control);
        game.Frames(30);
    }
    // Through the home.
    void Enter() {
        REQUIRE(game.Until([&] {
            if (!CustomButton::InputEnabled()) return false;
            if (const auto* events = Game::Find<ContentEventSelectPopup>()) {
                for (const auto& one : events->object().GetAllInChildren<ContentEventSelectBannerItem>())
                    if (one->_nameLabel->text == "連合決戦") game.fingers.Click(*one->_button);
            } else if (const auto* contents = Game::Find<HomeContentMenu>()) {
                game.fingers.Click(*contents->_content_list_button_cell_list.at(3)->_content_badge_button);
            } else if (const auto* home = Game::Find<HomeScene>(); home && home->IsIdle()) {
                game.fingers.Click(*home->_contentButton);
            }
            return bool(Game::Find<UnionDecisiveBattleMenu>());
        }));
        Settle();
    }
    // Back from wherever he is, as a player would.
    bool Leave() {
        return game.Until(
            [&] {
                if (const auto* window = Game::Find<CommonWindow>(); window && IsCalm())
                    game.fingers.Click(window->_button2->IsActive() ? *window->_button2 : *window->_button1);
                else if (IsCalm())
                    PressKey(game, "<Keyboard>/escape");
                return !Game::Find<UnionDecisiveBattleMenu>();
            },
            30);
    }
    void Join(int theme) {
        if (const auto* tips = Game::Find<TipsWindow>()) {
            while (Game::Find<TipsWindow>())
                Click(tips->_close_button->IsActive() ? *tips->_close_button : *tips->_next_button);
        }
        const auto& page = *Menu()._selectTeamMenu;
        Click(*page._teamDatas.at(size_t(theme - yakisoba))->_themeButton);
        Click(*page._OkButton);
        Click(*game.Opened<UnionDecisiveBattleDetermine>()._screenButton);
        Settle();
    }
    static int64_t PointsOf(int theme) {
        const auto& points = Menu().Info().themaPointList;
        return std::ranges::find(points, theme, &ThemaPoint::themaId)->point;
    }
};

}

TEST_CASE("an event of unions from the first choice to the last announcement") {
    UnionGame at;
    Game& game = at.game;
    const Contest now(2), last(3);
    // Another player at the same server.
    Game elsewhere;
    TrustCertificate(game.server.Certificate());
    ApiSettings::SetHost(game.server.Environment()["GAME_API_HOST"]);
    NewPlayer(elsewhere, game.server);
    game.engine.MakeCurrent();
    const auto account = [&](size_t number) -> auto& { return game.server.accounts.All().at(number); };
    const auto top = [&]() -> const UnionDecisiveBattleTopMenu& { return *at.Menu()._topMenu; };

    // Who doesn't choose goes home.
    at.ItIs(now.shown.AddHours(2));
    at.HasBeenHere();
    at.Come();
    at.Enter();
    CHECK(Game::Find<TipsWindow>());
    CHECK(at.Menu()._selectTeamMenu->IsActive());
    CHECK_FALSE(at.Menu()._top->IsActive());
    while (const auto* tips = Game::Find<TipsWindow>())
        at.Click(tips->_close_button->IsActive() ? *tips->_close_button : *tips->_next_button);
    at.Click(*at.Menu()._selectTeamMenu->_teamDatas.at(0)->_themeButton);
    at.Click(*at.Menu()._selectTeamMenu->_backButton->_button);
    CHECK(at.Menu()._selectTeamMenu->IsActive());
    at.Click(*at.Menu()._selectTeamMenu->_backButton->_button);
    REQUIRE(game.Until([] { return !Game::Find<UnionDecisiveBattleMenu>(); }));

    // He joins before the battles begin.
    at.Enter();
    at.Join(melon);
    CHECK(at.Menu().Info().themaId == melon);
    CHECK(top()._intervalObject->IsActive());
    at.Click(*top()._teamStruggleButton);
    CHECK_FALSE(at.Menu()._prepareMenu->IsActive());
    REQUIRE(at.Leave());

    // Then he chooses a team, an opponent and how strong he wants him.
    at.ItIs(now.opens.AddHours(1));
    at.Enter();
    CHECK_FALSE(top()._intervalObject->IsActive());
    CHECK(top()._scroller->Items().size() == 4);
    at.Click(*top()._teamStruggleButton);
    const auto& preparation = *at.Menu()._prepareMenu;
    at.Click(*preparation._scroller->CellAt(1)->_sideButton);
    at.Click(*preparation._scroller->CellAt(1)->_button);
    const UnionStruggleParameter& chosen = PlayerData().union_struggle_data;
    CHECK(chosen.strength == 3);
    CHECK(chosen.opponentInfo.playerId == at.Menu().Info().opponentList.at(1).playerId);
    CHECK(chosen.playerParty.detailList.size() == 5);
    REQUIRE(preparation._finalMenu->IsActive());

    // Others fight for the same union, and he comes back from a battle that he has won.
    const int64_t before = at.PointsOf(melon);
    const auto fights = [&](Game& player) {
        const auto info = Call(player, Asking<UnionStruggleGetInfoAPI>(unionEvent));
        REQUIRE(info);
        UnionStruggleParameter battle;
        battle.SetThemeId(melon);
        battle.SetPlayerParty(info->partyDataList.at(0));
        battle.SetOpponentInfo(info->opponentList.at(1));
        battle.SetStrength(3);
        REQUIRE(Call(player, Asking<UnionStruggleStartBattleAPI>(battle)));
        REQUIRE(Call(player, Asking<UnionStruggleEndBattleAPI>(melon, 1, 5,
                                                               std::vector<BattleDamageDealtSp>{}, 90, 60)));
    };
    elsewhere.engine.MakeCurrent();
    REQUIRE(Call(elsewhere, Asking<UnionStruggleGetInfoAPI>(unionEvent)));
    REQUIRE(Call(elsewhere, Asking<UnionStruggleTeamSelectAPI>(melon)));
    fights(elsewhere);
    game.engine.MakeCurrent();
    fights(game);
    at.temp.is_union_conflict = true;
    at.Come();
    at.Settle();
    CHECK_FALSE(at.temp.is_union_conflict);
    REQUIRE(game.Until([&] { return at.Menu()._prepareMenu->IsActive(); }));
    at.Settle();
    at.Click(*at.Menu()._prepareMenu->_backButton->_button);
    REQUIRE(at.Menu()._top->IsActive());
    CHECK(at.PointsOf(melon) == before + 600);
    CHECK(top()._fameScore->text == "300");
    CHECK(top()._scroller->Items().at(1).isDestroy);
    CHECK(at.Menu().Info().teamMemberList.size() == 4);
    REQUIRE(at.Leave());

    // The next day pays for that.
    at.ItIs(now.opens.AddHours(25));
    const int coins = SystemUtility::GetItemNum(unionEvent);
    at.Open();
    auto& day = game.Opened<UnionDecisiveBattleReceiveReward>();
    CHECK(day._scoreIncrease->text != "(+0)");
    CHECK(SystemUtility::GetItemNum(unionEvent) == coins + 20);
    CHECK(account(0).Count(unionEvent) == coins + 20);
    at.Click(*day._screenButton);
    at.Settle();
    REQUIRE(at.Leave());

    // It ends, and the union with the most points has won.
    at.ItIs(now.closes.AddSeconds(10));
    account(1).unionSeason.scores[2] = 1000000;
    const auto hears_of_the_end = [&] {
        auto& end = game.Opened<UnionDecisiveBattleResultAnnouncement>();
        for (int i = 0; i < 2; ++i) {
            REQUIRE(game.Until([&] { return end._screenButtonLabel->IsActive(); }));
            at.Click(*end._screenButton);
        }
    };
    at.Open();
    at.Click(*game.Opened<UnionDecisiveBattleReceiveReward>()._screenButton);
    hears_of_the_end();
    at.Click(*game.Opened<UnionDecisiveBattleResultReward>()._screenButton);
    at.Settle();
    constexpr int title = 17000006;
    CHECK(std::ranges::count(PlayerData().title, title) == 1);
    CHECK(top()._intervalObject->IsActive());
    REQUIRE(at.Leave());
    at.Open();
    CHECK_FALSE(Game::Find<UnionDecisiveBattleResultAnnouncement>());
    REQUIRE(at.Leave());

    // The last contest begins with a new choice, and ends the event.
    at.ItIs(last.shown.AddHours(1));
    at.Enter();
    at.Click(*at.Menu()._selectTeamMenu->_teamDatas.at(1)->_themeButton);
    at.Click(*at.Menu()._selectTeamMenu->_OkButton);
    at.Click(*game.Opened<UnionDecisiveBattleDetermine>()._screenButton);
    at.Settle();
    at.Click(*top()._resultButton);
    const auto& contests = at.Menu()._resultMenu->_scroll->Items();
    REQUIRE(contests.size() == 3);
    REQUIRE(contests[1].Winner());
    CHECK(contests[1].Winner()->themeId == melon);
    CHECK(contests[1].Winner()->isSelected);
    CHECK_FALSE(contests[2].Winner());
    REQUIRE(at.Leave());
    at.ItIs(last.closes.AddSeconds(10));
    at.Open();
    hears_of_the_end();
    at.Settle();
    CHECK(top()._intervalObject->IsActive());
    CHECK(at.Leave());
}
