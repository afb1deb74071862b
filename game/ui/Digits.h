#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Shows one digit as a picture.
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

// Shows a number as a row of digits. If the row is too short, the leading digits are left out.
class EnemyEventPointUI final : public Behaviour {
public:
    // The digits from right to left, beginning with the units.
    std::vector<Ref<NumUI>> num_ui_list;
    Ref<UISimpleAnimationPlayer> animation_player;
    bool start_animation = true;

    void SetEventPoint(int event_point);

protected:
    void OnCreate() override;
    void OnStart() override;
};

// Shows the event points of a battle.
class EventPointUI final : public Behaviour {
public:
    Ref<EnemyEventPointUI> enemy_event_point_ui;

    void SetEventPoint(int event_point);
    void AddEventPoint(int event_point) { SetEventPoint(this->event_point + event_point); }

private:
    int event_point = 0;
};

// Shows how much time a defeated enemy adds to the time limit.
class RecoveryTimerUI final : public Behaviour {
public:
    Ref<Label> additional_timer_text;
    Ref<UISimpleAnimationPlayer> animation_player;
    Ref<Image> symbol_image;
    // The symbol for added time, then the symbol for subtracted time.
    std::vector<Sprite> symbol_sprite_list;
    // Two digits for the minutes, then two for the seconds.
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
