#pragma once

#include "engine/assets/AssetRef.h"
#include "game/core/SingletonBehaviour.h"
#include "game/field/main/ActionMappingStack.h"
#include "game/field/main/ControlledCharacter.h"
#include "game/field/main/HudButtons.h"
#include "game/field/main/HudTutorial.h"
#include "game/field/main/HudVisibility.h"
#include "game/field/main/PartyButtons.h"
#include "game/field/main/SuspendSave.h"
#include "game/field/scene/FieldNavigation.h"
#include "game/input/Flick.h"

namespace solvane {

class BattleController;
class CameraController;
class CharaShader_Controller;
class ControllerData;
class FreeChallengeList;
class FreeTalkWindow;
class MainScene;
enum class DamageNumberType;
struct BattleUIData;
class GuardGauge;
class FieldLog;
class HPBar;
class Joystick;
class KeyBindingMainActions;
class Minimap;
class StatusEffectIconList;

// The display over the field and the battle, and the way of buttons and sticks to the character that the
// player steers. What it does stands in its parts; here they meet. Battles that the player only watches
// derive a display of their own, which they ask in the same way.
class PlayerUI : public SingletonBehaviour<PlayerUI> {
public:
    using OverrideActionMapping = ActionMappingStack::Mapping;
    enum class MenuButtonID {
        Home,
        Menu,
        MiniMap,
        Information,
        Pause,
        Toast,
        Arena,
        Member,
        Style,
        Soul,
        Team,
        EnemyCooldown
    };

    enum class AutoButtonType { Field, Battle };
    // What the buttons of a fight do while there must be none: nothing.
    static const std::vector<OverrideActionMapping> no_attack_action_id_list;
    // The same in the free field.
    static const std::vector<OverrideActionMapping> freemode_action_id_list;

    // The scene that shows it; may be missing.
    Ref<MainScene> owner;
    // Where others put their pieces: over all of it, beside the buttons, and over everything for results.
    Ref<SceneObject> player_ui_canvas, SafeAreaObject, resultParent;
    // Over the world, but under the rest of the display.
    Ref<WorldSpaceUI> world_space_ui;
    // Under all of it.
    Ref<SceneObject> ScreenEffectRoot;
    Ref<CameraController> camera_controller;
    // Those of the character that the player steers; each may be missing.
    Ref<HPBar> player_hp_bar;
    // Behind it: what comes back by itself.
    Ref<HPBar> auto_recovery_hp_bar;
    Ref<GuardGauge> guard_gauge;
    Ref<StatusEffectIconList> status_icon_list_ui;
    Ref<FieldLog> field_log;
    Ref<Minimap> minimap;
    Own<FieldNavigation> field_navigation = Make<FieldNavigation>();
    // Pieces of the field, each of which may be missing: the map and the place's name beside it, how far the
    // story is, and the player's challenge.
    Ref<SceneObject> map_parent, map_location, main_story;
    Ref<FreeChallengeList> challenge_list;
    Ref<FreeTalkWindow> talk;
    // On while characters are seen in a menu over the field.
    Ref<CharaShader_Controller> charaShader;
    Ref<Joystick> joystick_move, joystick_camera;
    // What the player sees of the first while it rests.
    Ref<Rect> joystick_move_transform;
    // Finds flicks of the gamepad's stick.
    Ref<Flick> game_pad_flick;
    AssetRef<FlickAvoidData> flick_data;
    // Of the field that the main scene shows; 0 before there is one.
    int field_id = 0;
    // The player's character stands still while a pop-up asks something.
    bool IsPlayerMove = true;
    // What sticks say, from -1 to 1; cameras ask below.
    float move_vertical = 0, move_horizontal = 0;
    float flick_vertical = 0, flick_horizontal = 0;
    float camera_vertical = 0, camera_horizontal = 0;
    Own<HudButtons> buttons = Make<HudButtons>();
    Own<PartyButtons> party = Make<PartyButtons>();
    Own<HudVisibility> visibility = Make<HudVisibility>();
    Own<HudTutorial> tutorial = Make<HudTutorial>(*this);
    // Hears every action, as it reaches the character.
    Callback<ButtonActionMapping> push_action;
    // The menus open themselves.
    Event<MenuButtonID> menu_asked;

