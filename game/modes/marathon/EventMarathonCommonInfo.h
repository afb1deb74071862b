#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class EventMarathonTicketInfo;
struct BattleEventMasterData;
struct EventQuestScheduleMasterData;

// What all of a battle event's pages show: where it plays, whom one meets, until when, and the stamina.
class EventMarathonCommonInfo final : public Behaviour {
public:
    Ref<Image> _bgImage, _charaImage, _catchphraseImage;
    Ref<UISimpleAnimationPlayer> _charaAnimationPlayer;
    Ref<EventMarathonTicketInfo> _eventMarathonTicketInfo;
    Ref<CustomButton> _eventBonusButton;
    // Until when it can be played, or that it is over.
    Ref<Label> _endDateLabel;

    void Initialize(const BattleEventMasterData& event);
    void UpdatePeriod(const EventQuestScheduleMasterData& schedule, bool inIsEnd);
    // One goes, and the other comes. The same one stays.
    Task<> ChangeChara(std::string address);

private:
    Latest _charaHandler;
    std::string _currentCharaAddressable;
};

}
