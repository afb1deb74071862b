#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/net/api/ClientAPIBase.h"

namespace solvane {

class BackButton;
class DailyQuestDifficultyList;
class DailyQuestList;
class TipsButton;
struct DailyQuestGroupMasterData;

struct DailyQuestMenuSceneInitParameter final : MenuSceneInitParameter {
    // The daily quest from which the player comes back; 0 for none.
    int _lastDairyQuestId = 0;
};

// The daily quests: the player chooses a group and a difficulty, goes there with his party, skips fights that
// he has won before, or buys tries.
class DailyQuestMenuScene final : public MenuSceneBase {
public:
    // What the player does on a page. `Update` comes by itself, when the groups and tries may have changed.
    enum class StateEvent { None, Next, Back, Skip, BuyClearCount, Update };

    Ref<BackButton> _backButton;
    Ref<TipsButton> _tipsButton;
    Ref<DailyQuestList> _dailyQuestList;
    Ref<DailyQuestDifficultyList> _dailyQuestDifficultyList;
    Ref<SceneObject> _popupParent;

    // Whoever presses something while no page waits for it has pressed nothing.
    void Send(StateEvent event) { _event.SetResult(event); }

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> Load();
    // False when the player leaves the menu.
    Task<bool> SelectQuest();
    // False when he leaves the group.
    Task<bool> SelectDifficulty();
    Task<> Do(StateEvent event, int skip_count);
    Task<> SelectParty();
    Task<> BuyTries();
    Task<> Skip(int count);
    // False when the server refuses or can't be reached. The player has been told, and sees what is true.
    Task<bool> Ask(ClientAPI::EndpointRef api);
    Task<> UpdateQuests(int parts);
    MasterRow<DailyQuestGroupMasterData> Group() const;

    Task<StateEvent> NextEvent();
    void OnClickBackButton() { Send(StateEvent::Back); }

    TaskSource<StateEvent> _event;
    TaskSource<> _opened;
    // 0 while the player chooses one.
    int _groupId = 0;
    int _dailyQuestId = 0;
    int64_t _updatedHour = 0;
};

}
