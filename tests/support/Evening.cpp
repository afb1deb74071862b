/*
 * Simulates an evening of play in three runs of the game that share one data folder, and checks
 * after both restarts that the player's state has survived. `PlayEvening` hands `Do` a step and a
 * goal, and `PlayOn` runs that step again and again until the goal holds. The step functions
 * remember nothing between calls: they look at what is open now, then make one press, wait, or
 * hand over to the quest or story player. A step must therefore cope with whatever screen a
 * tutorial or a finished quest leaves behind.
 */
#include "tests/support/Evening.h"

#include "game/core/SoundManager.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/arena/ArenaMenuScene.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/daily/DailyQuestMenuScene.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/options/PictureSettings.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/GameDefine.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FirstPlay.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/WindowWalk.h"

using namespace engine;
using namespace solvane;

namespace {

// `OpenDailyQuest` presses the group and the difficulty that it finds on the screen without
// comparing ids, so `dailyQuest` and `dailyGroup` have to match what those presses lead to.
constexpr int lastOfChapter = 1003, dailyQuest = 30001, dailyGroup = 1, subQuest = 20001;

struct Player : FirstPlay {
    Player(const KeptFolder& folder, bool by_gamepad) : FirstPlay({.dataFolder = folder.path}) {
        if (by_gamepad) pad.emplace(*this);
    }

    // Empty for a player who uses touch. `Press` decides by this which kind of input to send.
    std::optional<Pad> pad;
    LoggedErrors errors;

    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    // The account list is still empty when the first goal is checked in a new folder, and
    // `Account` must not be called then.
    bool HasCleared(int quest) {
        return !server.accounts.All().empty() && localserver::IsCleared(Account(), quest);
    }
    // The scene alone isn't enough: a step that starts while input is disabled or a popup is open
    // would press a button that can't react.
    static bool IsHome() {
        const auto* home = Find<HomeScene>();
        return home && home->IsIdle() && CustomButton::InputEnabled() && !Popup() && !WayOn();
    }
    // The two arguments must have the same effect, because only one is used: the gamepad presses
    // `button` and ignores `control`, while touch clicks `control` and ignores `button`.
    void Press(const Behaviour& control, const char* button) override {
        pad ? pad->Press(button) : fingers.Click(control);
    }
    // Repeats `step` until `is_done` returns true. Answers open windows and follows tutorials before each
    // step. If `step` is empty, the player continues the story.
    void Do(const char* what, std::function<void()> step, FunctionRef<bool()> is_done) {
        INFO(what);
        wish_ = std::move(step);
        REQUIRE(PlayUntil([&] {
            // Lock the server while `is_done` reads the account, because the server changes the account in
            // another thread.
            const auto held = server.api.LockCalls();
            return is_done();
        }));
        // The goal can hold while a request is still running. Wait for its end, because the code
        // after `Do`, such as `Possessions`, reads the account without locking the server.
        REQUIRE(Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); }));
        wish_ = nullptr;
        // `std::exchange` empties the list, so an error is reported for the step in which it was
        // logged and not again for later ones.
        CHECK(fmt::format("{}", fmt::join(std::exchange(errors.texts, {}), "\n")) == "");
        // The music and the absence of open windows are certain only at home. Goals that end
        // elsewhere, such as in the town, skip these checks.
        if (!IsHome()) return;
        CHECK(SoundManager::instance()->GetPlayingInfo().cueName == "sv_bgm_home");
        CHECK(WindowWalk::CountOpenWindows() == 0);
    }
    // Steps must call this instead of `PlayOn`. While a wish is set, `PlayOn` would call the same
    // step again and never return.
    void GoOnWithStory() { FirstPlay::PlayOn(); }
    void PlayOn() override { wish_ ? wish_() : FirstPlay::PlayOn(); }

private:
    std::function<void()> wish_;
};

