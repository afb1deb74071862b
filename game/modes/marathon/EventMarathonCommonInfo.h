#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class EventMarathonTicketInfo;
struct BattleEventMasterData;
struct EventQuestScheduleMasterData;

// What all pages of a battle event show: its background, the boss, the end date and the player's stamina.
class EventMarathonCommonInfo final : public Behaviour {
public:
    Ref<Image> _bgImage, _charaImage, _catchphraseImage;
    Ref<UISimpleAnimationPlayer> _charaAnimationPlayer;
    Ref<EventMarathonTicketInfo> _eventMarathonTicketInfo;
    Ref<CustomButton> _eventBonusButton;
    // The end date, or that the event is over.
    Ref<Label> _endDateLabel;

    void Initialize(const BattleEventMasterData& event);
    void UpdatePeriod(const EventQuestScheduleMasterData& schedule, bool inIsEnd);
    // Replaces the character with an animation. Does nothing if it stays the same.
    Task<> ChangeChara(std::string address);

private:
    LatestRequest _charaHandler;
    std::string _currentCharaAddressable;
};

}
