/*
 * Builds the lists of abilities for one party member and runs the player's choices on them.
 * Initialize stores which style and member the page is about, and SetupAbility then combines
 * master data, the character's learned abilities and the ids in the slots. Choosing a slot or an
 * upgrade button starts a task through RunExclusive; when a popup may have changed something,
 * SetupAbility builds the lists again from the current data rather than patching them. The slots
 * are read and changed through the overridable AbilityIds and ChangeAbilities.
 */
#include "game/menus/party/AbilitySetTop.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/net/api/PartyAPI.h"
#include "game/platform/GameDefine.h"
#include "game/ui/SkillPopup.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

// For an ability that isn't learned, returns a parameter with its id and otherwise default values.
// UpgradeAbility takes level 0 as not learned.
static SkillParameter LearnedOf(const std::vector<SkillParameter>& learned, int ability) {
    const auto found = std::ranges::find(learned, ability, &SkillParameter::skill_id);
    return found == learned.end() ? SkillParameter{ability} : *found;
}

void AbilitySetTop::OnCreate() {
    _scrollView->slot_chosen = {this,
                                [this](int slot) { RunExclusive([&] { return SelectAbility(slot); }); }};
    _scrollView->ability_chosen = {
        this, [this](int ability) { RunExclusive([&] { return UpgradeAbility(ability); }); }};
}

Task<> AbilitySetTop::Initialize(int style, int party, int member) {
    _styleId = style;
    _partyIndex = party;
    _memberIndex = member;
    co_await Prepare(KeyGuideType::AbilitySetTop, {"Menu", "AbilitySkillName", "AbilitySkillText"},
                     "ABILITY_SET_MENU_TITLE");
    if (_tipsButton) _tipsButton->Initialize(TipsType::AbilityMenu);
    _scrollView->Initialize();
    SetupAbility();
}

void AbilitySetTop::OnShown() {
    object().GetRequired<PageCursor>().MoveTo(_scrollView->object().GetInChildren<CustomButton>());
    UIManager::instance()->OpenTipsWindow(TipsType::AbilityMenu, true);
}

// Binds a key that presses the upgrade button of the focused ability. The button learns or upgrades the
// ability, or shows its details.
void AbilitySetTop::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West,
                           {this, [this] {
                                // The focus may be on a control inside a cell, so the search goes
                                // up from it to the cell. Outside both kinds of cell the key does
                                // nothing.
                                const SceneObject* focused = object().GetRequired<PageCursor>().Focused();
                                if (!focused) return;
                                if (const auto slot = focused->GetInParents<PartyMenuSetAbilityCell>())
                                    slot->_upgradeButton->ClickEventController();
                                else if (const auto own = focused->GetInParents<PartyMenuStyleAbilityCell>())
                                    own->_upgradeButton->ClickEventController();
                            }});
}

// If the focus comes from outside the slots to a slot's upgrade button, moves it to the slot itself: the
// player expects to reach the slot first.
void AbilitySetTop::OnFrame() {
    const auto cursor = object().Get<PageCursor>();
    const SceneObject* focused = cursor ? cursor->Focused() : nullptr;
    const auto slot = focused ? focused->GetInParents<PartyMenuSetAbilityCell>() : nullptr;
    // Stores whether the focus is now beside the slots and takes the value from the previous
    // frame, so `comes` is true just for the frame in which the focus enters a slot. Afterwards
    // the flag is false, and the player can move from the slot to its upgrade button undisturbed.
    const bool comes = std::exchange(is_beside_slots_, focused && !slot) && slot;
    if (comes && focused == &slot->_upgradeButton->object()) cursor->MoveTo(slot->_button);
}

const CharacterParameter& AbilitySetTop::Character() const {
    const auto master = MasterDataAccessor::instance();
    // The path goes from the style to its form, and from the form to the character, under whose id
    // the player's record is found.
    const int form = master->GetStyleMaster(_styleId)->another_character_id();
    return GameDataAccessor::instance()->RequireCharacter(
        master->GetAnotherCharacterMaster(form)->character_id);
}

static const PartyStyleParameter& MemberOf(int party, int member) {
    return GameDataAccessor::instance()
        ->system->party.at(size_t(party))
        .party_style_parameters.at(size_t(member));
}

std::vector<int> AbilitySetTop::AbilityIds() const { return MemberOf(_partyIndex, _memberIndex).ability_ids; }

Task<bool> AbilitySetTop::ChangeAbilities(std::vector<int> abilities) {
    co_return bool(co_await Change<ClientAPI::PartyChangeSkillAPI>(_partyIndex, _styleId, abilities));
}

// Contents of the lists

