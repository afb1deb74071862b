#include "game/battle/ui/TutorialBattleEventObject.h"

#include "game/battle/control/EnemyController.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/ControlledCharacter.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/TipsType.h"

namespace solvane {

using Action = ButtonActionMapping;

// Whether an action uses the taught control. Some controls have several actions.
static bool IsUse(Action action, Action taught) {
    switch (taught) {
    case Action::AttackStarted:
        return action == taught || action == Action::Take;
    case Action::Skill:
        return action == taught || action == Action::SkillStarted;
    case Action::OnCharacterChangeUp:
        return action == taught || action == Action::OnCharacterChangeDown;
    case Action::TeamAttackUp:
        return action == taught || action == Action::TeamAttackDown;
    default:
        return action == taught;
    }
}

static bool IsRelease(Action action) { return action == Action::AttackHoldEnd || action == Action::GuardEnd; }

// Whether the player can do the action `taught` now. A change of characters and a team attack need the
// next party member alive. For a team attack, both members must also have a skill for team attacks.
static bool IsPossible(Action taught) {
    if (taught != Action::OnCharacterChangeUp && taught != Action::TeamAttackUp) return true;
    const auto data = GameDataAccessor::instance();
    const size_t next = size_t(PartyButtons::GetCharaButtonIndex(true));
    if (next >= data->game->party.size() || data->game->party[next]->IsDead()) return false;
    const auto knows = [](int member) {
        const auto button = PlayerUI::instance()->party_buttons->At(member);
        return button && button->IsTeamAttackSkill();
    };
    return taught != Action::TeamAttackUp || (knows(int(next)) && knows(data->temp->player_controller_index));
}

// Shows the HP bar in the player's first tutorial battle. Before that battle, the bar is hidden.
static void ShowHp() {
    if (std::exchange(GameDataAccessor::instance()->temp->is_trigger_tutorial_battle, false))
        PlayerUI::instance()->SetHpBarActive(true);
}

// Makes the taught control usable at once, for example by filling its gauge.
static void MakeReady(Action taught, EnemyController* opponent) {
    const auto hud = PlayerUI::instance();
    BattleParameter& player = *hud->battle_parameter();
    switch (taught) {
    case Action::GuardStarted:
    case Action::Avoid:
        if (opponent) opponent->SetOrder(EnemyController::OrderType::Attack);
        break;
    case Action::Skill:
    case Action::Skill2:
        hud->GetPlayerController()->SkillCoolTimeFall(1);
        break;
    case Action::Special:
        player.special_gauge = player.GetMaxSpecialGauge();
        break;
    case Action::OnCharacterChangeUp:
        hud->CancelCharaChangeCoolTimeEvent();
        break;
    case Action::TeamAttackUp:
        BattleManager::instance()->SetTeamAttackGaugeMax();
        break;
    default:
        break;
    }
}

void TutorialBattleEventObject::OnFrame() {
    if (lesson_task && !lesson_task.IsDone()) return;
    HoldStrikes(false);
    if (GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd)) return;
    // Hide the controls that are still to be taught. Do it in every frame, as a change of characters shows
    // the new character's buttons.
    ShowUnknown(false);
    if (!IsFighting()) return;
    ShowHp();
    while (finished_lessons < lessons.size() && !IsPossible(lessons[finished_lessons].button_highlight))
        ++finished_lessons;
    KeepOpponent();
    // Don't begin a lesson while a window asks the player something, as the character can't act then.
    if (!PlayerUI::instance()->IsPlayerMove) return;
    // After a lesson, give the player some time to try the control before the next lesson begins.
    if (finished_lessons >= lessons.size() || (pause_seconds -= Time::Delta()) > 0) return;
    const auto opponents = OpponentsNear(lessons[finished_lessons].distance);
    const auto free = std::ranges::find_if(opponents, &BattleController::IsLocomotionState);
    // Seconds to wait for a pause in the fight. Then the player's attacks are blocked: a player who keeps
    // attacking would leave no pause for the lesson.
    constexpr float patience = 2;
    if (free != opponents.end() && PlayerUI::instance()->GetPlayerController()->IsLocomotionState())
        lesson_task = ExplainControl(lessons[finished_lessons], *free);
    else
        HoldStrikes(!opponents.empty() && pause_seconds < -patience);
}

void TutorialBattleEventObject::OnRemove() {
    Release();
    HoldStrikes(false);
    if (PlayerUI::instance()) ShowUnknown(true);
}

// Shows or hides the controls that haven't been taught. The attack button always stays visible. So do the
// buttons for team attacks, as they are also used for changing characters.
void TutorialBattleEventObject::ShowUnknown(bool is_shown) const {
    std::vector<Action> controls = hidden_controls;
    for (size_t i = finished_lessons; i < lessons.size(); ++i)
        controls.push_back(lessons[i].button_highlight);
    std::erase(controls, Action::AttackStarted);
    std::erase(controls, Action::TeamAttackUp);
    PlayerUI::instance()->tutorial->SetVisible(controls, is_shown);
}

bool TutorialBattleEventObject::IsFighting() const {
    const auto battle = BattleManager::instance();
    const auto hud = PlayerUI::instance();
    // False when all opponents are dead: a lesson would freeze all characters, and so stop the dead ones in
    // the middle of their fall.
    return battle && battle->IsBattleState() && hud && hud->GetPlayerTransform() && !Opponents().empty();
}

