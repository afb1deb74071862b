/*
 * Checks what the player gets after a battle: the result windows with their rewards, the victory
 * banner, and an item picked up in the field. The window tests load the master tables they need,
 * open a popup through its event, its Show method or its template, and play until a button or
 * window changes. Timing matters throughout, because a popup exists before it has opened, and its
 * close button becomes active only after the rewards have appeared.
 */
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/ui/BattleBanners.h"
#include "game/battle/ui/DropItemEvent.h"
#include "game/battle/ui/MainBattleResultEvent.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/data/master/ItemRows.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "tests/support/FieldGame.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

constexpr int playerExp = int(ItemType::PlayerExperience), money = 12;

ClientAPI::IoItemResult Reward(int type, int id, int count) {
    return {.addItemList = {{.itemType = type, .itemId = id, .itemNum = count}}};
}

// Starts the result event of quest 1003 and returns as soon as the popup exists. It may still be
// opening then, which the first test needs in order to press keys too early.
struct Result : FieldGame {
    Result() {
        UseMasterContent(
            {"MainStoryQuestMaster", "BattleChallengeGroupMaster", "ItemMaster", "PlayerRankMaster"});
        // The stored experience has its final value before the event starts. The event gets the
        // change separately as 90 to 110, which matches the reward of 20, so showing the result
        // must not raise the total to 130.
        SystemUtility::SetPlayerExp(110);
        auto first = Reward(playerExp, 0, 20);
        // The first completion now has two entries, the experience and this flag, but the test
        // expects only one visible icon for it.
        first.addItemList.push_back({.itemType = int(ItemType::TutorialFlag), .itemId = 1, .itemNum = 1});
        events.CreateEvent<MainBattleResultEvent>(EventData("quest end", 1003))
            ->Start({.questId = 1003,
                     .firstReward = first,
                     .questReward = Reward(money, 12000001, 500),
                     .battleChallengeRewardList = {{2, Reward(money, 12000001, 7)}},
                     .battleChallengeList = {1, 2},
                     .playerExp = {90, 110}});
        if (!PlayUntil([] { return Find<BattleResultPopup>(); })) throw Error("there is no result");
    }
    // A window that doesn't exist yet gives false, so this can be polled from the first frame on.
    template <class Window> static bool Opened() {
        const auto* window = Find<Window>();
        return window && !window->IsOpening() && !window->IsClosing();
    }
};

}

TEST_CASE("a battle's result shows the rewards and the player's new rank, and can be skipped") {
    // The second run clicks the skip button, so the rank-up window must come within a limit of 2
    // instead of 10.
    for (bool skips : {false, true}) {
        CAPTURE(skips);
        Result game;
        auto& popup = *Game::Find<BattleResultPopup>();
        // Presses before the result has opened are ignored.
        Input::Set("<Keyboard>/escape", 1);
        game.Play(2);
        Input::Set("<Keyboard>/escape", 0);
        game.fingers.Click(*popup._skipButton);
        game.Play(2);
        CHECK(popup._skipButton->IsActive());
        REQUIRE(game.PlayUntil([] { return Result::Opened<BattleResultPopup>(); }));
        if (skips) game.fingers.Click(*popup._skipButton);
        REQUIRE(game.PlayUntil([] { return Result::Opened<PlayerRankUp>(); }, skips ? 2 : 10));
        CHECK_FALSE(popup.IsClosing());
        // Only the number of entries matters here; the pairs stay empty.
        std::vector<std::pair<int, int>> shown;
        for (auto& icon : popup.object().GetAllInChildren<QuestRewardIcon>())
            if (icon->_canvasGroup->alpha == 1) shown.emplace_back();
        // One reward each for the first completion, the challenge and the quest.
        CHECK(shown.size() == 3);
        game.fingers.Click(*Game::Find<PlayerRankUp>()->_tapLabel);
        REQUIRE(
            game.PlayUntil([&] { return popup._closeButton->IsActive() && CustomButton::InputEnabled(); }));
        CHECK(PlayerData().user.exp == 110);
        CHECK(PlayerData().user.rank == 2);
        // Nothing may be sent before the player closes the result. Only the click on the close
        // button leads to Menu.
        CHECK(game.lastSentEvent == MainStateEvent::None);
        game.fingers.Click(*popup._closeButton);
        CHECK(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Menu; }));
        CHECK_FALSE(game.events.CheckEvent());
        CHECK(game.Temp().quest_id == 1003);
        CHECK(game.hud.IsPlayerMove);
    }
}

