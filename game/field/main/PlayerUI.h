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

// The HUD of field and battles. It also passes the player's input to the controlled character. Most of the
// work is done by its parts, such as `buttons` and `party_buttons`. Battles that the player only watches have
// a HUD of a derived class.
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
    // Button mappings that block the actions for fighting, such as attacks and skills. They also make `Pause`
    // open the menu.
    static const std::vector<OverrideActionMapping> no_attack_action_id_list;
    // Button mappings for free mode. They block `SubMenu`, because `SubMenu2` opens the menu there.
    static const std::vector<OverrideActionMapping> freemode_action_id_list;

    // The scene that shows this HUD; may be missing.
    Ref<MainScene> owner;
    // Parents for UI of other classes. `SafeAreaObject` is the part of the HUD that no notch or corner of the
    // screen covers, and `resultParent` is in front of everything.
    Ref<SceneObject> player_ui_canvas, SafeAreaObject, resultParent;
    // UI that is pinned to places in the world, under the rest of the HUD.
    Ref<WorldSpaceUI> world_space_ui;
    // The parent of pictures that are drawn over the world and under the whole HUD.
    Ref<SceneObject> ScreenEffectRoot;
    Ref<CameraController> camera_controller;
    // Bars and icons of the controlled character; each may be missing.
    Ref<HPBar> player_hp_bar;
    // Lies behind the HP bar, and shows the HP that the character recovers automatically.
    Ref<HPBar> auto_recovery_hp_bar;
    Ref<GuardGauge> guard_gauge;
    Ref<StatusEffectIconList> status_icon_list_ui;
    Ref<FieldLog> field_log;
    Ref<Minimap> minimap;
    Own<FieldNavigation> field_navigation = Make<FieldNavigation>();
    // Parts of the HUD that may be missing: the map, the name of the place, the story's progress, the list of
    // challenges, and the window in which characters talk.
    Ref<SceneObject> map_parent, map_location, main_story;
    Ref<FreeChallengeList> challenge_list;
    Ref<FreeTalkWindow> talk_window;
    // Enabled while a menu over the field shows characters.
    Ref<CharaShader_Controller> charaShader;
    Ref<Joystick> joystick_move, joystick_camera;
    // A ring that shows where to put the thumb to move the character. Hidden while a finger is on the stick.
    Ref<Rect> joystick_move_transform;
    // Detects flicks of the gamepad's stick.
    Ref<Flick> game_pad_flick;
    AssetRef<FlickAvoidData> flick_data;
    // Id of the field that the main scene shows; 0 before the first field.
    int field_id = 0;
    // False while a pop-up asks the player something. The character then stands still.
    bool IsPlayerMove = true;
    // Positions of the sticks, from -1 to 1, and the direction of the last flick. GetCameraHorizontal and
    // GetCameraVertical also apply the player's options to the position of the camera stick.
    float move_vertical = 0, move_horizontal = 0;
    float flick_vertical = 0, flick_horizontal = 0;
    float camera_vertical = 0, camera_horizontal = 0;
    Own<HudButtons> buttons = Make<HudButtons>();
    Own<PartyButtons> party_buttons = Make<PartyButtons>();
    Own<HudVisibility> visibility = Make<HudVisibility>();
    Own<HudTutorial> tutorial = Make<HudTutorial>(*this);
    // Called when the player presses or releases an action button, or flicks a stick. Gets the action that
    // this triggers now; `None` if the action is blocked.
    Callback<ButtonActionMapping> push_action;
    // Raised when the player presses a menu button. Listeners open the menu.
    Event<MenuButtonID> menu_asked;

    int GetFieldID() const { return field_id; }
    // The camera stick's position. Its sign is reversed unless the player's options say otherwise.
    float GetCameraHorizontal() const;
    float GetCameraVertical() const;

    // Loading, showing and hiding

    void Load() { visibility->Load(); }
    bool isLoaded() const { return visibility->IsLoaded(); }
    void UnLoad() { visibility->UnLoad(); }
    void In() { visibility->Show(true); }
    void Out() { visibility->Show(false); }

    // The character

    void SetPlayerController(Ref<PlayerController> in_controller);
    const Ref<PlayerController>& GetPlayerController() const { return character->controller; }
    virtual SceneObject* GetPlayerTransform() const;
    // Lets the character walk to `in_goal`, where it leaves the field.
    void MapChange(glm::vec3 in_goal);
    void ChangePlayerChara(bool is_up) { character->Change(is_up); }
    // Whether that change is possible as soon as the character has finished its action.
    bool IsCharaChangeReady(bool is_up) const { return character->IsChangeReady(is_up); }
    void CancelCharaChangeCoolTimeEvent() { character->ResetChangeCooldown(); }
    // Called when another character replaces the controlled character: blocks the camera's stick, menus, team
    // attacks and further switches until InputIsAccepted is called.
    void InputIsProhibited();
    void InputIsAccepted();
    void AutoChangePlayerChara(int in_dead_index) { character->Replace(in_dead_index); }
    void TeamAttackSkillFire(bool is_up) { character->TeamAttack(is_up); }
    // Switches automatic fighting on or off.
    void AutoBattle();

    // Null if the player controls no character.
    virtual BattleParameter* battle_parameter() const;

    // Battles

    // Returns whether the HUD is ready for a battle. Also keeps the HUD from fading until the battle has
    // ended.
    virtual bool IsBattleStart();
    virtual void BattleStart();
    virtual void BattleEnd();
    // Show the buttons for a battle, or those for the field after it.
    virtual void ShowBattleButtons(const BattleUIData& in_data);
    virtual void ShowFieldButtons(const BattleUIData& in_data);
    void SetAutoButtonActive(AutoButtonType in_type);
    void SetResultParentSortingOrder(int in_order);
    void ResetResultParentSortingOrder() { SetResultParentSortingOrder(0); }
    // Shows or hides the messages that are pinned to places in the field.
    void SetFieldMessagesActive(bool in_active);

    // Saving the place where the game continues after a restart

    bool TemporarySave() { return suspend->TemporarySave(); }
    void TemporarySaveFreemode() { suspend->TemporarySaveFreemode(); }
    bool TemporarySaveNextField(int in_next_field_id) {
        return suspend->TemporarySaveNextField(in_next_field_id);
    }

    // Buttons

    // Performs the action of a button or key. Does nothing while a menu is open; PushAction works even then.
    virtual void PushActionButton(ButtonActionMapping in_button_action_id);
    void PushAction(ButtonActionMapping in_button_action_id);
    // The action that this button triggers now; `None` if the button is blocked or a menu is open.
    ButtonActionMapping ResolveAction(ButtonActionMapping in_button_action_id) const;
    void AddOverrideActionMapping(OverrideActionMapping in_mapping) { mappings.Add(in_mapping); }
    // Lets a button trigger the action that a place in the field offers, instead of its usual action. Any
    // other override of the same button takes precedence.
    void AddFieldActionMapping(OverrideActionMapping in_mapping) { mappings.AddOldest(in_mapping); }
    void RemoveOverrideActionMapping(const OverrideActionMapping& in_mapping) { mappings.Remove(in_mapping); }
    void AddOverrideActionMappings(const std::vector<OverrideActionMapping>& in_mappings) {
        mappings.Add(in_mappings);
    }
    void RemoveOverrideActionMappings(const std::vector<OverrideActionMapping>& in_mappings) {
        mappings.Remove(in_mappings);
    }
    // Removes all overrides of buttons. Called when a field ends.
    void ClearOverrideActionMapping();
    // How often ClearOverrideActionMapping has been called. Store this number when you add overrides. If the
    // number has changed since, the overrides are already gone: don't remove them again.
    int TimesOverridesCleared() const { return mappings.TimesCleared(); }
    // Overrides the buttons' actions for the time outside battles: the buttons for fighting then do nothing.
    void NotBattleOverrideActionMapping();
    void SetPartyButtonActive(bool in_interactable);
    // Opens the button's menu. Ignored while an event pauses the field, and where the menu isn't available.
    void PushMenuButton(MenuButtonID in_id);
    // Whether gamepad and keyboard select the HUD's buttons (cursor mode). Always true outside free mode, so
    // that callers don't start cursor mode there.
    bool GetCursolFlag() const;
    // Starts cursor mode, in which gamepad and keyboard select the HUD's buttons instead of controlling the
    // character.
    void SetControllerFieldUI();
    // Lets gamepad and keyboard control the character instead of selecting the HUD's buttons.
    void SetController();
    void RemoveController();
    // While enabled, the attack button tramples on an enemy that lies on the ground.
    void TrampleEnable(bool in_enable);
    void SetFlickCheck(bool in_check, bool is_always);
    // Dodges in this direction.
    void FlickAction(glm::vec2 direction);

    // Visibility and contents

    void SetHomeButtonActive(bool in_active) { buttons->SetActive(buttons->home, in_active); }
    void SetMenuButtonActive(bool in_active) { buttons->SetActive(buttons->menu, in_active); }
    void SetMemberMenuButtonActive(bool in_active) { buttons->SetActive(buttons->member, in_active); }
    void SetEnemyButtonActive(bool in_active) { buttons->SetActive(buttons->enemy, in_active); }
    void SetStyleMenuButtonActive(bool in_active) { buttons->SetActive(buttons->style, in_active); }
    void SetSoulMenuButtonActive(bool in_active) { buttons->SetActive(buttons->soul, in_active); }
    void SetTeamMenuButtonActive(bool in_active) { buttons->SetActive(buttons->team, in_active); }
    void SetPauseButtonActive(bool in_active) { buttons->SetActive(buttons->pause, in_active); }
    // Shows or hides the mini-map, which is also a button, and the name of the place.
    void SetMiniMapButtonActive(bool in_active);
    void SetMainStoryButtonActive(bool in_active);
    // Whether the HUD has a map and a list of quests: in free mode and in the story, but not in co-op.
    static bool HasMapAndQuests();
    void SetChallengeListActive(bool in_active);
    // Shows or hides the field's buttons, its map and the story's progress. Leaves out parts that no tutorial
    // has introduced yet, and parts that this field doesn't have.
    void SetFieldMenusActive(bool in_active);
    void SetHpBarActive(bool in_active);
    void SetCharaShaderActive(bool in_active);

    // Shows or hides the whole HUD immediately, without an animation.
    void SetCanvasEnabled(bool in_enabled);
    bool IsCanvasEnabled() const;
    // Sets the opacity of all parts of the HUD except `resultParent`, which shows the results of battles.
    void SetCanvasAlpha(float in_alpha);
    // Shows this character's skills on the skill buttons.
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
    // Handles actions of the HUD itself, such as opening menus. Returns false for actions of the character.
    bool Operate(ButtonActionMapping action);
    void ShowGamepadButtons(ControllerData& data) const;
    // Blocks or unblocks team attacks and the change to another character. `is_blocked` is the present state.
    // The function sets `is_blocked` to `in_block`, and does nothing if both are equal already.
    void BlockParty(bool& is_blocked, bool in_block);
    void ConnectSticks();
    void FlickInitialize();
    void FlickOnScreen(glm::vec2 direction);
    void SetConfigReflect();
    Task<> InitializeHpBars(Ref<PlayerController> controller);
    void ShowCharacter();
    void ForgetCharacter();
    void ShowGuides(bool in_show) const;

    Own<ControlledCharacter> character = Make<ControlledCharacter>();
    Own<SuspendSave> suspend = Make<SuspendSave>(*this);
    Own<KeyBindingMainActions> key_binding;
    ActionMappingStack mappings;
    bool is_character_shown = false;
    bool is_cursor_mode = false;
    // The button that the player has selected last in cursor mode. The cursor begins there.
    Ref<ControllerBase> cursor_choice;
    bool is_battle = false;
    // Whether the attack button tramples on an enemy that lies on the ground.
    bool offers_trample = false;
    // Whether the party's buttons are disabled, and whether a change of characters is running.
    bool is_party_off = false, is_party_changing = false;
};

}
