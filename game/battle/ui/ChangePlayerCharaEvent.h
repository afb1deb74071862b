#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

class BattleController;
class PawnObject;
class PlayerController;

// Switches the controlled character. The old one turns away and leaves, and the new one appears in its place.
// Characters that have a skill for entering or leaving use that skill.
class ChangePlayerCharaEvent final : public EventBase {
public:
    struct Data final : EventData {
        Data(Ref<PlayerController> in_current_controller, int in_next_controller_index)
            : EventData("ChangePlayerCharaEvent"), current_controller(std::move(in_current_controller)),
              next_controller_index(in_next_controller_index) {}
        Ref<PlayerController> current_controller;
        int next_controller_index;
    };

    EventType GetEventType() const override { return EventType::Playable; }
    // `in_end` runs once, also if one of the two characters is removed before the end.
    void Start(Callback<> in_end);
    MainStateEvent Proc() override;

private:
    // Puts the new character in the old one's place, facing the way the camera looks. Turns the old character
    // a little to the side.
    void ChangeDirection() const;
    Task<> ChangeAnimIn(int index);
    void Finish() { std::exchange(end, {})(); }

    Ref<PawnObject> leaving_pawn, entering_pawn;
    Callback<> end;
};

// The cooldown until the player can switch characters again.
class CharaChangeCoolTimeEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    // `in_ratio_action` runs in every frame with the elapsed part of the cooldown, from 0 to 1.
    void SetActionEvent(Callback<float> in_ratio_action, Callback<> in_finish_action);
    MainStateEvent Proc() override;
    void Exit() override;

private:
    float chara_change_cool_time = 0, current_chara_change_cool_time = 0;
    Callback<float> ratio_action;
    Callback<> finish_action;
};

}
