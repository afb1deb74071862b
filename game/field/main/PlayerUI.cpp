/*
 * Ties the parts of the field's HUD together: action buttons, party buttons, sticks, HP bars, map
 * and guides. OnCreate connects them, and OnFrame passes the state of the controlled character to
 * them in each frame. SetPlayerController decides which character that is. BattleStart and
 * BattleEnd switch between the field's and the battle's look and swap the action mappings, with
 * `is_battle` keeping the swaps paired. Many pieces are optional and are tested for null before
 * use, so the same code serves HUDs that lack some of them.
 */
#include "game/field/main/PlayerUI.h"

#include "engine/ui/Canvas.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleSetup.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/field/main/KeyBindingMainActions.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/SceneComponents.h"
#include "game/field/scene/FieldLog.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/input/Joystick.h"
#include "game/platform/IconAddresses.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/Notices.h"
#include "game/ui/TipsType.h"

namespace solvane {

void PlayerUI::OnCreate() {
    SingletonBehaviour::OnCreate();
    // The canvas starts out disabled and has to be enabled explicitly.
    SetCanvasEnabled(false);
    if (auto ui = UIManager::instance())
        ui->player_hold_changed.Add(this, [this](bool held) { IsPlayerMove = !held; });
    buttons->Connect(*this);
    party_buttons->Connect(*this);
    ConnectSticks();
    // The key binding receives the HUD itself, so it is created after both groups of buttons are
    // connected.
    key_binding = Make<KeyBindingMainActions>(*this);
    if (auto input = SolvaneActionsAssessor::instance()) input->GetActions().Main.AddCallbacks(key_binding);
    if (guard_gauge) guard_gauge->SetEnabled(false);
}

void PlayerUI::OnStart() { FlickInitialize(); }

void PlayerUI::OnFrame() {
    visibility->Update(object().GetRequired<Canvas>(), joystick_move, joystick_camera);
    // Hide the resting joystick (`joystick_move_transform`) while the player steers: `joystick_move` then
    // draws a joystick below the finger.
    if (joystick_move && joystick_move_transform)
        joystick_move_transform->object().GetOrAdd<CanvasGroup>().alpha =
            joystick_move->background->object().ActiveSelf() ? 0 : 1;
    if (field_log) field_log->FieldLogUpdate();
    party_buttons->Update(Time::Delta());
    buttons->ReleaseLost();
    character->Update();
    ShowCharacter();
    if (const SceneObject* player = GetPlayerTransform())
        field_navigation->UpdateFieldNavigation(player->transform.Position());
    // If the player no longer uses a gamepad or keyboard, SetController ends cursor mode.
    if (const auto input = SolvaneActionsAssessor::instance(); is_cursor_mode && !input->ShowsCursor())
        SetController();
    const auto data = GameDataAccessor::instance();
    // The steps above work without game data; the configuration and fading below need it.
    if (!data) return;
    SetConfigReflect();
    const bool isSteered =
        move_horizontal != 0 || move_vertical != 0 || camera_horizontal != 0 || camera_vertical != 0;
    // Any stick that isn't at rest restarts the countdown to fading. This comes before UpdateFade,
    // so steering counts in the same frame. Only free mode advances the fade here.
    if (isSteered) visibility->ResetUiFadeCount();
    if (data->IsFreeMode()) visibility->UpdateFade();
}

// Copies the character's HP, guard cooldown and buttons to the HUD. It reads everything anew in
// each frame, so code that changes these values needn't notify the bars.
void PlayerUI::ShowCharacter() {
    const auto& controller = character->controller;
    const BattleParameter* parameter = controller ? controller->GetBattleParameter() : nullptr;
    if (!parameter) {
        // `exchange` makes the cleanup run once when the character goes, not in each frame without
        // one.
        if (std::exchange(is_character_shown, false)) ForgetCharacter();
        return;
    }
    is_character_shown = true;
    if (player_hp_bar) player_hp_bar->SetValue(float(parameter->current_hp()));
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetValue(float(parameter->auto_recovery_hp));
    if (guard_gauge) guard_gauge->SetRatio(controller->GetSkillCoolTimeRatio(SkillType::Guard));
    buttons->Show(*controller);
    // Hide the HP bar of a dead character, as the bar would cover the character's body on the screen.
    if (player_hp_bar)
        player_hp_bar->object().GetOrAdd<CanvasGroup>().alpha = parameter->IsDead() ? 0.0f : 1.0f;
}

// Removes the icons of a character that is gone.
void PlayerUI::ForgetCharacter() {
    if (player_hp_bar && player_hp_bar->element_icon) player_hp_bar->element_icon->sprite = {};
    if (status_icon_list_ui) status_icon_list_ui->ResetIconList();
}

void PlayerUI::SetCanvasEnabled(bool in_enabled) {
    if (auto canvas = object().Get<Canvas>()) canvas->SetEnabled(in_enabled);
}

bool PlayerUI::IsCanvasEnabled() const {
    // A HUD without a canvas counts as enabled.
    const auto canvas = object().Get<Canvas>();
    return !canvas || canvas->Enabled();
}

// Whether the player holds the button for `action`, such as "Main/Take", on the gamepad, the keyboard or the
// screen.
static bool IsHeld(const HudButtons& buttons, std::string_view action,
                   const Ref<skill::SkillButton>& on_screen) {
    const auto input = SolvaneActionsAssessor::instance();
    const InputAction* key = input ? input->GetActions().asset().Find(action) : nullptr;
    // Either source is enough. A missing input system or a missing screen button counts as not
    // held.
    return (key && key->IsPressed()) || (on_screen && buttons.IsHeld(on_screen->button));
}

// Makes another character the one that the HUD shows and controls. Null is allowed: the marker and
// bars are then left alone, and ShowCharacter removes the old icons in the next frame.
void PlayerUI::SetPlayerController(Ref<PlayerController> in_controller) {
    character->controller = in_controller;
    // If the player goes on holding the attack button, the new character continues the attack.
    if (in_controller && in_controller->IsBattle())
        in_controller->is_attack_pressed = IsHeld(*buttons, "Main/Take", buttons->attack_button);
    // The previous character may have been guarding, which makes the stick check for flicks. End that check.
    if (joystick_move) joystick_move->EndFlickCheck();
    if (in_controller) minimap->SetPlayerMarker(GetPlayerTransform());
    if (in_controller) InitializeHpBars(std::move(in_controller)).Forget();
}

// Sets up both HP bars for a new character. This sets the icon and the maximum; the current values
// follow from ShowCharacter.
Task<> PlayerUI::InitializeHpBars(Ref<PlayerController> controller) {
    const auto& style = controller->GetBattleParameter()->style_master_data;
    const auto icon = co_await SystemUtility::GetStyleTypeIcon(StyleType(style ? style->style_type : 0));
    // The player may have switched again while the icon loaded. If A's icon arrives after B has
    // taken over, A's call ends here and can't overwrite B's bars.
    if (controller != character->controller) co_return;
    const int max = controller->GetBattleParameter()->GetMaxHpBuffContainValue();
    if (player_hp_bar) player_hp_bar->Initialize(float(max), {icon});
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetMaxValue(float(max));
}

SceneObject* PlayerUI::GetPlayerTransform() const {
    // Null while no character is controlled, so callers have to check.
    return character->controller ? &character->controller->GetOwner()->object() : nullptr;
}

void PlayerUI::MapChange(glm::vec3 in_goal) {
    if (character->controller) character->controller->MapChangeMove(in_goal);
}

BattleParameter* PlayerUI::battle_parameter() const {
    return character->controller ? character->controller->GetBattleParameter() : nullptr;
}

// Battles

bool PlayerUI::IsBattleStart() {
    visibility->is_dont_fade_ui = true;
    visibility->ResetUiFadeCount();
    return visibility->IsWaiting() && buttons->HasSkillIcons();
}

// Map, story progress and challenge are hidden in battles, as they would cover opponents and their HP.
void PlayerUI::ShowGuides(bool in_show) const {
    const Ref<SceneObject> challenges = challenge_list ? &challenge_list->object() : nullptr;
    for (const auto& guide : {main_story, map_parent, map_location, challenges}) {
        if (!guide) continue;
        // Uses the CanvasGroup and not SetActive, which SetMiniMapButtonActive and the like use.
        // The two settings stay independent: a guide that was inactive before a battle doesn't
        // appear when the battle ends. Pointers are let through while a guide is invisible, so it
        // can't swallow touches.
        CanvasGroup& look = guide->GetOrAdd<CanvasGroup>();
        look.alpha = in_show;
        look.interactable = look.blocksPointers = in_show;
    }
}

static const ActionMappingStack::Mappings& BattleMappings() {
    using enum ButtonActionMapping;
    // What the field's actions mean during a battle: Take starts an attack, SubMenu pauses, and
    // those mapped to None do nothing. The table is built once, so BattleStart and BattleEnd add
    // and remove the same one.
    static const ActionMappingStack::Mappings mappings = {
        {Take, AttackStarted}, {SubMenu, Pause}, {SubMenu2, None},  {Hume, None},
        {MiniMap, Toast},      {Arena, None},    {CursorMode, None}};
    return mappings;
}

// An enemy may have started the battle while the HUD was hidden, so show it.
void PlayerUI::BattleStart() {
    In();
    // Leave cursor mode, so that the keys control the character.
    if (is_cursor_mode) SetController();
    ShowGuides(false);
    // Close the quest notice: it isn't needed any more, and would cover the battle's tutorials.
    if (const auto notices = NoticeManager::instance(); notices && notices->quest_notice)
        notices->quest_notice->Dismiss();
    // Navigation stands still until BattleEnd sets this again.
    field_navigation->is_update = false;
    visibility->is_dont_fade_ui = true;
    buttons->SetMenusActive(false);
    // Change the mappings only once: if a battle is retried, this function is called again without a
    // BattleEnd in between.
    if (!std::exchange(is_battle, true)) {
        // The field's own overrides go first, so that they don't remain in force beside the
        // battle's.
        mappings.Remove(no_attack_action_id_list);
        mappings.Remove(freemode_action_id_list);
        mappings.Add(BattleMappings());
    }
    buttons->SetBattle(true);
    // Guarding was blocked until now. If the player already holds the button, the guard begins, even if the
    // player pressed it while a menu was still open.
    if (const auto input = SolvaneActionsAssessor::instance())
        input->GetActions().asset().Find("Main/Defense")->AcceptHeld();
    // Asks for the held state only after AcceptHeld above. A button that is held on the screen
    // counts as well.
    if (IsHeld(*buttons, "Main/Defense", buttons->avoid_button))
        PushActionButton(ButtonActionMapping::GuardStarted);
    visibility->Play("BattleStart");
    // Co-op shows no team attack buttons; elsewhere only members with such a skill get one.
    party_buttons->ShowTeamAttackButtons(!MainUtility::IsMulti());
}

// Undoes BattleStart: guides, navigation and fading come back, and the field's mappings replace
// the battle's.
void PlayerUI::BattleEnd() {
    ShowGuides(true);
    field_navigation->is_update = true;
    visibility->is_dont_fade_ui = false;
    visibility->ResetUiFadeCount();
    // The menus return only in free mode; elsewhere they stay hidden in the field too.
    buttons->SetMenusActive(GameDataAccessor::instance()->IsFreeMode());
    // SetBattle releases pressed buttons, which still need the battle's overrides. So remove the overrides
    // afterwards.
    buttons->SetBattle(false);
    // Skips the swap if no battle had begun, so a second call doesn't add the field's overrides
    // twice.
    if (std::exchange(is_battle, false)) {
        mappings.Remove(BattleMappings());
        NotBattleOverrideActionMapping();
    }
    visibility->Play("BattleEnd");
    party_buttons->ShowTeamAttackButtons(false);
}

void PlayerUI::ShowBattleButtons(const BattleUIData& in_data) {
    // True once the tutorial is over. Until then pause and auto battle are withheld, whatever
    // `in_data` allows, while the home and menu buttons follow `in_data` alone.
    const bool isFree = GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd);
    SetHomeButtonActive(in_data.home_menu_wg);
    SetMenuButtonActive(in_data.main_menu_wg);
    SetPauseButtonActive(isFree && in_data.pause_menu_wg);
    HudButtons::SetActive(buttons->information, QuestUtility::GetCurrentQuestType() == QuestTypes::Daily);
    SetAutoButtonActive(isFree ? AutoButtonType::Battle : AutoButtonType::Field);
}

