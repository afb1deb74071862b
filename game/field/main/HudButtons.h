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

// The buttons of the HUD: which actions they trigger, and which icons and cooldowns they show.
class HudButtons final : public Object {
public:
    // What the player can do at places in the field.
    MEMBER_ENUM(FieldActionType, DEFAULT, TALK, CHECK, MOVE, ENTER, SHOP, BATTLE, ARENA, DAILY_QUEST,
                TEAM_CONFLICT)

    // Set by the object's template in content/; each may be missing.
    Ref<skill::SkillButton> attack_button, sa_skill_button, grapple_skill_button, avoid_button,
        special_button;
    Ref<Label> attack_button_text;
    Ref<CustomButton> home, menu, pause, auto_battle, minimap, information, member, style, soul, team, enemy;
    // Shown on the auto battle button while characters fight automatically.
    Ref<SceneObject> auto_mark;
    // Indexed by FieldActionType.
    std::array<Sprite, 10> field_action_icons;
    Sprite normal_attack_icon;
    // The skill whose cooldown the grapple button shows.
    SkillType grapple_button_cool_time_type{};

    static void SetActive(const Ref<CustomButton>& button, bool active);
    // Shows or hides the menu buttons that belong to free mode.
    void SetMenusActive(bool active);
    std::vector<Ref<CustomButton>> Menus() const;
    // Binds the buttons to the same actions as those of the gamepad.
    void Connect(PlayerUI& hud);
    // Shows the character's cooldowns and special gauge on the buttons.
    void Show(const BattleController& controller);
    // Whether a finger holds this button. Works only for buttons whose release must be reported.
    bool IsHeld(const Ref<CustomButton>& button) const;
    // Releases buttons that were disabled or hidden while pressed, as they get no release event.
    void ReleaseLost();

    // Loads the icons of these skills. Buttons without a skill are hidden.
    Task<> ResetSkillIcon(std::shared_ptr<const std::vector<GameSkillParameter>> skills);
    // Whether the icons of the controlled character have loaded.
    bool HasSkillIcons() const { return has_skill_icons; }
    void ClearAllSkillIconHandle() { skill_icon_handle_dic.clear(); }
    void SetSkillButtonVisible(bool in_visible);

    // In battles the attack button shows the attack, otherwise the newest action that the field offers.
    void SetBattle(bool in_battle);
    // While trampling is offered, the attack button shows that skill in battles.
    void SetTrampleOffered(bool in_offered);
    void PushAttackButtonSprite(FieldActionType in_type);
    void PopAttackButtonSprite();
    // Removes the newest icon of this type, even if icons of other types were added later.
    void RemoveAttackButtonSprite(FieldActionType in_type);
    // Outside battles, the attack button works only while the field offers an action, such as a talk. With
    // `in_enable`, it always works.
    void SetAttackButtonEneble(bool in_enable);

private:
    // Binds a button whose release must be reported, even if the button is disabled or hidden while pressed.
    void BindWithRelease(const Ref<CustomButton>& button, Callback<> pressed, Callback<> released);
    void Release(const Ref<CustomButton>& button);
    Ref<skill::SkillButton> ButtonOf(SkillType type) const;
    void ShowAttackIcon();

    // Pressed buttons with their callbacks for the release.
    std::vector<std::pair<Ref<CustomButton>, Callback<>>> pressed_buttons;
    std::map<SkillType, skill::SkillButton::SkillIconData> skill_icon_handle_dic;
    bool has_skill_icons = false;
    // The actions that the field offers now, the newest last. Outside battles, the attack button shows the
    // newest.
    std::vector<FieldActionType> attack_button_sprites;
    bool is_battle = false, offers_trample = false, is_attack_enabled = false;
    // Counts the calls of ResetSkillIcon, so that an outdated call stops.
    int reset_count = 0;
};

}
