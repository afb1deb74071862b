#pragma once

#include "game/data/MasterTable.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/ui/Badge.h"
#include "game/ui/ItemList.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class DifficultyUI;
class EventBannerListCtrl;
struct BattleEventMasterData;
struct BattleEventQuestMasterData;

// An entry in the list of the event's stages (areas). Also shows the player's progress on the stage.
class EventMarathonAreaListCellView final : public ItemCell<struct EventMarathonArea> {
public:
    struct Lock {
        Ref<SceneObject> root;
        Ref<Label> nameLabel, lockLabel;
        Ref<DifficultyUI> difficulty;
    };

    Ref<Label> _nameLabel, _maxPointCountLabel;
    EventStaminaCost _playTicket;
    Ref<Image> _bossIcon, _rankImage, _skipTicketImage;
    // One icon for each rank, the lowest first.
    std::vector<Sprite> _evaluationRankIcons;
    Ref<DifficultyUI> _difficulty;
    Ref<Label> _skipTicketCountLabel;
    // Shown instead of the skip button until the player's rank on this stage is high enough.
    Ref<Label> _skipLockLabel;
    // Shows the player's highest score and the stage's price. Hidden while the stage is locked.
    Ref<SceneObject> _facts;
    // Covers a locked stage, and says which rank on which other stage unlocks it.
    Lock _lock;

    void Show(const EventMarathonArea& area) override;

protected:
    void OnCreate() override;

private:
    void ShowSkip(const EventMarathonArea& area);
    void ShowLock(const EventMarathonArea& area);

    LatestRequest _handle, _ticketHandle;
    int _battleQuestId = 0;
};

struct EventMarathonArea {
    MasterRow<BattleEventQuestMasterData> battleEventQuestMasterData;
    // The player's highest score in this stage.
    int maxPoint = 0;
    // The stage's state from the server; 0 for a stage that isn't open yet.
    int questStatus = 0;

    // The rank that the player has reached with `maxPoint`; -1 for none.
    int Rank() const;
    bool IsLocked() const;
};

// Shows the list of stages, the player's event points, and the event's missions, shop and banners.
class EventMarathonStageInfo final : public Behaviour {
public:
    Ref<ItemList<EventMarathonArea>> _eventMarathonAreaList;
    // Shown instead of the list when the event is over.
    Ref<SceneObject> _endMessage;
    // Called with the stage that the player wants to skip.
    Callback<const EventMarathonArea&> skipped;
    Ref<BadgeButton> _missionButton;
    Ref<CustomButton> _shopButton;
    Ref<Image> _eventItemIcon;
    Ref<Label> _eventItemCountLabel;
    Ref<EventBannerListCtrl> _eventBannerListCtrl;
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    void Initialize(const BattleEventMasterData& event);
    void UpdateItemCount();
    void SetMissionBadge(bool inIsActive) { _missionButton->SetBadge({._active = inIsActive}, 0); }
    // If the event is over, shows a message instead of the list of stages, and hides the banners. The buttons
    // for the shop and the missions stay, because both remain open for a while.
    void UpdatePeriod(bool inIsEnd);

private:
    int _eventItemId = 0;
};

}