// Lists the player's belongings, progress and settings, which a restart of the game must not change.
std::string Possessions(Player& owner) {
    // Most lines come from the game's own copy of the data, so after a restart the comparison also
    // covers what the game has loaded again.
    const SystemParameters& player = PlayerData();
    std::vector<std::string> all = {
        player.user.user_name, fmt::format("gems {} {}", player.free_stone, player.paid_stone),
        fmt::format("money {}", player.currency), fmt::format("experience {}", player.user.exp),
        fmt::format("muted {}", player.sound_data.volume[0].is_mute)};
    for (const PossessionItem& item : player.item)
        if (item.item_type != int(ItemType::TutorialFlag))
            all.push_back(fmt::format("item {} {}", item.item_id, item.count));
    for (const QuestStatusParameter& quest : player.quest_status)
        if (quest.status == int(QuestStatusType::Clear))
            all.push_back(fmt::format("has cleared {}", quest.questId));
    // Read the quests from the account, because the game forgets the current story quest while the player is
    // in free mode.
    for (const auto& quest : owner.Account().info.currentQuestList)
        all.push_back(fmt::format("in {}-{}", quest.questId, quest.step));
    for (int tutorial : player.tutorial)
        all.push_back(fmt::format("knows {}", tutorial));
    for (const CharacterParameter& character : player.character)
        all.push_back(fmt::format("character {} {}", character.character_id, character.exp));
    for (const PartyStyleParameter& member : player.party.at(0).party_style_parameters)
        all.push_back(fmt::format("member {}", member.style_id));
    // Sorting makes the text independent of the order in which the lists arrive after a restart.
    // With one entry per line, a failed comparison shows which entry differs.
    std::ranges::sort(all);
    return fmt::format("{}", fmt::join(all, "\n"));
}

// Does the next step on the way from the home scene to `dailyQuest`, or in that quest.
void OpenDailyQuest(Player& player) {
    // The checks run from the end of the way back to its beginning, and the first match decides.
    // After a quest the same function thus starts the next one from whichever menu is open.
    if (Player::CurrentScene() == SceneManager::Scene::MAIN) return PlayQuest(player, dailyQuest);
    // A tutorial has opened the style menu on the way. `GoOnWithStory` presses the menu's back button.
    if (Game::Find<StyleMenuScene>()) return player.GoOnWithStory();
    if (const auto* difficulty = Game::Find<DailyQuestDifficultyList>())
        return player.fingers.Click(*difficulty->_details->_decideButton);
    if (const auto* group = Game::Find<DailyQuestListCellViewInfo>())
        return player.fingers.Click(*group->_button);
    // The menu of daily quests is open, but doesn't list any quests yet: wait for the next call.
    if (Game::Find<DailyQuestMenuScene>()) return;
    if (const auto* content = Game::Find<HomeContentMenu>())
        return player.fingers.Click(*content->_content_list_button_cell_list.at(0)->_content_badge_button);
    if (Player::IsHome()) player.fingers.Click(*Game::Find<HomeScene>()->_contentButton);
}

void StepTowardsHome(Player& player) {
    // In the field the button may be missing or locked for a while, for example before the
    // interface exists. The call then does nothing, and a later one tries again.
    if (Player::CurrentScene() == SceneManager::Scene::MAIN) {
        const auto hud = PlayerUI::instance();
        if (hud && hud->buttons->home->IsActiveAndInteractable()) player.fingers.Click(*hud->buttons->home);
    } else if (const auto* back = Game::Find<BackButton>())
        player.Press(*back->_button, "buttonEast");
    else if (const auto* menu = Game::Find<HomeSubMenu>())
        player.Press(*menu->_closeButton, "buttonEast");
}

// Whether a tutorial has left the player in the field (the scene `MAIN`) or in the arena's menu.
bool IsLedAway() {
    return Player::CurrentScene() == SceneManager::Scene::MAIN || Game::Find<ArenaMenuScene>();
}

void Skip(Player& player) {
    // This must come before `OpenDailyQuest`, which would take the field for the daily quest and
    // start to play it.
    if (IsLedAway()) return StepTowardsHome(player);
    const auto* difficulty = Game::Find<DailyQuestDifficultyList>();
    if (!difficulty) return OpenDailyQuest(player);
    const auto& details = *difficulty->_details;
    // A skip takes two calls: the first finds a count of 0 and raises it, the next finds it above
    // 0 and presses the skip button.
    if (details.GetSkipCount() == 0)
        player.Press(*details._skipCountButtons->_addButton, "dpad/right");
    else
        player.fingers.Click(*details._skipButton);
}