TEST_CASE("if the player scrolls while a battle's rewards are appearing, no reward stays hidden") {
    FieldGame game;
    UseMasterContent({"MainStoryQuestMaster", "BattleChallengeGroupMaster", "ItemMaster"});
    ClientAPI::IoItemResult rewards;
    for (int id = 1; id <= 60; ++id)
        rewards.addItemList.push_back({.itemType = money, .itemId = 12000000 + id, .itemNum = id});
    // Swipes over the list while the skip button is active, that is, while the rewards appear, and
    // then looks at the icons of every row. The finger moves by way in each frame: 30 vertically
    // in the first popup, 30 horizontally in the second.
    const auto swipe = [&](const ResultScrollViewBase& shown, glm::vec2 way, const Ref<CustomButton>& skip) {
        RecyclingList& list = *shown._scroller;
        REQUIRE(game.PlayUntil([&] { return skip->IsActive() && list.NumberOfCells() > 0; }));
        const glm::vec2 middle = Fingers::MiddleOf(list.object());
        // Holds the highest alpha seen so far for each icon. The key is the row's data index and
        // the icon's place in it, not the cell object, because a recycled cell can show another
        // row later. A new key starts at 0, so a first appearance never counts as hiding.
        std::map<std::pair<int, size_t>, float> seen;
        bool is_hidden_again = false;
        // The finger swipes in one direction and back, and is then lifted for a moment.
        for (int frame = 0; skip->IsActive() && frame < 3000; ++frame) {
            // A cycle has 40 frames. At steps 5 and 15 the finger is 5 * way from the middle, and
            // at step 10 it is 10 * way, here 300. From step 20 to 39 it is lifted.
            const int step = frame % 40;
            Input::SetPointer({0, middle + way * float(std::min(step, 20 - step)), step < 20});
            game.Play();
            for (const auto& cell : list.VisibleCells()) {
                size_t place = 0;
                for (const auto& icon : cell->object().GetAllInChildren<QuestRewardIcon>()) {
                    float& before = seen[{cell->dataIndex, place++}];
                    // Small dips are allowed: after an alpha of 1, a value of 0.8 passes and 0.6
                    // fails.
                    is_hidden_again = is_hidden_again || icon->_canvasGroup->alpha < before - 0.3f;
                    before = std::max(before, icon->_canvasGroup->alpha);
                }
            }
        }
        REQUIRE_FALSE(skip->IsActive());
        CHECK_FALSE(is_hidden_again);
        game.Play(60);
        // Each row is brought into view before its cell is fetched, so rows that the swipes never
        // reached are checked too.
        for (int row = 0; row < list.NumberOfCells(); ++row) {
            list.KeepInView(row);
            for (const auto& icon : list.GetCellViewAt(row)->object().GetAllInChildren<QuestRewardIcon>())
                CHECK(icon->_canvasGroup->alpha == 1);
        }
    };
    QuestResultPopup::Show({{}, rewards}).Forget();
    REQUIRE(game.PlayUntil([] { return Game::Find<QuestResultPopup>(); }));
    auto& daily = *Game::Find<QuestResultPopup>();
    swipe(*daily._scrollView, {0, 30}, daily._skipButton);
    SceneObject::Remove(&daily.object());

    auto& story = AuthoredTemplate::Find("Main/Result/BattleResultPopup")
                      ->Instantiate(*game.hud.resultParent)
                      .GetRequired<BattleResultPopup>();
    story.Initialize({.questId = 1003, .questReward = rewards});
    story.Open();
    swipe(*story._scrollView, {30, 0}, story._skipButton);
}

TEST_CASE(
    "equal pieces of equipment in a daily quest's rewards are shown as a single reward with the quantity") {
    FieldGame game;
    UseMasterContent({"ItemMaster", "EquipMaster"});
    const auto piece = [](int number, int id) {
        return ClientAPI::InsItemData{
            .itemInsId = number, .itemType = int(ItemType::Equip), .itemId = id, .itemNum = 1};
    };
    ClientAPI::IoItemResult first{.addItemList = {piece(1, 102001)}};
    ClientAPI::IoItemResult rewards{.addItemList = {piece(2, 102001), piece(3, 102002), piece(4, 102001)}};
    QuestResultPopup::Show({first, rewards}).Forget();
    REQUIRE(game.PlayUntil([] { return Result::Opened<QuestResultPopup>(); }));
    std::string numbers;
    for (const auto& icon : Game::Find<QuestResultPopup>()->object().GetAllInChildren<ItemIcon>())
        numbers += icon->_count_label->text;
    // The first list gives 1. In the second list, pieces 2 and 4 are both 102001 and become one
    // icon with 2, and piece 3 adds the last 1. Equal pieces from different lists aren't merged,
    // otherwise 102001 would show 3.
    CHECK(numbers == "121");
}

