/*
 * Runs the HUD buttons with which the player switches to another party member or starts that
 * member's team attack. Connect comes first and wires the clicks; ResetPartyButtonData then fills
 * the buttons for a party, loading pictures asynchronously; Update copies HP and the team attack
 * gauge to them in each frame, but pauses while a reset is under way. Buttons and members are
 * matched by index. What a button does depends on the controlled member's index in
 * GameDataAccessor, which is read afresh whenever it is needed.
 */
#include "game/field/main/PartyButtons.h"

#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/StatusEffectData.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/IconAddresses.h"
#include "game/ui/KeyGuide.h"

namespace solvane {

using PartyAction = ButtonActionMapping;

static int SteeredIndex() { return GameDataAccessor::instance()->temp->player_controller_index; }

int PartyButtons::GetCharaButtonIndex(bool is_up) {
    // Row = controlled member, columns = first and second of the others. If the player controls
    // member 1, the result is 0 for up and 2 for down.
    constexpr std::pair<int, int> neighbours[] = {{1, 2}, {0, 2}, {0, 1}};
    const int index = SteeredIndex();
    // An index outside the table is returned unchanged. It matches no other member, so ActionOf
    // then gives None for all buttons.
    if (index < 0 || index >= int(std::size(neighbours))) return index;
    return is_up ? neighbours[index].first : neighbours[index].second;
}

// Turns a member's index into one of two actions, depending on whether the member is the first or
// second of those not controlled. With member 0 controlled, index 1 gives `up`, index 2 gives
// `down`, and index 0 gives None.
static PartyAction ActionOf(int index, PartyAction up, PartyAction down) {
    if (index == SteeredIndex()) return PartyAction::None;
    return PartyButtons::GetCharaButtonIndex(true) == index    ? up
           : PartyButtons::GetCharaButtonIndex(false) == index ? down
                                                               : PartyAction::None;
}

PartyAction PartyButtons::GetCharaChangeButtonActionMapping(int in_index) {
    return ActionOf(in_index, PartyAction::OnCharacterChangeUp, PartyAction::OnCharacterChangeDown);
}

PartyAction PartyButtons::GetTeamAttackButtonActionMapping(int in_index) {
    return ActionOf(in_index, PartyAction::TeamAttackUp, PartyAction::TeamAttackDown);
}

std::pair<const char*, const char*> PartyButtons::ActionsOf(int in_index) {
    if (MainUtility::IsMulti()) return {"", ""};
    // Whatever isn't the first neighbour gets the second one's actions. That includes the
    // controlled member, whose button is hidden.
    if (GetCharaButtonIndex(true) == in_index) return {"Main/CharacterChangeUp", "Main/TeamAttack1"};
    return {"Main/CharacterChangeDown", "Main/TeamAttack2"};
}

void PartyButtons::ShowKeys() const {
    for (int index = 0; const auto& member : party_chara_button_list) {
        const auto [change, attack] = ActionsOf(index++);
        // Each member has two buttons, each with its own key hint. A button without a hint image
        // is passed over.
        for (const auto& [button, action] :
             {std::pair(member->button, change), {member->team_attack_button, attack}})
            if (const auto key = button->object().GetInChildren<KeyGuideImage>(true)) {
                key->SetAction(action);
                key->Show();
            }
    }
}

void PartyButtons::Connect(PlayerUI& hud) {
    for (int index = 0; index < int(party_chara_button_list.size()); ++index) {
        BattlePartyCharaButton& button = *party_chara_button_list[size_t(index)];
        button.SetTeamAttackButtonActive(false);
        // The handler keeps the index, not the action: the action is looked up at the click, so it
        // stays right after the player has switched members. The click then goes through
        // PushActionButton like other HUD input.
        button.AddClickEvent(
            {&hud, [&hud, index] { hud.PushActionButton(GetCharaChangeButtonActionMapping(index)); }});
        button.AddTeamAttackClickEvent(
            {&hud, [&hud, index] { hud.PushActionButton(GetTeamAttackButtonActionMapping(index)); }});
        if (button.chara_change_alert_button)
            button.chara_change_alert_button->AddClickEvent(
                {&hud, [] {
                     SoundManager::instance()->PlayCRI("se_btl_cooldown_alert",
                                                       BattleDataAssessor::default_se_acb_file, false);
                 }});
        // Buttons stay hidden until ResetPartyButtonData has data for them.
        button.SetActive(false);
    }
}

static bool HasTeamAttack(const BattleParameter& member) {
    return std::ranges::any_of(*member.skills, [](const GameSkillParameter& skill) {
        // Skills without master data can't be classified and count as no team attack.
        return skill.skill_master_data &&
               SkillType(skill.skill_master_data->skill_type) == SkillType::TeamAttack;
    });
}

// Returns an empty Sprite if the portrait can't be loaded.
static Task<Sprite> PortraitOf(const BattleParameter& member) {
    const auto style = member.style_master_data;
    if (!style) co_return Sprite();
    const auto picture =
        LoadAsset<Picture>(SystemUtility::GetItemIconAddressName(style->style_id, ItemType::Style));
    // Waits for the end of loading, not for success; a failed load is told apart by the status
    // below.
    co_await Until([picture] { return picture.IsDone(); });
    co_return picture.Status() == LoadStatus::Succeeded ? Sprite{picture.Result()} : Sprite();
}

// Clears the status effect icons on all buttons. Called for a new party, as the icons belong to the members
// of the old party.
void PartyButtons::ClearStatusIcons() const {
    const auto battle = BattleManager::instance();
    // Without a battle there is no status effect data, and the lists are initialized with a switch
    // time of 0.
    const auto* looks = battle ? battle->battle_data_assessor->GetStatusEffectData() : nullptr;
    ForEach([&](BattlePartyCharaButton& button) {
        button.status_effect_icon_list->Initialized(looks ? looks->switch_time : 0);
    });
}

Task<> PartyButtons::ResetPartyButtonData(Party in_party) {
    // The lists compare by pointer. Rebuilt members therefore count as a new party even if they
    // have the same styles, whereas a repeated call for the same members keeps their icons. The
    // comparison has to precede the move below.
    if (in_party != party_battle_parameter) ClearStatusIcons();
    party_battle_parameter = std::move(in_party);
    is_party_button_reset = true;
    for (int index = 0; index < int(party_chara_button_list.size()); ++index) {
        const Ref<BattlePartyCharaButton> button = party_chara_button_list[size_t(index)];
        // With two members and three buttons, the third button is hidden.
        if (size_t(index) >= party_battle_parameter.size()) {
            button->SetActive(false);
            continue;
        }
        // Holds its own reference, because the party may be replaced during the waits below.
        const auto member = party_battle_parameter[size_t(index)];
        const auto portrait = co_await reset_request.Await(PortraitOf(*member));
        // Ending here leaves `is_party_button_reset` set, so Update keeps off the half-filled
        // buttons until a call gets through to the end.
        if (!portrait) co_return;
        const int type = member->style_master_data ? member->style_master_data->style_type : 0;
        const auto element = co_await reset_request.Await(SystemUtility::GetStyleTypeIcon(StyleType(type)));
        if (!element) co_return;
        button->SetData({*portrait,
                         {*element},
                         member->GetMaxHpBuffContainValue(),
                         member->current_hp(),
                         HasTeamAttack(*member)});
        // Reads the controlled index after the waits, as the player may have switched in the
        // meantime.
        button->SetActive(index != SteeredIndex());
    }
    is_party_button_reset = false;
}

void PartyButtons::Update(float in_delta_time) {
    ForEach([&](BattlePartyCharaButton& button) { button.PlayableUpdate(in_delta_time); });
    // `exchange` stores the new index and returns the old one, so the hints are renewed once per
    // change. This stands before the return below, so that a switch during a reset is noticed too.
    if (std::exchange(key_hints_index, SteeredIndex()) != SteeredIndex()) ShowKeys();
    if (is_party_button_reset) return;
    const auto battle = BattleManager::instance();
    const float gauge = battle ? battle->GetTeamAttackRatio() : 0;
    // Party and buttons can differ in number; only indices that exist in both are updated.
    const size_t count = std::min(party_chara_button_list.size(), party_battle_parameter.size());
    for (size_t index = 0; index < count; ++index) {
        BattlePartyCharaButton& button = *party_chara_button_list[index];
        const BattleParameter& member = *party_battle_parameter[index];
        button.SetCurrentHp(member.current_hp());
        button.SetAutoRecoveryHp(member.auto_recovery_hp);
        button.SetTeamAttackRatio(gauge);
        if (member.IsDead()) button.SetTeamAttackButtonEnable(false);
    }
}

void PartyButtons::SetInteractable(bool in_interactable) {
    ForEach([&](BattlePartyCharaButton& button) { button.SetInteractable(in_interactable); });
}

void PartyButtons::SetActive(int in_index, bool in_active) {
    if (const auto button = At(in_index)) button->SetActive(in_active);
}

void PartyButtons::ShowTeamAttackButtons(bool in_show) {
    ForEach([&](BattlePartyCharaButton& button) {
        // The flag alone isn't enough: the button must also have been given a team attack in
        // SetData. Call this after the buttons have been filled.
        button.SetTeamAttackButtonActive(in_show && button.IsTeamAttackSkill());
    });
}

Ref<BattlePartyCharaButton> PartyButtons::At(int in_index) const {
    if (in_index < 0 || size_t(in_index) >= party_chara_button_list.size()) return nullptr;
    return party_chara_button_list[size_t(in_index)];
}

Ref<BattlePartyCharaButton> PartyButtons::Of(const BattleParameter& in_member) const {
    const auto member =
        std::ranges::find(party_battle_parameter, &in_member, &std::shared_ptr<BattleParameter>::get);
    return At(member == party_battle_parameter.end() ? -1 : int(member - party_battle_parameter.begin()));
}

}