    int GetFieldID() const { return field_id; }
    // Turned around unless the player's options say otherwise.
    float GetCameraHorizontal() const;
    float GetCameraVertical() const;

    // Coming and going

    void Load() { visibility->Load(); }
    bool isLoaded() const { return visibility->IsLoaded(); }
    void UnLoad() { visibility->UnLoad(); }
    void In() { visibility->Show(true); }
    void Out() { visibility->Show(false); }

    // The character

    void SetPlayerController(Ref<PlayerController> in_controller);
    const Ref<PlayerController>& GetPlayerController() const { return character->controller; }
    virtual SceneObject* GetPlayerTransform() const;
    // He walks there, to leave the field.
    void MapChange(glm::vec3 in_goal);
    void ChangePlayerChara(bool is_up) { character->Change(is_up); }
    // The next change is possible at once.
    void CancelCharaChangeCoolTimeEvent() { character->EndWait(); }
    // While one leaves and the next arrives.
    void InputIsProhibited();
    void InputIsAccepted();
    void AutoChangePlayerChara(int in_dead_index) { character->Replace(in_dead_index); }
    void TeamAttackSkillFire(bool is_up) { character->TeamAttack(is_up); }
    // On and off.
    void AutoBattle();

    // None without a character.
    virtual BattleParameter* battle_parameter() const;

    // Battles

    // Ready for one; it then stays until that has ended.
    virtual bool IsBattleStart();
    virtual void BattleStart();
    virtual void BattleEnd();
    // What a battle offers, and what the field does again after it.
    virtual void ShowBattleButtons(const BattleUIData& in_data);
    virtual void ShowFieldButtons(const BattleUIData& in_data);
    void SetAutoButtonActive(AutoButtonType in_type);
    void SetResultParentSortingOrder(int in_order);
    void ResetResultParentSortingOrder() { SetResultParentSortingOrder(0); }
    // Hides the messages that hang over the field.
    void SetFieldMessagesActive(bool in_active);

    // Where the game goes on after it was closed

    bool TemporarySave() { return suspend->TemporarySave(); }
    void TemporarySaveFreemode() { suspend->TemporarySaveFreemode(); }
    bool TemporarySaveNextField(int in_next_field_id) {
        return suspend->TemporarySaveNextField(in_next_field_id);
    }

    // Buttons

    // What all of them do; only while the player plays, not in menus.
    virtual void PushActionButton(ButtonActionMapping in_button_action_id);
    void PushAction(ButtonActionMapping in_button_action_id);
    // What a button does now: nothing while it is blocked, or while a menu has them all.
    ButtonActionMapping MeaningOf(ButtonActionMapping in_button_action_id) const;
    void AddOverrideActionMapping(OverrideActionMapping in_mapping) { mappings.Add(in_mapping); }
    // What a place offers, unless there is a fight.
    void AddFieldActionMapping(OverrideActionMapping in_mapping) { mappings.AddOldest(in_mapping); }
    void RemoveOverrideActionMapping(const OverrideActionMapping& in_mapping) { mappings.Remove(in_mapping); }
    void AddOverrideActionMappings(const std::vector<OverrideActionMapping>& in_mappings) {
        mappings.Add(in_mappings);
    }
    void RemoveOverrideActionMappings(const std::vector<OverrideActionMapping>& in_mappings) {
        mappings.Remove(in_mappings);
    }
    // Play ends. Who outlives that takes back only what he has added since.
    void ClearOverrideActionMapping();
    int TimesOverridesCleared() const { return mappings.TimesCleared(); }
    // Play begins, without a fight.
    void NotBattleOverrideActionMapping();
    void SetPartyButtonActive(bool in_interactable);
    // Not while an event stops the world.
    void PushMenuButton(MenuButtonID in_id);
    // With the cursor the player reaches the display's buttons with the gamepad.
    bool GetCursolFlag() const;
    void SetControllerFieldUI();
    // The gamepad and the keyboard steer the character.
    void SetController();
    void RemoveController();
    // The attack button tramples on somebody who lies there.
    void TrampleEnable(bool in_enable);
    void SetFlickCheck(bool in_check, bool is_always);
    // Dodges that way.
    void FlickAction(glm::vec2 direction);

