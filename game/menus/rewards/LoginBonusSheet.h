#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Template.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
}

namespace solvane {

class ItemIcon;
class UISimpleAnimationPlayer;
struct LoginBonusMasterData;
struct LoginBonusScheduleMasterData;

// A day of a login bonus, with what it brings.
class LoginBonusDailyReward final : public Behaviour {
public:
    Ref<Label> _day_label;
    Ref<ItemIcon> _item_icon;
    // "InFocus" marks the day, "InCheck" ticks it off.
    Ref<UISimpleAnimationPlayer> _ui_state_animation_player;
    // Over a day that is past.
    Ref<CanvasGroup> _check_image;
    Ref<CanvasGroup> _focus_image;
    // Behind a day that brings more than others.
    Ref<Image> _special_image;
    // Of the number in its label.
    int _day_font_size = 20;

    void Initialize(const LoginBonusScheduleMasterData& day, bool is_past);
    int LoginDays() const { return _login_bonus_login_days; }
    void ResetFocusAndCheck(bool is_past = false);

private:
    int _login_bonus_login_days = 0;
};

// The days of a login bonus.
class LoginBonusSheet final : public Behaviour {
public:
    Ref<Label> _name_label;
    // Hidden for what never ends.
    Ref<Label> _period_label;
    Ref<SceneObject> _login_bonus_daily_reward_root;
    TemplateOf<LoginBonusDailyReward> _cellTemplate;
    // "Out" and "In" while its days begin anew.
    Ref<UISimpleAnimationPlayer> _ui_state_animation_player;
    // The sheet is as high and as wide as its days need.
    int _columns = 7;
    glm::vec2 _daySize = {0, 0};
    // With more days than fit, all of it is smaller.
    float _highest = 0;

    void Initialize(const LoginBonusMasterData& bonus, int today);
    void PlayFocus(int day);
    Task<> PlayFocusAnim(int day) { return Play(day, "InFocus"); }
    Task<> PlayCheckAnim(int day) { return Play(day, "InCheck"); }
    // No day has been received any more.
    Task<> ResetProgress();
    bool IsLastDay(int day) const { return !Find(day + 1); }

private:
    LoginBonusDailyReward* Find(int day) const;
    Task<> Play(int day, const char* animation);
    std::vector<Ref<LoginBonusDailyReward>> _login_bonus_daily_reward_list;
};

}