void AbilitySetTop::SetupAbility() {
    const CharacterParameter& character = Character();
    const std::vector<int> set = AbilityIds();
    // Must run before SetCharacterHaveAbility, which searches `_haveAbilityDatas` to leave out the
    // style's abilities.
    SetHaveAbility(*MasterDataAccessor::instance()->GetStyleMaster(_styleId), character.abilities);
    SetEquipAbility(character, set);
    SetCharacterHaveAbility(character, set);
    _scrollView->UpdateData(_haveAbilityDatas, _setAbilityDatas);
}

void AbilitySetTop::SetHaveAbility(const StyleMasterData& style, const std::vector<SkillParameter>& learned) {
    const auto master = MasterDataAccessor::instance();
    _haveAbilityDatas.clear();
    // Rows whose ability has no master data are skipped, so `masterData` isn't null in this list
    // and SetCharacterHaveAbility can read it unchecked.
    for (const auto& row : master->GetAbilitySetMaster(style.skill_set_id))
        if (const auto ability = master->GetAbilityMaster(row->skillId))
            _haveAbilityDatas.push_back({ability, LearnedOf(learned, row->skillId)});
}

void AbilitySetTop::SetEquipAbility(const CharacterParameter& character, const std::vector<int>& set) {
    const auto master = MasterDataAccessor::instance();
    // For each ability slot, how many potential releases the character needs to open the slot. 0 if the slot
    // is open from the beginning.
    std::vector<int> potentials(GameDefine::ABILITY_DEFAULT_SLOT_COUNT);
    constexpr int opens_slots = 4;
    // A row adds `value` slots that open at `potential_release_num`. With two default slots and
    // rows that give one slot at 3 and two slots at 1, the list becomes 0, 0, 3, 1, 1.
    for (const auto& row : master->GetAllPotentialReleaseMaster(character.character_id))
        if (row->potential_release_type == opens_slots)
            potentials.insert(potentials.end(), size_t(row->value), row->potential_release_num);
    // Puts the slots in the order in which they open: 0, 0, 1, 1, 3 in that example. With a
    // `migrate_num` of 1 the last slot gets a `releaseMigrateNum` of 3 and the others get 0, as
    // they are open.
    std::ranges::sort(potentials);

    _setAbilityDatas.clear();
    for (size_t slot = 0; slot < potentials.size(); ++slot) {
        // `set` may be shorter than the number of slots; the rest count as empty, with ability 0.
        const int ability = slot < set.size() ? set[slot] : 0;
        _setAbilityDatas.push_back(
            {.masterData = master->GetAbilityMaster(ability),
             .parameter = LearnedOf(character.abilities, ability),
             .releaseMigrateNum = character.migrate_num < potentials[slot] ? potentials[slot] : 0,
             .slotIndex = int(slot),
             .infobutton_forced_enabled = _onlyInforms});
    }
}

void AbilitySetTop::SetCharacterHaveAbility(const CharacterParameter& character,
                                            const std::vector<int>& set) {
    _characterHaveAbilityDatas.clear();
    for (const SkillParameter& learned : character.abilities) {
        const bool is_of_style = std::ranges::any_of(_haveAbilityDatas, [&](const auto& ability) {
            return ability.masterData->skillId == learned.skill_id;
        });
        const auto ability = MasterDataAccessor::instance()->GetAbilityMaster(learned.skill_id);
        if (ability && !is_of_style)
            _characterHaveAbilityDatas.push_back(
                {ability, learned, std::ranges::count(set, learned.skill_id) > 0});
    }
}

// Setting abilities into slots, and upgrading them

Task<> AbilitySetTop::SelectAbility(int slot) {
    co_await CheckDay();
    // The popup calls back into the page's own ChangeAbilities, so an override applies there too.
    co_await _selectAbilityTop->Open(slot, AbilityIds(), _characterHaveAbilityDatas,
                                     [page = Ref(this)](std::vector<int> abilities) {
                                         return page->ChangeAbilities(std::move(abilities));
                                     });
    SetupAbility();
}

Task<> AbilitySetTop::UpgradeAbility(int ability) {
    co_await CheckDay();
    SkillParameter learned = LearnedOf(Character().abilities, ability);
    // `learned` is a copy, so this changes only what is displayed: an ability at level 0 is shown
    // as level 1.
    if (_onlyInforms) learned.level = std::max(learned.level, 1);
    // There is nothing to learn or raise here, so the lists stay as they are.
    if (_onlyInforms || learned.level == GameDefine::SKILL_MAX_LEVEL)
        co_return co_await ShowSkill(_popups, learned, "StyleUpgradeSkillCheck");
    co_await (learned.level == 0 ? LearnAbility(_popups, _styleId, ability)
                                 : RaiseAbility(_popups, _styleId, learned));
    SetupAbility();
}

}