void PlayerUI::ShowFieldButtons(const BattleUIData& in_data) {
    // Here the home and menu buttons both depend on the same flag, `end_menu_wg`, and appear only
    // after the tutorial. There is nothing to pause in the field, so that button is always hidden.
    const bool knows_all = GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd);
    SetHomeButtonActive(in_data.end_menu_wg && knows_all);
    SetMenuButtonActive(in_data.end_menu_wg && knows_all);
    SetPauseButtonActive(false);
    HudButtons::SetActive(buttons->information, false);
    SetAutoButtonActive(AutoButtonType::Field);
}

// Shows the auto battle button only for type Battle and never in co-op. The mark beside it follows
// the player's auto battle setting and ignores `in_type`, so it can be active in the field as
// well.
void PlayerUI::SetAutoButtonActive(AutoButtonType in_type) {
    buttons->SetActive(buttons->auto_battle, in_type == AutoButtonType::Battle && !MainUtility::IsMulti());
    if (buttons->auto_mark)
        buttons->auto_mark->SetActive(!MainUtility::IsMulti() &&
                                      GameDataAccessor::instance()->temp->is_auto_battle);
}

void PlayerUI::SetResultParentSortingOrder(int in_order) {
    if (auto canvas = resultParent ? resultParent->Get<Canvas>() : nullptr) canvas->sortingOrder = in_order;
}

