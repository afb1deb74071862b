/*
 * Plays battles one after the other in the same field and compares the field before and after
 * them. `Play` starts a battle, waits until it can be fought, brings about the requested ending,
 * polls `TryEndBattle` until everything that follows is over, and lets `Rebuild` tidy up for the
 * next battle. `DescribeState` turns the field into a set of text lines, which `Changes` takes
 * again and again until they equal an earlier set. The back key check ties both halves together:
 * it counts the presses that reach the callback registered by the constructor.
 */
#include "tests/support/BattleField.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/BattleRestart.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/main/CameraController.h"

using namespace engine;
using namespace solvane;

// The id comes from the field's first enemy group, which must therefore exist. `Play` later
// replaces the list of groups but keeps this id.
BattleField::BattleField() : generate_id(Temp().field_move_parameter.enemyDatas.at(0).generateId) {
    SoundManager::instance()->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true);
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
    AndroidBackKeyManager::instance()->AddEvent([this] { ++back_presses; });
    Play(60);
}

// Running a battle

void BattleField::Spawn(SceneObject& place) {
    Run(objects.object_generator->CreateObject({generate_id, 1, &place}, {}, false, {}));
}

// Running out of time gives false, while a battle that starts in a wrong state throws. `Rebuild`
// runs even if the battle hasn't ended in time.
bool BattleField::Play(const BattleKind& kind, BattleEnding ending) {
    Temp().field_move_parameter.enemyDatas = {{generate_id, {501, 501}}};
    hud.GetPlayerController()->GetOwner()->SetPos({0, 0, 0});
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    place.transform.SetPosition({0, 0, 4});
    // The battle may remove the place itself. The reference is then empty, and the removal below
    // is skipped.
    const Ref<SceneObject> there = &place;
    // `TryEndBattle` takes any other value as a sign that the battle is over, so a value left by
    // the previous battle would end this one too early.
    lastSentEvent = MainStateEvent::None;
    kind.begin(*this, place);
    if (!PlayUntil([this] { return battle.IsBattleState(); })) return false;
    if (IsBackKeyFree()) throw Error("the back key leaves the battle");
    if (battle.IsDecided()) throw Error("the battle is decided before it was fought");
    PlayEnding(ending, place);
    const bool has_ended = PlayUntil([this] { return TryEndBattle(); }, 60);
    if (there) SceneObject::Remove(&place);
    Rebuild();
    return has_ended &&
           PlayUntil([this] { return !battle.IsBattle() && !events.SearchEvent("field_battle"); });
}

void BattleField::PlayEnding(BattleEnding ending, SceneObject& place) {
    switch (ending) {
    case BattleEnding::Clear:
        return KillEnemies();
    case BattleEnding::EagerClear:
        // `Press` lets time pass, so this loop moves the victory forward until the battle state is
        // left.
        for (KillEnemies(); battle.IsBattleState();)
            if (const std::string begun = Press(); !begun.empty())
                throw Error("the event {} begins during the victory", begun);
        return;
    case BattleEnding::GameOver:
        return KillParty();
    case BattleEnding::Escape:
        return battle.Escape();
    case BattleEnding::Retire:
        return battle.Retire();
    case BattleEnding::Retry:
        // Time passes once before the wait, so that the wait doesn't begin in the battle state of
        // the first attempt.
        battle.Retry();
        Play();
        PlayUntil([this] { return battle.IsBattleState(); });
        return KillEnemies();
    case BattleEnding::TimeUp:
        // Nobody attacks here. If the time limit doesn't end the battle, the wait in `Play`
        // decides about the result.
        PlayUntil([this] { return !battle.IsBattleState(); });
        return;
    case BattleEnding::BothSidesFall:
        // No time passes between the two calls, so both sides fall before the next frame.
        KillEnemies();
        return KillParty();
    case BattleEnding::InCutIn:
        // The special needs a full gauge. Some time then passes, so that the enemies fall after
        // the special has been requested and not together with it.
        hud.battle_parameter()->special_gauge = 100;
        hud.PushActionButton(ButtonActionMapping::Special);
        Play(20);
        return KillEnemies();
    case BattleEnding::WhileEnemiesLoad:
        // The task is kept without being waited for, so the player retires while it is pending.
        reinforcement = objects.object_generator->CreateObject({generate_id, 1, &place}, {}, true, {});
        return battle.Retire();
    }
}

void BattleField::KillEnemies() {
    for (const auto& enemy : Enemies(generate_id)) {
        // The damage equals the maximum HP including buffs, so it isn't less than what the enemy
        // has left. No skill causes this blow, so the death state and the last hit are reported by
        // hand.
        BattleComponent::Change blow;
        blow.damage = enemy->GetBattleParameter()->GetMaxHpBuffContainValue();
        blow.hit_position = enemy->GetPawnTransform()->Position();
        enemy->battle_component->Damage(blow);
        enemy->SendDeadStartState();
        enemy->LastHit(0, SkillType::Normal, false);
    }
}

std::string BattleField::Press() {
    // Both gauges are filled on each call, so that a button can't fail merely for lack of gauge.
    hud.battle_parameter()->special_gauge = 100;
    battle.SetTeamAttackGaugeMax();
    for (auto button : {ButtonActionMapping::Special, ButtonActionMapping::TeamAttackUp})
        hud.PushActionButton(button);
    Play();
    if (hud.GetPlayerController()->IsCurrentState("PawnSpecialSkillActionState")) return "a special";
    if (events.SearchEvent("TeamAttackEvent")) return "a team attack";
    // The pause button is pressed only if neither attack has begun. Its event is looked up without
    // letting time pass.
    hud.PushMenuButton(PlayerUI::MenuButtonID::Pause);
    return events.SearchEvent("open pause menu") ? "a pause" : "";
}

