#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/net/api/ClientAPIBase.h"

namespace solvane {

class DailyQuestDifficultyList;
class DailyQuestList;
struct DailyQuestGroupMasterData;

struct DailyQuestMenuSceneInitParameter final : MenuSceneInitParameter {
    // The daily quest from which the player comes back; 0 for none.
    int _lastDairyQuestId = 0;
};

// The menu of the daily quests. The player chooses a group and a difficulty, and then fights with a party,
// skips fights that were won before, or buys more tries.
class DailyQuestMenuScene final : public MenuSceneBase {
public:
    Ref<DailyQuestList> _dailyQuestList;
    Ref<DailyQuestDifficultyList> _dailyQuestDifficultyList;

protected:
    void OnCreate() override;
    Task<> Begin() override;
    void OnOpened() override;
    void OnFrame() override;
    void OnRemove() override;
    void SetupController(ControllerData& data) override;

private:
    // Listens to the back key while the menu opens and closes, and does nothing. Otherwise the key would
    // reach the screen below.
    void KeepBackKey() {}
    // Shows the open groups, beginning on the page with `group_id` if that isn't 0.
    void ShowGroups(int group_id = 0);
    // `is_seen` means that the group's page is visible already, as the player has returned from one of its
    // quests.
    Task<> VisitGroup(int group_id, bool is_seen = false);
    // Shows or hides the list of groups and its buttons. They are hidden while the page of a group is open.
    void SetGroupsShown(bool is_shown);
    // Runs `step` for the selected difficulty, and then updates the page.
    Task<> RunAndUpdate(Task<> (DailyQuestMenuScene::*step)());
    Task<> SelectParty();
    Task<> BuyTries();
    Task<> Skip();
    // Returns false if the server refuses or can't be reached. In that case the player has seen an error
    // message, and the player's data has been loaded again.
    Task<bool> SendRequest(ClientAPI::EndpointPtr api);
    Task<> UpdateQuests(int parts);
    Task<> Update();
    void ShowChanges();
    MasterRow<DailyQuestGroupMasterData> Group() const;

    // 0 while the player chooses a group.
    int _groupId = 0;
    int _dailyQuestId = 0;
    int64_t _updatedHour = 0;
    bool _isOpen = false;
};

}