void PlayerUI::SetFieldMessagesActive(bool in_active) {
    if (!world_space_ui) return;
    // Only direct children with the tag are switched; other things in world space stay as they
    // are.
    for (const auto& piece : world_space_ui->object().Children())
        if (piece->tag == "FieldMessage") piece->SetActive(in_active);
}

// Visibility and contents

static void Show(const Ref<SceneObject>& piece, bool is_shown) {
    if (piece) piece->SetActive(is_shown);
}

void PlayerUI::SetMiniMapButtonActive(bool in_active) {
    // Map and location label appear together or not at all: if one is missing, neither is changed.
    if (!map_parent || !map_location) return;
    Show(map_parent, in_active);
    Show(map_location, in_active);
}

void PlayerUI::SetMainStoryButtonActive(bool in_active) { Show(main_story, in_active); }
void PlayerUI::SetChallengeListActive(bool in_active) {
    if (challenge_list) challenge_list->object().SetActive(in_active);
}

// Map and quest panel make sense only where there is a story or a free field to explore, and never
// in co-op.
bool PlayerUI::HasMapAndQuests() {
    const bool is_story = QuestUtility::GetCurrentQuestType() == QuestTypes::Main;
    return !MainUtility::IsMulti() && (is_story || GameDataAccessor::instance()->IsFreeMode());
}

