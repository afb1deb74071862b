#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// One digit as a picture.
class NumUI final : public Behaviour {
public:
    // Entry n is the picture of digit n.
    std::vector<Sprite> num_sprite_list;
    Ref<Image> num_image;
    void SetNum(int num) {
        if (num >= 0 && size_t(num) < num_sprite_list.size())
            num_image->sprite = num_sprite_list[size_t(num)];
    }
};

// A number as a row of digits; what has no digit left is dropped.
class EnemyEventPointUI final : public Behaviour {
public:
    // Beginning with the units.
    std::vector<Ref<NumUI>> num_ui_list;
    Ref<UISimpleAnimationPlayer> animation_player;
    bool start_animation = true;

    void SetEventPoint(int event_point);

protected:
    void OnCreate() override;
    void OnStart() override;
};

// The event points of a battle.
class EventPointUI final : public Behaviour {
public:
    Ref<EnemyEventPointUI> enemy_event_point_ui;

    void SetEventPoint(int event_point);
    void AddEventPoint(int event_point) { SetEventPoint(this->event_point + event_point); }

private:
    int event_point = 0;
};

// Tells how much time a defeated enemy has won or lost.
class RecoveryTimerUI final : public Behaviour {
public:
    Ref<Label> additional_timer_text;
    Ref<UISimpleAnimationPlayer> animation_player;
    Ref<Image> symbol_image;
    // For a gain and for a loss.
    std::vector<Sprite> symbol_sprite_list;
    // Minutes, then seconds, beginning with the tens.
    std::vector<Ref<NumUI>> num_ui_list;

    void SetAdditionalTimerCount(float seconds);
    float GetAdditionalTimerCount() const { return additional_timer_count; }
    void PlayEndDisable();

private:
    float additional_timer_count = 0;
};

// Lets a text appear letter by letter, each fading in.
class TextAppearFade final : public Behaviour {
public:
    Ref<Label> _label;
    bool _is_on_enabled = false;
    float _duration = 2;

    void SetText(float in_duration);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    double begin_ = 0;
    bool fading_ = false;
};

}
