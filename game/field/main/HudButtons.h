#pragma once

#include "game/battle/skill/SkillButton.h"

namespace engine {
class Label;
}

namespace solvane {

class BattleController;
class PlayerUI;
struct GameSkillParameter;
enum class SkillType : int;

// The display's buttons: what they push, and what they show of the skills and of what the field offers.
class HudButtons final : public Object {
public:
    // What the player can do where he stands.
    MEMBER_ENUM(FieldActionType, DEFAULT, TALK, CHECK, MOVE, ENTER, SHOP, BATTLE, ARENA, DAILY_QUEST,
                TEAM_CONFLICT)

    // Set by the template; each may be missing.
    Ref<skill::SkillButton> attack_button, sa_skill_button, grapple_skill_button, avoid_button,
        special_button;
    Ref<Label> attack_button_text;
    Ref<CustomButton> home, menu, pause, auto_battle, minimap, information, member, style, soul, team, enemy;
    // On the button for it, while the characters fight by themselves.
    Ref<SceneObject> auto_mark;
    // By what they are for.
    std::array<Sprite, 10> field_action_icons;
    Sprite normal_attack_icon;
    // Whose waiting time the button for grabs shows.
    SkillType grapple_button_cool_time_type{};

    static void SetActive(const Ref<CustomButton>& button, bool active);
    // The menus of the free field.
    void SetMenusActive(bool active);
    std::vector<Ref<CustomButton>> Menus() const;
    // The action goes the same way as one of the gamepad.
    void Connect(PlayerUI& hud);
    // How long its skills have to wait.
    void Show(const BattleController& controller);
    // Lets go of buttons that were switched off or hidden under a finger, which no longer hear of it.
    void ReleaseLost();

    // A button is hidden unless the character has a skill for it.
    Task<> ResetSkillIcon(std::shared_ptr<const std::vector<GameSkillParameter>> skills);
    // Those of the character whom the player steers are there.
    bool HasSkillIcons() const { return has_skill_icons; }
    void ClearAllSkillIconHandle() { skill_icon_handle_dic.clear(); }
    void SetSkillButtonVisible(bool in_visible);

    // In battles the button attacks, else it does what the field offers last.
    void SetBattle(bool in_battle);
    void SetTrample(bool in_trample);
    void PushAttackButtonSprite(FieldActionType in_type);
    void PopAttackButtonSprite();
    // The newest of that kind, wherever it stands.
    void RemoveAttackButtonSprite(FieldActionType in_type);
    // It stays while something else is offered.
    void SetAttackButtonEneble(bool in_enable);

private:
    // A button that also says when it is let go, whatever becomes of it.
    void Hold(const Ref<CustomButton>& button, Callback<> pressed, Callback<> released);
    void Release(const Ref<CustomButton>& button);
    Ref<skill::SkillButton> ButtonOf(SkillType type) const;
    void ShowAttackIcon();

    // Under a finger, with what lets go of them.
    std::vector<std::pair<Ref<CustomButton>, Callback<>>> held;
    std::map<SkillType, skill::SkillButton::SkillIconData> skill_icon_handle_dic;
    bool has_skill_icons = false;
    // The newest at the end.
    std::vector<FieldActionType> attack_button_sprites;
    bool is_battle = false, is_trample = false, is_attack_enabled = false;
    // To tell the newest character from those before.
    int reset_count = 0;
};

// Their texts have these keys.

}
