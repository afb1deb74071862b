#pragma once

#include "game/battle/skill/SkillButton.h"

namespace solvane {

class BattleController;
class BattleParameter;
class CustomButton;
class PlayerUI;
struct GameSkillParameter;
enum class DamageNumberType;
enum class SkillType : int;

// The display's buttons: what they push, and what they show of the party and of the skills.
class HudButtons final : public Object {
public:
    struct PartyButton {
        int max_hp = 0;
        // With how many effects share each.
        std::map<std::string, int> status_icons;
        // What an effect last did to the member, and how it shows.
        std::string effect;
        DamageNumberType number{};
        int value = 0;
    };

    // Set by the template; each may be missing.
    Ref<skill::SkillButton> attack_button, sa_skill_button, grapple_skill_button, avoid_button,
        special_button;
    Ref<CustomButton> home, menu, pause, auto_battle;
    // Whose waiting time the button for grabs shows.
    SkillType grapple_button_cool_time_type{};
    // Of the members, by their place in the party.
    std::map<const BattleParameter*, PartyButton> party;

    static void SetActive(const Ref<CustomButton>& button, bool active);
    // The action goes the same way as one of the gamepad.
    void Connect(PlayerUI& hud);
    // How long its skills have to wait.
    void Show(const BattleController& controller);
    // A button is hidden unless the character has a skill for it.
    Task<> ResetSkillIcon(std::shared_ptr<const std::vector<GameSkillParameter>> skills);

private:
    Ref<skill::SkillButton> ButtonOf(SkillType type) const;

    std::map<SkillType, skill::SkillButton::SkillIconData> skill_icon_handle_dic;
    // To tell the newest character from those before.
    int reset_count = 0;
};

}
