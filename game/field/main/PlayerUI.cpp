#include "game/field/main/PlayerUI.h"

#include "engine/ui/Canvas.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePauseMenuEvent.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/MainUtility.h"
#include "game/platform/IconAddresses.h"
#include "game/ui/TipsType.h"

namespace solvane {

const std::vector<PlayerUI::OverrideActionMapping> PlayerUI::no_attack_action_id_list = [] {
    using enum ButtonActionMapping;
    std::vector<OverrideActionMapping> mappings;
    for (const auto button : {SkillStarted, Skill, Skill2, Special, AttackStarted, AttackHoldEnd,
                              TeamAttackUp, TeamAttackDown, Avoid, GuardStarted, Trample})
        mappings.push_back({button, None});
    mappings.push_back({Pause, SubMenu});
    return mappings;
}();

void PlayerUI::OnCreate() {
    SingletonBehaviour::OnCreate();
    if (auto ui = UIManager::instance())
        ui->player_held.Add(this, [this](bool held) { IsPlayerMove = !held; });
    buttons->Connect(*this);
    if (guard_gauge) guard_gauge->SetEnabled(false);
}

void PlayerUI::OnFrame() {
    const auto& controller = character->controller;
    const BattleParameter* parameter = controller ? controller->GetBattleParameter() : nullptr;
    if (!parameter) {
        if (std::exchange(is_character_shown, false)) ForgetCharacter();
        return;
    }
    is_character_shown = true;
    if (player_hp_bar) player_hp_bar->SetValue(float(parameter->current_hp()));
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetValue(float(parameter->auto_recovery_hp));
    if (guard_gauge) guard_gauge->SetRatio(controller->GetSkillCoolTimeRatio(SkillType::Guard));
    buttons->Show(*controller);
}

// Keeps none of the pictures of one who is gone.
void PlayerUI::ForgetCharacter() {
    if (player_hp_bar && player_hp_bar->element_icon) player_hp_bar->element_icon->sprite = {};
    if (status_icon_list_ui) status_icon_list_ui->ResetIconList();
}

void PlayerUI::SetCanvasEnabled(bool in_enabled) {
    if (auto canvas = object().Get<Canvas>()) canvas->SetEnabled(in_enabled);
}

void PlayerUI::SetPlayerController(Ref<PlayerController> in_controller) {
    character->controller = in_controller;
    if (in_controller) ShowHp(std::move(in_controller)).Forget();
}

Task<> PlayerUI::ShowHp(Ref<PlayerController> controller) {
    const auto& style = controller->GetBattleParameter()->style_master_data;
    const auto icon = co_await SystemUtility::GetStyleTypeIcon(StyleType(style ? style->style_type : 0));
    if (controller != character->controller) co_return;
    const int max = controller->GetBattleParameter()->GetMaxHpBuffContainValue();
    if (player_hp_bar) player_hp_bar->Initialize(float(max), {icon});
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetMaxValue(float(max));
}

SceneObject* PlayerUI::GetPlayerTransform() const {
    return character->controller ? &character->controller->GetOwner()->object() : nullptr;
}

BattleParameter* PlayerUI::battle_parameter() const {
    return character->controller ? character->controller->GetBattleParameter() : nullptr;
}

// Battles

bool PlayerUI::IsBattleStart() { return bool(character->controller); }

static const std::initializer_list<PlayerUI::OverrideActionMapping> battleMappings = {
    {ButtonActionMapping::Take, ButtonActionMapping::AttackStarted},
    {ButtonActionMapping::SubMenu, ButtonActionMapping::Pause},
};

void PlayerUI::BattleStart() {
    for (const auto& mapping : battleMappings)
        mappings.Add(mapping);
}

void PlayerUI::BattleEnd() {
    for (const auto& mapping : battleMappings)
        mappings.Remove(mapping);
}

void PlayerUI::ShowBattleButtons(const BattleUIData& in_data) {
    const bool isFree = GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd);
    SetHomeButtonActive(in_data.home_menu_wg);
    SetMenuButtonActive(in_data.main_menu_wg);
    SetPauseButtonActive(isFree && in_data.pause_menu_wg);
    SetAutoButtonActive(isFree ? AutoButtonType::Battle : AutoButtonType::Field);
}

void PlayerUI::ShowFieldButtons(const BattleUIData& in_data) {
    SetHomeButtonActive(in_data.end_menu_wg);
    SetMenuButtonActive(in_data.end_menu_wg);
    SetPauseButtonActive(false);
    SetAutoButtonActive(AutoButtonType::Field);
}

