#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class EventMarathonTicketInfo;
struct BattleEventMasterData;
struct EventQuestScheduleMasterData;

// The parts that all pages of a battle event show: the background, the boss, the end date and the player's
// stamina.
class EventMarathonCommonInfo final : public Behaviour {
public:
    Ref<Image> _bgImage, _charaImage, _catchphraseImage;
    Ref<UISimpleAnimationPlayer> _charaAnimationPlayer;
    Ref<EventMarathonTicketInfo> _eventMarathonTicketInfo;
    Ref<CustomButton> _eventBonusButton;
    // Shows the end date, or that the event is over.
    Ref<Label> _endDateLabel;

    void Initialize(const BattleEventMasterData& event);
    void UpdatePeriod(const EventQuestScheduleMasterData& schedule, bool inIsEnd);
    // Fades to another character. Does nothing if that character is already shown.
    Task<> ChangeChara(std::string address);

private:
    LatestRequest _charaRequest;
    std::string _currentCharaAddressable;
};

}