TEST_CASE("a battle's result can't be closed while the list of rewards still scrolls by itself") {
    FieldGame game;
    UseMasterContent({"MainStoryQuestMaster", "BattleChallengeGroupMaster", "ItemMaster"});
    ClientAPI::IoItemResult rewards;
    // Twelve entries are enough to make the list longer than its view, so it has to scroll.
    for (int id = 1; id <= 12; ++id)
        rewards.addItemList.push_back(
            {.itemInsId = id, .itemType = money, .itemId = 12000001, .itemNum = id});
    auto& result = AuthoredTemplate::Find("Main/Result/BattleResultPopup")
                       ->Instantiate(*game.hud.resultParent)
                       .GetRequired<BattleResultPopup>();
    result.Initialize({.questId = 1003, .questReward = rewards});
    result.Open();
    float farthest = 0;
    REQUIRE(game.PlayUntil([&] {
        farthest = std::max(farthest, result._scrollView->_scroller->ScrollPosition());
        return result._closeButton->IsActive();
    }));
    // Without this check, the next one would also pass for a list that never moved.
    CHECK(farthest > 0);
    CHECK(result._scrollView->_scroller->ScrollPosition() == 0);
}

TEST_CASE("pressing the attack button at the end of a co-op battle doesn't close the result too early") {
    FieldGame game;
    UseMasterContent({"ItemMaster", "MultiCoopRankIconMaster", "PlayerRankMaster"});
    const auto data = Make<Battle::BattleContext::EMultiCoopBattleContextData>();
    data->responce.firstReward = Reward(money, 12000001, 500);
    const Ref<MultiQuestResultPopup> popup = &AuthoredTemplate::Find("MultiQuestResultPopup")
                                                  ->Instantiate(*game.hud.resultParent)
                                                  .GetRequired<MultiQuestResultPopup>();
    popup->Show(data).Forget();
    const auto strike = [&] {
        for (const float value : {1.0f, 0.0f}) {
            Input::Set("<Keyboard>/enter", value);
            game.Play(6);
        }
    };
    // The comma operator runs a strike before each look at the button, so the presses continue
    // while the button appears.
    REQUIRE(game.PlayUntil([&] { return strike(), popup->_closeButton->IsActive(); }));
    const auto leaves = [&] { return strike(), !popup || popup->IsClosing(); };
    // For the first 2 after the button appears, strikes must not close the popup. In the next 2
    // they must, so the delay can't last forever.
    CHECK_FALSE(game.PlayUntil(leaves, 2));
    CHECK(game.PlayUntil(leaves, 2));
}

TEST_CASE("a picked-up item is added to the player's inventory after the server's confirmation") {
    FieldGame game;
    UseMasterContent({"ItemMaster"});
    const auto& things = game.Temp().field_move_parameter.fieldObjects;
    REQUIRE_FALSE(things.empty());
    const int id = things.at(0).generateId;
    int taken = 0;
    const auto pick = [&] {
        auto offer = game.events.CreateEvent<DropItemEvent>(EventData("drop item"));
        offer->SetFieldObjectParameter(
            std::make_shared<const FieldObjectParameter>(FieldObjectType::Item, "", id));
        offer->SetReaction([&] { ++taken; });
        // Both actions reach the same offer, but its reaction may run only once.
        game.events.Reaction(ButtonActionMapping::Take);
        game.events.Reaction(ButtonActionMapping::Check);
        game.events.DestroyEvent(offer);
    };
    const int item = things.at(0).itemDatas.at(0).itemId, before = SystemUtility::GetItemNum(item);
    pick();
    CHECK(taken == 1);
    // The id leaves this list when the pickup has been settled, so the inventory is compared only
    // after that.
    CHECK(game.PlayUntil([&] { return game.Temp().use_generate_id_list.empty(); }));
    CHECK(SystemUtility::GetItemNum(item) > before);
    CHECK(std::ranges::find(things, id, &ClientAPI::FieldObjectDataAPI::generateId) == things.end());
}

TEST_CASE("a victory's banner plays at normal speed even while the game is in slow motion") {
    GameState state;
    // Plays the banner once at the given time scale. Returns the time stepped until its end
    // callback, or about 10 if the callback never comes.
    const auto seconds = [&](float scale) {
        Time::SetScale(scale);
        auto& banner = AuthoredTemplate::Find("Main/Result/BattleResultClear")
                           ->Instantiate(Scene::Open("Banner"))
                           .GetRequired<BattleResultClear>();
        auto ended = std::make_shared<bool>(false);
        banner.Enter([ended] { *ended = true; });
        double passed = 0;
        for (; !*ended && passed < 10; passed += 1.0 / 60)
            state.engine.Step(1.0 / 60);
        Scene::Close(*Scene::FindOpen("Banner"));
        state.engine.Step();
        return passed;
    };
    const double usual = seconds(1);
    CHECK(usual < 4);
    // A banner that followed the scale would take four times as long here.
    CHECK(seconds(0.25f) == doctest::Approx(usual).epsilon(0.05));
    // At a scale of 0 the banner does stand still, so the loop runs up to its limit.
    CHECK(seconds(0) > 9);
    // The scale is global and would otherwise stay 0 for the tests that follow.
    Time::SetScale(1);
}