// The battle's living enemies.
std::vector<Ref<BattleController>> TutorialBattleEventObject::Opponents() const {
    std::vector<Ref<BattleController>> opponents;
    for (const auto& enemy : ObjectManager::instance()->object_generator->GetCreatedObject(generate_id)) {
        const auto fighter = enemy ? enemy->object().Get<BattleComponent>() : nullptr;
        if (fighter && fighter->GetController() && !fighter->GetBattleParameter()->IsDead())
            opponents.push_back(fighter->GetController());
    }
    return opponents;
}

std::vector<Ref<BattleController>> TutorialBattleEventObject::OpponentsNear(float distance) const {
    const glm::vec3 place = PlayerUI::instance()->GetPlayerTransform()->transform.Position();
    auto opponents = Opponents();
    std::erase_if(opponents, [&](const Ref<BattleController>& opponent) {
        return glm::distance(opponent->GetOwner()->transform().Position(), place) >= distance;
    });
    return opponents;
}

// One opponent must survive until the last lesson is over, so its HP can't fall below a share of its maximum
// HP. `kept` is this share before the first lesson. The share shrinks with each lesson, so that the player
// sees the HP drop and doesn't take the opponent for invincible.
static constexpr float kept = 0.4f;
void TutorialBattleEventObject::KeepOpponent() const {
    const auto opponents = Opponents();
    for (const auto& opponent : opponents) {
        const bool is_needed = finished_lessons < lessons.size() && opponent == opponents.back();
        const float share =
            is_needed ? kept * float(lessons.size() - finished_lessons) / float(lessons.size()) : 0;
        opponent->battle_component->safety_hp =
            int(std::ceil(share * float(opponent->GetBattleParameter()->GetMaxHpBuffContainValue())));
    }
}

// Seconds after which moving the stick is enough to dodge, for players who aren't quick enough for a flick.
static constexpr double patience = 8;
static void HelpToAvoid() {
    const auto hud = PlayerUI::instance();
    const glm::vec2 way(hud->move_horizontal, hud->move_vertical);
    if (glm::length(way) > 0.5f) hud->FlickAction(way);
}

Task<> TutorialBattleEventObject::ExplainControl(TutorialBattleActionContext taught,
                                                 Ref<BattleController> opponent) {
    const auto texts = LocalizeManager::instance();
    co_await texts->LoadStringTableAsync("TutorialBattle");
    // Don't begin the lesson during a change of characters: the lesson freezes all fighters, so the change
    // couldn't end.
    if (IsDestroyed() || !IsFighting() || ControlledCharacter::IsChanging()) co_return;
    const Action control = taught.button_highlight;
    MakeReady(control, dynamic_cast<EnemyController*>(opponent.Get()));
    // The party can't be defeated during the tutorial.
    BattleManager::instance()->SetPlayerPartySafetyHp(1);
    Hold(control);
    const auto hud = PlayerUI::instance();
    hud->tutorial->SetVisible({control}, true);
    TaskSource<> used;
    // All other controls are blocked, so any action means that the player has used the taught control. Its
    // button may do something else at the moment: beside an enemy on the ground, the attack button tramples.
    hud->push_action = {this, [used](Action action) {
                            if (action != Action::None && !IsRelease(action) && !used.IsDone())
                                used.SetResult();
                        }};
    hud->tutorial
        ->TutorialButtonHighlight(control, texts->GetLocalizedString("TutorialBattle", taught.table_key),
                                  texts->GetControllerString("TutorialBattle", taught.table_key))
        .Forget();
    const double begin = Time::UnscaledNow();
    co_await Until([this, used, control, begin] {
        if (IsDestroyed() || used.IsDone() || !IsFighting()) return true;
        if (control == Action::Avoid && Time::UnscaledNow() - begin > patience) HelpToAvoid();
        return false;
    });
    if (IsDestroyed()) co_return;
    if (used.IsDone()) ++finished_lessons;
    pause_seconds = 3;
    Release();
}

// Blocks the player's attacks, or allows them again. The newest override of the controls takes precedence, so
// each call with `are_held` puts the block on top again, above the override for trampling on fallen enemies.
void TutorialBattleEventObject::HoldStrikes(bool are_held) {
    static const auto strikes = ActionMappingStack::Blocked({Action::AttackStarted, Action::Take});
    const auto hud = PlayerUI::instance();
    if (std::exchange(are_strikes_held, are_held) && hud) hud->RemoveOverrideActionMappings(strikes);
    if (are_held) hud->AddOverrideActionMappings(strikes);
}

// Freezes all fighters, and blocks all controls except the taught control. Buttons that the player already
// holds down can still be released.
void TutorialBattleEventObject::Hold(Action taught) {
    const auto world = ObjectManager::instance();
    for (ObjectGroup group : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (const auto& fighter : world->GetObjectGroup(group)) {
            world->AddUpdateLimitLit(fighter);
            frozen_objects.push_back(fighter);
        }
    for (int action = 1; action < int(Action::Max); ++action) {
        if (!IsRelease(Action(action)) && !IsUse(Action(action), taught))
            blocked.push_back({Action(action), Action::None});
    }
    PlayerUI::instance()->AddOverrideActionMappings(blocked);
}

void TutorialBattleEventObject::Release() {
    if (const auto world = ObjectManager::instance())
        for (const auto& fighter : std::exchange(frozen_objects, {}))
            world->RemoveUpdateLimitList(fighter);
    const auto hud = PlayerUI::instance();
    if (blocked.empty() || !hud) return;
    hud->RemoveOverrideActionMappings(std::exchange(blocked, {}));
    hud->push_action = {};
    hud->tutorial->UnLoadTutorialMask();
}

}
