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

// A stage of a battle event, and how far the player is with it.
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
    // By the ranks, the lowest first.
    std::vector<Sprite> _evaluationRankIcons;
    Ref<DifficultyUI> _difficulty;
    Ref<Label> _skipTicketCountLabel;
    // In the place of its button, for who isn't good enough yet.
    Ref<Label> _skipLockLabel;
    // The best points and the price. A locked stage shows its condition there instead.
    Ref<SceneObject> _facts;
    // Over a stage that another one has yet to open.
    Lock _lock;

    void Show(const EventMarathonArea& area) override;

protected:
    void OnCreate() override;

private:
    void ShowSkip(const EventMarathonArea& area);
    void ShowLock(const EventMarathonArea& area);

    Latest _handle, _ticketHandle;
    int _battleQuestId = 0;
};

struct EventMarathonArea {
    MasterRow<BattleEventQuestMasterData> battleEventQuestMasterData;
    // The player's best points.
    int maxPoint = 0;
    // As the server counts them; 0 for one that isn't open yet.
    int questStatus = 0;

    // The rank of the best points; -1 for none.
    int Rank() const;
    bool IsLocked() const;
};

// The stages, what the event's points buy, and its missions and banners.
class EventMarathonStageInfo final : public Behaviour {
public:
    Ref<ItemList<EventMarathonArea>> _eventMarathonAreaList;
    // In their place when the event is over.
    Ref<SceneObject> _endMessage;
    // Gets the stage that the player wants to skip.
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
    // Its shop and missions stay for a while.
    void UpdatePeriod(bool inIsEnd);

private:
    int _eventItemId = 0;
};

}
