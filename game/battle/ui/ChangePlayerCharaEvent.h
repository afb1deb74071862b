#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

class BattleController;
class PawnObject;
class PlayerController;

// The player takes another member: the one whom he steered turns away and leaves, and the other stands in his
// place. Members whose style has skills for that use them.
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
    // The end is told once, also when one of them is gone before.
    void Start(Callback<> in_end);
    MainStateEvent Proc() override;

private:
    // He looks where the camera does; the other turns a little away from that.
    void ChangeDirection() const;
    Task<> ChangeAnimIn(int index);
    void Finish() { std::exchange(end, {})(); }

    Ref<PawnObject> leaving, entering;
    Callback<> end;
};

// How long the player has to wait until the next change.
class CharaChangeCoolTimeEvent final : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    // The first hears in every frame which part is over.
    void SetActionEvent(Callback<float> in_ratio_action, Callback<> in_finish_action);
    MainStateEvent Proc() override;
    void Exit() override;

private:
    float chara_change_cool_time = 0, current_chara_change_cool_time = 0;
    Callback<float> ratio_action;
    Callback<> finish_action;
};

}
