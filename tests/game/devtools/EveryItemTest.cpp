#include "engine/input/Input.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/devtools/debug_menu/MenuView.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/DebugStoryEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/FreeField.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;
using debug_menu::Group;

namespace {

using Path = std::vector<std::string>;

struct DeveloperGame : FreeField {
    DeveloperGame() {
        UseMasterContent({"AdventureScriptMaster", "AdventureBGImageMaster", "AdventureStillMaster", "AdventureMovieMaster", "FreeTalkMaster", "FreeNpcSeamlessGroupMaster",
                          "AchievementMaster", "DailyQuestMaster", "GenerateDynamicPointMaster"});
        host.SetMenu(SceneManager::Scene::MAIN);
    }

    // Pages that lead to other scenes have tests of their own.
    static void Collect(const Group& page, const Path& above, std::vector<Path>& items) {
        for (const auto& item : page.items()) {
            Path path = above;
            path.push_back(item->name);
            if (item->name == "シーンジャンプ" || item->name == "フリーモードへ") continue;
            if (const auto* below = dynamic_cast<const Group*>(item.get()))
                Collect(*below, path, items);
            else
                items.push_back(path);
        }
    }

    void Use(const Path& path) {
        host.MenuOpen();
        std::shared_ptr<Group> page = menu.root().shared_from_this();
        for (size_t i = 0; i + 1 < path.size(); ++i)
            page = std::static_pointer_cast<Group>(page->FindItem(path[i]));
        menu.SetCurrent(page);
        page->Select(page->FindItem(path.back()).get());
        Frames(2);
        PressKey(*this, "<Keyboard>/enter");
        Frames(2);
        if (host.IsOpen()) host.MenuClose();
        Frames(3);
    }

    void UseEverything() {
        std::vector<Path> items;
        Collect(menu.root(), {}, items);
        CHECK(items.size() > 100);
        for (const Path& path : items) {
            CAPTURE(path.front());
            CAPTURE(path.back());
            Use(path);
            CHECK(Time::Scale() == 1);
        }
    }

    bool Order(const std::string& line) {
        std::optional<bool> result;
        host.ComandFunc(line, [&](bool is_done) { result = is_done; });
        Until([&] { return result.has_value(); }, 5);
        Frames(3);
        return result.value_or(false);
    }

    bool IsPeace() const {
        return !BattleManager::instance()->IsBattle() && !AdventureManager::instance() &&
               !EventManager::instance()->CheckEvent() && PlayerUI::instance()->visibility->IsWaiting();
    }
    void CheckPlayable() {
        const auto is_free = [&] {
            if (!IsPeace()) PlayQuest(*this, 0);
            return IsPeace();
        };
        REQUIRE(Until(is_free, 120));
        const glm::vec3 before = PlayersPlace();
        // Somebody may stand in his way.
        for (const char* key : {"<Keyboard>/w", "<Keyboard>/d", "<Keyboard>/s", "<Keyboard>/a"}) {
            engine::Input::Set(key, 1);
            Frames(60);
            engine::Input::Set(key, 0);
            if (glm::distance(PlayersPlace(), before) > 1) return;
        }
        FAIL("the player can't walk");
    }

    DebugMenu& host = *DebugMenu::instance();
    debug_menu::view::Menu& menu = *host.menu_;
};

}

TEST_CASE("every item can be used in a field, which stays playable") {
    DeveloperGame game;
    LoggedErrors errors;
    game.UseEverything();
    game.CheckPlayable();
    // Nobody walks the same streets twice.
    std::erase_if(errors.texts, [](const std::string& text) { return text.starts_with("すでに生成している"); });
    CHECK(errors.texts.empty());
}

TEST_CASE("every item can be used in a battle, which can still be won") {
    DeveloperGame game;
    LoggedErrors errors;
    REQUIRE(game.Order("SpawnEnemy 501,502 4"));
    REQUIRE(game.Until([] { return BattleManager::instance()->IsBattleState(); }));
    CHECK_FALSE(game.Order("SpawnEnemy 501"));
    game.UseEverything();
    game.CheckPlayable();
    std::erase_if(errors.texts, [](const std::string& text) { return text.starts_with("すでに生成している"); });
    CHECK(errors.texts.empty());
}

TEST_CASE("every item can be used in a story, which can be heard to its end") {
    DeveloperGame game;
    LoggedErrors errors;
    game.Use({"シーンジャンプ", "ストーリー", "90001"});
    REQUIRE(game.Until([] { return AdventureManager::instance() && AdventureManager::instance()->IsUpdate(); }));
    game.UseEverything();
    game.CheckPlayable();
    std::erase_if(errors.texts, [](const std::string& text) { return text.starts_with("すでに生成している"); });
    CHECK(errors.texts.empty());
}
