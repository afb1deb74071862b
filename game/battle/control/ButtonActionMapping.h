#pragma once

namespace solvane {

// The actions that a player's buttons trigger in the field and in battle.
enum class ButtonActionMapping {
    None,
    AttackStarted,
    AttackHoldEnd,
    Skill,
    SkillStarted,
    Skill2,
    Special,
    Avoid,
    GuardStarted,
    GuardEnd,
    Check,
    Take,
    Trample,
    TeamAttackUp,
    TeamAttackDown,
    ThrowTech,
    SubMenu,
    Pause,
    Hume,
    AutoBattle,
    MiniMap,
    Toast,
    Arena,
    OnCharacterChangeUp,
    OnCharacterChangeDown,
    Member,
    Style,
    Soul,
    Team,
    EnemyCooldown,
    CursorMode,
    SubMenu2,
    Max
};

}