void Mute(Player& player) {
    // Once the player is home again, the checks below lead through the sub menu to the sound
    // settings, one press per call.
    if (IsLedAway()) return StepTowardsHome(player);
    if (const auto* sound = Game::Find<SoundSetting>())
        player.Press(*sound->volumes->_volume_icon[0]->_volume_button, "buttonSouth");
    else if (const auto* menu = Game::Find<HomeSubMenu>())
        player.fingers.Click(*menu->_stateButtons.at(HomeSubMenu::Option));
    else if (Player::IsHome())
        player.Press(*Game::Find<HomeScene>()->_subMenuButton, "buttonNorth");
}

// Does the next step on the way into the town, or in the sub quest there.
void HelpSomebody(Player& player) {
    if (Player::CurrentScene() == SceneManager::Scene::MAIN)
        PlayQuest(player, subQuest);
    else
        player.GoOnWithStory();
}

}

void PlayEvening(bool by_gamepad) {
    KeptFolder folder;
    std::string had;
    {
        // The end of this block destroys the player and thereby ends the program's first run.
        // `folder` is declared outside, so the next player finds the same saved data.
        Player player(folder, by_gamepad);
        player.Do("the first chapter", {}, [&] { return player.HasCleared(lastOfChapter); });
        player.Do("home", [&] { StepTowardsHome(player); }, [] { return Player::IsHome(); });
        // Reads how often the account has tried the daily group today. The goal below also asks
        // for the menu of daily quests, so that the step doesn't end while the second quest is
        // still on the screen.
        const auto tries = [&] {
            const auto& all = player.Account().info.dailyQuestUserInfo;
            return std::ranges::find(all, dailyGroup, &localserver::DailyQuestUserInfo::groupId)->tryCntDay;
        };
        player.Do(
            "two daily quests", [&] { OpenDailyQuest(player); },
            [&] { return tries() == 2 && Game::Find<DailyQuestMenuScene>(); });
        had = Possessions(player);
    }
    {
        Player player(folder, by_gamepad);
        // With an empty step, the story player finds the way from the start of the program to the
        // home screen.
        player.Do("back home", {}, [] { return Player::IsHome(); });
        CHECK(Possessions(player) == had);
        // Take the number before the skip, since the goal is only that it falls: with 3 tickets,
        // the step ends when the account has 2.
        const int tickets = player.Account().Count(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET);
        player.Do(
            "a skip", [&] { Skip(player); },
            [&] { return player.Account().Count(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET) < tickets; });
        player.Do("home", [&] { StepTowardsHome(player); }, [] { return Player::IsHome(); });
        player.Do("silence", [&] { Mute(player); }, [] { return PlayerData().sound_data.volume[0].is_mute; });
        player.Do("home again", [&] { StepTowardsHome(player); }, [] { return Player::IsHome(); });
        // Stops in the middle of the sub quest on purpose. `Possessions` then contains "in
        // 20001-2", and the next run has to restore a quest in progress as well as the muted
        // sound.
        player.Do(
            "the town", [&] { HelpSomebody(player); },
            [&] {
                const auto& quests = player.Account().info.currentQuestList;
                return std::ranges::any_of(
                    quests, [](const auto& quest) { return quest.questId == subQuest && quest.step == 2; });
            });
        had = Possessions(player);
    }
    Player player(folder, by_gamepad);
    // After a restart during a quest the game may open the field instead of the home screen, so
    // either one counts as being back.
    player.Do("back once more", {}, [] { return Player::IsHome() || PlayerUI::instance(); });
    CHECK(Possessions(player) == had);
    player.Do("the rest of it", [&] { HelpSomebody(player); }, [&] { return player.HasCleared(subQuest); });
    player.Do("good night", [&] { StepTowardsHome(player); }, [] { return Player::IsHome(); });
}
