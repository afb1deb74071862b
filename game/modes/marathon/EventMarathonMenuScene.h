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

// A battle event: the player chooses one of its stages and goes there with his party, or skips it; looks
// after his stamina; and spends what he has won.
class EventMarathonMenuScene final : public MenuSceneBase {
public:
    Ref<EventMarathonCommonInfo> _eventMarathonCommonInfo;
    // One of the two is shown.
    Ref<EventMarathonStageInfo> _eventMarathonStageInfo;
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
    // What the server knows of the player's progress; false without an answer.
    Task<bool> UpdateInfo();
    Task<> UpdateGetableMissionReward();
    void UpdateHoldings();
    bool IsEndEvent() const;
    void UpdatePeriod();

    // To the chosen stage, or back to all of them.
    Task<> Turn();
    Task<> Select(EventMarathonArea area);
    Task<> Start();
    Task<> Skip(EventMarathonArea area);
    // False when the server didn't skip it.
    Task<bool> ShowSkipped(EventMarathonArea area, int count);
    Task<> RecoverStamina(bool is_stamina_missing);
    Task<bool> RefillStamina();
    Task<> FollowBanner(BannerMasterData banner);
    Task<> VisitMenu(MenuScene menu, MenuSceneInitParameterRef parameter = {}, bool is_fade = true);
    bool IsEnoughStamina(const BattleEventQuestMasterData& stage) const;

    MasterRow<EventQuestScheduleMasterData> _eventQuestScheduleMasterData;
    MasterRow<BattleEventMasterData> _battleEventMasterData;
    MasterRows<BattleEventQuestMasterData> _battleEventQuestMasterDatas;
    MasterRow<EventStaminaMasterData> _staminaMasterData;
    // None while the player looks at all of them.
    MasterRow<BattleEventQuestMasterData> _selected;
    std::optional<bool> _isEndEvent;
};

}
