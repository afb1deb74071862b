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

// A day of a login bonus, on a LoginBonusSheet.
class LoginBonusDailyReward final : public Behaviour {
public:
    Ref<Label> _day_label;
    Ref<ItemIcon> _item_icon;
    // Plays "InFocus" to highlight this day, and "InCheck" when the player has received the day's reward.
    Ref<UISimpleAnimationPlayer> _ui_state_animation_player;
    // Marks a day whose reward the player has received.
    Ref<CanvasGroup> _check_image;
    Ref<CanvasGroup> _focus_image;
    // Highlights a day with a special reward.
    Ref<Image> _special_image;
    // Font size of the number in the day's label.
    int _day_font_size = 20;

    void Initialize(const LoginBonusScheduleMasterData& day, bool is_past);
    int LoginDays() const { return _login_bonus_login_days; }
    void ResetFocusAndCheck(bool is_past = false);

private:
    int _login_bonus_login_days = 0;
};

// Shows the days of a login bonus with their rewards.
class LoginBonusSheet final : public Behaviour {
public:
    Ref<Label> _name_label;
    // Hidden for the daily bonus, and for bonuses without an end.
    Ref<Label> _period_label;
    Ref<SceneObject> _login_bonus_daily_reward_root;
    TemplateOf<LoginBonusDailyReward> _cellTemplate;
    // Plays "Out" and "In" when the sheet starts again from its first day.
    Ref<UISimpleAnimationPlayer> _ui_state_animation_player;
    // The number of days in each row, and the size of a day's cell. More days make the sheet higher.
    int _columns = 7;
    glm::vec2 _daySize = {0, 0};
    // The maximum height. A higher sheet is scaled down.
    float _highest = 0;

    void Initialize(const LoginBonusMasterData& bonus, int today);
    void PlayFocus(int day);
    Task<> PlayFocusAnim(int day) { return Play(day, "InFocus"); }
    Task<> PlayCheckAnim(int day) { return Play(day, "InCheck"); }
    // Removes all ticks, so that the sheet starts again from its first day.
    Task<> ResetProgress();
    bool IsLastDay(int day) const { return !Find(day + 1); }

private:
    LoginBonusDailyReward* Find(int day) const;
    Task<> Play(int day, const char* animation);
    std::vector<Ref<LoginBonusDailyReward>> _login_bonus_daily_reward_list;
};

}