void BattleField::KillParty() {
    for (const auto& member : GameDataAccessor::instance()->game->party)
        member->SetCurrentHp(0);
}

bool BattleField::TryEndBattle() {
    const auto screen = hud.resultParent->GetInChildren<BattleLoseResult>();
    // The window is clicked only while it stands fully open. Until then the next poll tries again.
    if (screen && !screen->IsOpening() && !screen->IsClosing()) fingers.Click(*screen->_cancelButton);
    // If `lastSentEvent` is set, the main scene would now rebuild or leave the field, and so remove the
    // battle. The battle then counts as over as soon as no event pauses the field.
    if (lastSentEvent != MainStateEvent::None && !events.CheckEvent()) return true;
    return !battle.IsBattle() && !events.CheckEvent() && !events.SearchEvent("field_battle") &&
           !events.SearchEvent("BattleEndAPIEvent");
}

void BattleField::Rebuild() {
    // The loading must finish first, because enemies that arrive after `DestroyObject` would stay
    // in the field. The exchange empties the member, so the next battle doesn't run the task
    // again.
    if (reinforcement) Run(std::exchange(reinforcement, {}));
    objects.object_generator->DestroyObject();
    Run(BattleRestart::RefreshParty());
    UIManager::instance()->FadeIn();
    battle.Spare(0);
    // Battles without `end_menu_wg` leave the home and menu buttons hidden, because the player normally
    // leaves the field afterwards. In these tests the player stays, so show the buttons again.
    const auto& rules = battle.battle_context();
    if (!rules || rules->battle_ui_data().end_menu_wg) return;
    hud.SetHomeButtonActive(true);
    hud.SetMenuButtonActive(true);
}

// Comparing the field before and after a battle

static void ListShown(const SceneObject& object, const std::string& parent, std::set<std::string>& shown) {
    // An inactive object hides its whole branch, so its children aren't listed either. A disabled
    // canvas is still listed with the suffix " hidden", and so are its children, whose paths don't
    // contain the suffix.
    if (!object.ActiveSelf()) return;
    const std::string path = parent + "/" + object.name;
    const auto canvas = object.Get<Canvas>();
    shown.insert(path + (canvas && !canvas->Enabled() ? " hidden" : ""));
    for (const auto& child : object.Children())
        ListShown(*child, path, shown);
}

bool BattleField::IsBackKeyFree() {
    const int before = back_presses;
    // The key goes down and up again, with time for the game to notice each. It is released when
    // the method returns.
    for (float pressed : {1.0f, 0.0f}) {
        Input::Set("<Keyboard>/escape", pressed);
        Play();
    }
    return back_presses > before;
}

std::set<std::string> BattleField::DescribeState() {
    std::set<std::string> seen;
    ListShown(hud.object(), "display", seen);
    // Parts of the HUD fade while they aren't needed, so only the alpha of the whole HUD counts.
    const auto whole = hud.object().Get<CanvasGroup>();
    seen.insert(fmt::format("display shines by {}", whole ? whole->alpha : 1.0f));
    seen.insert("music " + SoundManager::instance()->GetPlayingInfo().cueName);
    seen.insert(fmt::format("time goes by {}", Time::Scale()));
    seen.insert(
        fmt::format("input map {}", int(SolvaneActionsAssessor::instance()->GetCurrentActionMapID())));
    // This check lets time pass, so the lines above it describe a slightly earlier moment than
    // those below.
    seen.insert(fmt::format("back key {}", IsBackKeyFree() ? "free" : "held"));
    seen.insert(fmt::format("buttons {}", CustomButton::InputEnabled() ? "on" : "off"));
    seen.insert(fmt::format("camera {}°{}", hud.camera_controller->main_camera->fieldOfView,
                            hud.camera_controller->IsLookOn() ? " locked on" : ""));
    const auto area = battle.battle_data_assessor->battle_area;
    if (area && area->object().IsActive()) seen.insert("battle area");
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy, ObjectGroup::Neutral})
        for (const auto& pawn : objects.GetObjectGroup<PawnObject>(side)) {
            const auto fighter = pawn->GetController<BattleController>();
            // A member with the tag "Leader", style 1001 and 1500 HP that is inactive ends in
            // "Leader 1001 1500 HP away". Fighters with equal lines appear once, because the
            // result is a set.
            seen.insert(fmt::format("{} {} {} {} HP{}", EnumName(side), pawn->object().tag,
                                    fighter->GetBattleParameter()->style_id,
                                    fighter->GetBattleParameter()->current_hp(),
                                    pawn->object().IsActive() ? "" : " away"));
            for (const auto& effect : fighter->GetBattleParameter()->status_effects)
                seen.insert(fmt::format("effect {} on {}", int(effect->status_effect_type),
                                        fighter->GetBattleParameter()->style_id));
        }
    return seen;
}

std::string BattleField::Changes(const std::set<std::string>& before) {
    std::string changes;
    PlayUntil(
        [&] {
            const std::set<std::string> after = DescribeState();
            // Each attempt starts from an empty text, so the result belongs to the last
            // comparison. If a fighter's HP went from 2000 to 1900, there is a "- " line with 2000
            // and a "+ " line with 1900.
            changes.clear();
            for (const auto& line : before)
                if (!after.contains(line)) changes += "- " + line + "\n";
            for (const auto& line : after)
                if (!before.contains(line)) changes += "+ " + line + "\n";
            return changes.empty();
        },
        60);
    return changes;
}