void PlayerUI::SetAutoButtonActive(AutoButtonType in_type) {
    buttons->SetActive(buttons->auto_battle, in_type == AutoButtonType::Battle && !MainUtility::IsMulti());
}

void PlayerUI::SetResultParentSortingOrder(int in_order) {
    if (auto canvas = resultParent ? resultParent->Get<Canvas>() : nullptr) canvas->sortingOrder = in_order;
}

void PlayerUI::SetFieldMessagesActive(bool in_active) {}

void PlayerUI::TemporarySave() {}

void PlayerUI::TemporarySaveFreemode() {
    const SceneObject* player = GetPlayerTransform();
    if (!player) return;
    ContinuedGameData& place = GameDataAccessor::instance()->game->continued_freemode;
    place.valid = true;
    place.field_id = field_id;
    place.player_position = player->transform.Position();
    place.player_rotation = player->transform.Rotation();
}

void PlayerUI::SetCanvasAlpha(float in_alpha) {
    for (const auto& part : object().Children())
        if (resultParent != part.Get()) part->GetOrAdd<CanvasGroup>().alpha = in_alpha;
}

void PlayerUI::In() { SetCanvasEnabled(true); }

void PlayerUI::AutoBattle() {
    const auto game = GameDataAccessor::instance();
    bool& isAuto = game->temp->is_auto_battle;
    isAuto = !isAuto;
    // Remembered with the player's settings.
    OperationParameter& operation = game->system->operation_data;
    if (isAuto)
        operation.AddAutoFlag(OperationParameter::Flag::Battle);
    else
        operation.DelAutoFlag(OperationParameter::Flag::Battle);
    if (character->controller) character->controller->is_auto = isAuto;
}

void PlayerUI::PushActionButton(ButtonActionMapping in_button_action_id) {
    if (character->controller) character->controller->PushActionButton(mappings.Find(in_button_action_id));
}

void PlayerUI::PushMenuButton(MenuButtonID in_id) {
    const auto events = EventManager::instance();
    if (events && events->CheckEvent()) return;
    if (in_id == MenuButtonID::Pause && events && BattleManager::instance()->IsBattleState())
        events->CreateEvent<BattlePauseMenuEvent>(EventData("open pause menu"));
    else
        menu_asked.Raise(in_id);
}

bool PlayerUI::GetCursolFlag() const { return is_cursor_mode || !GameDataAccessor::instance()->IsFreeMode(); }

void PlayerUI::TrampleEnable(bool in_enable) {
    const OverrideActionMapping trample = {ButtonActionMapping::AttackStarted, ButtonActionMapping::Trample};
    // However often it is told.
    mappings.Remove(trample);
    if (in_enable) mappings.Add(trample);
}

void PlayerUI::SetFlickCheck(bool in_check, bool is_always) { is_flick_check = in_check || is_always; }

void PlayerUI::ResetSkillIcon(const BattleController& in_controller) {
    buttons->ResetSkillIcon(in_controller.GetBattleParameter()->skills).Forget();
}

void PlayerUI::PartyCharaButtonPlayStatusEffect(const BattleParameter& in_member,
                                                const std::string& in_effect, DamageNumberType in_number,
                                                int in_value) {
    HudButtons::PartyButton& button = buttons->party[&in_member];
    button.effect = in_effect;
    button.number = in_number;
    button.value = in_value;
}

void PlayerUI::SetPlayerMaxHp(int in_max_hp) {
    for (const auto& bar : {player_hp_bar, auto_recovery_hp_bar})
        if (bar) bar->SetMaxValue(float(in_max_hp));
}

void PlayerUI::SetPlayerAutoRecoveryHp(int in_hp) {
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetValue(float(in_hp));
}

void PlayerUI::SetPartyCharaButtonMaxHp(const BattleParameter& in_member, int in_max_hp) {
    buttons->party[&in_member].max_hp = in_max_hp;
}

void PlayerUI::PartyCharaButtonAddStatusIcon(const BattleParameter& in_member, const std::string& in_icon) {
    ++buttons->party[&in_member].status_icons[in_icon];
}

void PlayerUI::PartyCharaButtonRemoveStatusIcon(const BattleParameter& in_member,
                                                const std::string& in_icon) {
    auto& icons = buttons->party[&in_member].status_icons;
    auto shown = icons.find(in_icon);
    if (shown != icons.end() && --shown->second <= 0) icons.erase(shown);
}

void PlayerUI::PartyCharaButtonRemoveAllStatusIcon(const BattleParameter& in_member) {
    buttons->party[&in_member].status_icons.clear();
}

}
