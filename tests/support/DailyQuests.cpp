/*
 * Brings a player to the point where the menu of daily quests can be tested, and finds the lists
 * of that menu. `PrepareDailyQuests` changes the account on the local server and then refreshes
 * the game. Once the menu is opened, `DailyGroups` and `DailyDifficulties` step the game until
 * their page reacts to input.
 */
#include "tests/support/DailyQuests.h"

#include "game/data/master/ItemRows.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Player.h"

using namespace engine;
using namespace solvane;

localserver::PlayerAccount& PrepareDailyQuests(Game& game) {
    // An empty party means that no player exists yet. Otherwise the last account on the server is
    // taken.
    auto& account = PlayerData().party.empty() ? NewPlayer(game) : game.server.accounts.All().back();
    CompleteTutorials(account);
    account.info.tutorialFlagList.push_back(int(TipsType::DailyQuestMenu));
    UseMasterContent({"DailyQuestMaster", "DailyQuestGroupMaster", "DailyQuestCampaignMaster",
                      "QuestFirstRewardMaster", "QuestRewardGroupMaster", "QuestRewardTableMaster",
                      "QuestStepMaster", "ItemMaster", "EquipMaster", "PlayerRankMaster"});
    for (int quest : {30001, 30051})
        localserver::SetQuestStatus(account, quest, QuestTypes::Daily, QuestStatusType::Clear);
    account.info.stone = {.paidStone = 200, .freeStone = 70};
    account.Give(int(ItemType::QuestSkipTicket), GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 5);
    // Set the time of the login, which the title screen does in the real game.
    PlayerData().SetResLoginUtcTime(SystemUtility::GetUnixTime());
    // Comes after all changes to the account, so that the refresh covers them.
    Refresh(game);
    return account;
}

// Waits until the player can use `Content`, a component in the menu's list `List`. Returns the list.
template <class List, class Content> static List& Usable(Game& game) {
    // A list can exist before it can be used, so this also waits for the menu's animation, for a
    // visible entry that reacts, and for buttons to be enabled. Without an entry, the wait ends in
    // an error.
    const auto can_be_used = [] {
        const auto* menu = Game::Find<DailyQuestMenuScene>();
        const auto* shown = Game::Find<Content>();
        return menu && !menu->_animationPlayer->isPlaying() && Game::Find<List>() && shown &&
               InteractivityOf(shown->object()) == Interactivity::Usable && CustomButton::InputEnabled();
    };
    if (!game.Until(can_be_used)) throw Error("the page of the daily quests did not become usable");
    return *Game::Find<List>();
}

DailyQuestList& DailyGroups(Game& game) { return Usable<DailyQuestList, DailyQuestListCellViewInfo>(game); }
DailyQuestDifficultyList& DailyDifficulties(Game& game) {
    return Usable<DailyQuestDifficultyList, DailyQuestDifficultyDetails>(game);
}
