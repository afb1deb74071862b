#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"

namespace solvane {

class EventMarathonAreaInfo;
class EventMarathonCommonInfo;
class EventMarathonStageInfo;
struct BannerMasterData;
struct BattleEventMasterData;
struct BattleEventQuestMasterData;
struct EventMarathonArea;
struct EventQuestScheduleMasterData;
struct EventStaminaMasterData;

// The menu of a battle event. The player chooses a stage, and fights there or skips the fight. The player can
// also recover stamina and spend the event's points.
class EventMarathonMenuScene final : public MenuSceneBase {
public:
    Ref<EventMarathonCommonInfo> _eventMarathonCommonInfo;
    // The list of stages. Hidden while the menu shows the details of a stage.
    Ref<EventMarathonStageInfo> _eventMarathonStageInfo;
    // The details of the stage that the player has chosen. Hidden while the menu shows the list of stages.
    Ref<EventMarathonAreaInfo> _eventMarathonAreaInfo;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void OnFrame() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    bool FindEvent();
    void BindButtons();
    // Loads the player's progress from the server. Returns false if the server doesn't answer.
    Task<bool> UpdateInfo();
    Task<> UpdateGetableMissionReward();
    void UpdateHoldings();
    bool IsEndEvent() const;
    void UpdatePeriod();

    // Changes from the list of stages to the chosen stage, or back.
    Task<> SwitchPage();
    Task<> Select(EventMarathonArea area);
    Task<> Start();
    Task<> Skip(EventMarathonArea area);
    // Skips `count` battles of the stage `area` and shows the rewards. Returns false if the server refuses.
    Task<bool> ShowSkipped(EventMarathonArea area, int count);
    Task<> RecoverStamina(bool is_stamina_missing);
    Task<bool> RefillStamina();
    Task<> FollowBanner(BannerMasterData banner);
    Task<> VisitMenu(MenuScene menu, MenuSceneInitParameterPtr parameter = {}, bool is_fade = true);
    bool IsEnoughStamina(const BattleEventQuestMasterData& stage) const;

    MasterRow<EventQuestScheduleMasterData> _eventQuestScheduleMasterData;
    MasterRow<BattleEventMasterData> _battleEventMasterData;
    MasterRows<BattleEventQuestMasterData> _battleEventQuestMasterDatas;
    MasterRow<EventStaminaMasterData> _staminaMasterData;
    // The chosen stage. Null while the list of stages is shown.
    MasterRow<BattleEventQuestMasterData> _selected;
    std::optional<bool> _isEndEvent;
};

}
