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

// The daily quests: the player chooses a group and a difficulty, goes there with his party, skips fights that
// he has won before, or buys tries.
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
    // While the menu comes and goes, the key doesn't reach the screen below.
    void KeepBackKey() {}
    // On the page of that one, if it is given.
    void ShowGroups(int group_id = 0);
    // Coming from a quest he sees it already.
    Task<> VisitGroup(int group_id, bool is_seen = false);
    // The groups, and what belongs to them.
    void SetGroupsShown(bool is_shown);
    // What the player does on the page of a group; afterwards it shows what has changed.
    Task<> Take(Task<> (DailyQuestMenuScene::*step)());
    Task<> SelectParty();
    Task<> BuyTries();
    Task<> Skip();
    // False when the server refuses or can't be reached. The player has been told, and sees what is true.
    Task<bool> Ask(ClientAPI::EndpointRef api);
    Task<> UpdateQuests(int parts);
    Task<> Update();
    void ShowChanges();
    MasterRow<DailyQuestGroupMasterData> Group() const;

    // 0 while the player chooses one.
    int _groupId = 0;
    int _dailyQuestId = 0;
    int64_t _updatedHour = 0;
    bool _isOpen = false;
};

}