// Shows or hides the field's menus according to how far the tutorial has got. Between
// TutorialQuestNotice and TutorialEnd, map and story already appear, but the home and menu buttons
// don't.
void PlayerUI::SetFieldMenusActive(bool in_active) {
    const auto data = GameDataAccessor::instance();
    const bool knows_all = in_active && data->IsEndTutorial(TipsType::TutorialEnd);
    // With `in_active` false, this can still be true from the second test. That is why
    // `shows_guides` checks `in_active` again.
    const bool knows_guides = knows_all || data->IsEndTutorial(TipsType::TutorialQuestNotice);
    const bool shows_guides = in_active && knows_guides && HasMapAndQuests();
    SetHomeButtonActive(knows_all);
    SetMenuButtonActive(knows_all);
    buttons->SetMenusActive(in_active && data->IsFreeMode());
    SetMiniMapButtonActive(shows_guides);
    SetMainStoryButtonActive(shows_guides);
    // Update the story's panel, because quests may have advanced while the panel was hidden.
    if (owner && owner->story_progress_ui) owner->story_progress_ui->Initialize();
}

void PlayerUI::SetHpBarActive(bool in_active) {
    if (player_hp_bar) player_hp_bar->object().SetActive(in_active);
}

void PlayerUI::SetCharaShaderActive(bool in_active) {
    if (charaShader) charaShader->SetEnabled(in_active);
}