    // What it shows

    void SetHomeButtonActive(bool in_active) { buttons->SetActive(buttons->home, in_active); }
    void SetMenuButtonActive(bool in_active) { buttons->SetActive(buttons->menu, in_active); }
    void SetMemberMenuButtonActive(bool in_active) { buttons->SetActive(buttons->member, in_active); }
    void SetEnemyButtonActive(bool in_active) { buttons->SetActive(buttons->enemy, in_active); }
    void SetStyleMenuButtonActive(bool in_active) { buttons->SetActive(buttons->style, in_active); }
    void SetSoulMenuButtonActive(bool in_active) { buttons->SetActive(buttons->soul, in_active); }
    void SetTeamMenuButtonActive(bool in_active) { buttons->SetActive(buttons->team, in_active); }
    void SetPauseButtonActive(bool in_active) { buttons->SetActive(buttons->pause, in_active); }
    // The map is never seen without the place's name.
    void SetMiniMapButtonActive(bool in_active);
    void SetMainStoryButtonActive(bool in_active);
    // Where both lead the player on: in the free field and in the story, once he has been taught.
    static bool IsGuided();
    void SetChallengeListActive(bool in_active);
    // All of these that the player knows already, and that the field has.
    void SetFieldMenusActive(bool in_active);
    void SetHpBarActive(bool in_active);
    void SetCharaShaderActive(bool in_active);

    // All of it at once.
    void SetCanvasEnabled(bool in_enabled);
    bool IsCanvasEnabled() const;
    // Results are also seen without the rest.
    void SetCanvasAlpha(float in_alpha);
    // The skill buttons, for what this character can do.
    void ResetSkillIcon(const BattleController& in_controller);
    void PartyCharaButtonPlayStatusEffect(const BattleParameter& in_member, const std::string& in_effect,
                                          DamageNumberType in_number, int in_value);

    void SetPlayerMaxHp(int in_max_hp);
    void SetPlayerAutoRecoveryHp(int in_hp);
    void SetPartyCharaButtonMaxHp(const BattleParameter& in_member, int in_max_hp);
    void PartyCharaButtonAddStatusIcon(const BattleParameter& in_member, const std::string& in_icon);
    void PartyCharaButtonRemoveStatusIcon(const BattleParameter& in_member, const std::string& in_icon);
    void PartyCharaButtonRemoveAllStatusIcon(const BattleParameter& in_member);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnRemove() override { RemoveController(); }

private:
    // For the buttons that are its own; the others are the character's.
    bool Operate(ButtonActionMapping action);
    void ShowGamepadButtons(ControllerData& data) const;
    // For one of two reasons.
    void BlockParty(bool& is_blocked, bool in_block);
    void ConnectSticks();
    void FlickInitialize();
    void FlickOnScreen(glm::vec2 direction);
    void SetConfigReflect();
    Task<> ShowHp(Ref<PlayerController> controller);
    void ShowCharacter();
    void ForgetCharacter();
    void ShowGuides(bool in_show) const;

    Own<ControlledCharacter> character = Make<ControlledCharacter>();
    Own<SuspendSave> suspend = Make<SuspendSave>(*this);
    Own<KeyBindingMainActions> key_binding;
    ActionMappingStack mappings;
    bool is_character_shown = false;
    bool is_cursor_mode = false;
    // What the player has chosen last with the cursor, which begins there.
    Ref<ControllerBase> cursor_choice;
    bool is_battle = false, is_trample = false;
    // Switched off, or busy with a change of its members.
    bool is_party_off = false, is_party_changing = false;
};

}