void PlayerUI::SetCanvasAlpha(float in_alpha) {
    // Leaves out the result screen, which therefore stays visible when the rest of the HUD is made
    // transparent.
    for (const auto& part : object().Children())
        if (resultParent != part.Get()) part->GetOrAdd<CanvasGroup>().alpha = in_alpha;
}

void PlayerUI::ResetSkillIcon(const BattleController& in_controller) {
    // Runs on in the background; the icons may not be there yet when this returns. IsBattleStart
    // checks for them.
    buttons->ResetSkillIcon(in_controller.GetBattleParameter()->skills).Forget();
}

void PlayerUI::SetPlayerMaxHp(int in_max_hp) {
    // Both bars need the same maximum, so that equal HP fill an equal share of each. With a
    // maximum of 1200, 600 HP is half of either bar.
    for (const auto& bar : {player_hp_bar, auto_recovery_hp_bar})
        if (bar) bar->SetMaxValue(float(in_max_hp));
}

void PlayerUI::SetPlayerAutoRecoveryHp(int in_hp) {
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetValue(float(in_hp));
}

// Buttons of the other party members

void PlayerUI::PartyCharaButtonPlayStatusEffect(const BattleParameter& in_member,
                                                const std::string& in_effect, DamageNumberType in_number,
                                                int in_value) {
    // Of finds the button through the member's address and returns null for a member without one,
    // for example a character outside the party. The call then has no effect, here as in the
    // functions below.
    if (const auto button = party_buttons->Of(in_member))
        button->PlayStatusEffect(in_effect, in_value, in_number).Forget();
}

void PlayerUI::SetPartyCharaButtonMaxHp(const BattleParameter& in_member, int in_max_hp) {
    // MainUtility::UpdateParty calls this for each member, including the controlled one, so its
    // hidden button has the right maximum when the player switches away.
    if (const auto button = party_buttons->Of(in_member)) button->SetMaxHP(in_max_hp);
}

void PlayerUI::PartyCharaButtonAddStatusIcon(const BattleParameter& in_member, const std::string& in_icon) {
    if (const auto button = party_buttons->Of(in_member)) button->status_effect_icon_list->AddIcon(in_icon);
}

void PlayerUI::PartyCharaButtonRemoveStatusIcon(const BattleParameter& in_member,
                                                const std::string& in_icon) {
    if (const auto button = party_buttons->Of(in_member))
        button->status_effect_icon_list->RemoveIcon(in_icon);
}

void PlayerUI::PartyCharaButtonRemoveAllStatusIcon(const BattleParameter& in_member) {
    // Clears one member's icons, while PartyButtons clears those of all buttons when the party
    // changes.
    if (const auto button = party_buttons->Of(in_member)) button->status_effect_icon_list->ResetIconList();
}

}
