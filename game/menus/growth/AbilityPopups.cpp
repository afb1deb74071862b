/*
 * Runs the two dialogs that spend items and money on a style's abilities, one to learn an ability
 * and one to raise its level. LearnAbility and RaiseAbility follow the same path: create the
 * pop-up, fill it with SetData, wait for the answer, close it, and send the change to the server
 * only after an OK. Both dialogs collect their price in a Cost and pass it to ShowCost, which
 * decides whether OK can be pressed. The level dialog recalculates price and text when the chosen
 * level changes.
 */
#include "game/menus/growth/AbilityPopups.h"

#include "engine/core/Text.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

// The base class of the pop-ups

void AbilityPopup::Cost::AddItems(int conditionId) {
    for (const auto& row : MasterDataAccessor::instance()->GetSkillItemMaster(conditionId)) {
        // Merges repeated items, so that an id is listed once with its full amount: 5 of an item
        // from one row and 3 from the next become one entry of 8. The id alone decides; the type
        // from the first row is kept.
        const auto known = std::ranges::find(items, row->item_id, &ItemData::itemId);
        if (known == items.end())
            items.push_back({row->item_type, row->item_id, row->item_num});
        else
            known->itemNum += row->item_num;
    }
}

void AbilityPopup::Cost::AddMoney(int level) {
    if (const auto row = MasterDataAccessor::instance()->GetAbilityLevelCurrencyMaster(level))
        money += row->currency;
}

void AbilityPopup::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    SetAnswer(_cancelButton, Choice::Cancel);
    SetAnswer(_backgroundButton, Choice::Cancel);
}

Task<> AbilityPopup::ShowAbility(MasterRow<SkillMasterBase> ability) {
    const auto texts = LocalizeManager::instance();
    // Both tables have to be there before the name below, and the body text that callers set after
    // this call, are looked up.
    for (const char* table : {"AbilitySkillName", "AbilitySkillText"})
        co_await texts->LoadStringTableAsync(table);
    _skillName->text = SystemUtility::GetAbilityName(ability);
    co_await ShowPicture(iconRequest_, ability->skillIcon, _skillIcon);
}

void AbilityPopup::ShowCost(const Cost& cost) {
    const bool hasItems = _needItems->SetNeeded(cost.items);
    // SetNeeded has its own line above because && would skip it here once the money falls short,
    // and the item list would then keep its old state.
    _okButton->interactable = _moneyData->SetSkillUpgradeData(cost.money) && hasItems;
}

std::string AbilityText(const MasterRow<SkillMasterBase>& ability, int level) {
    const std::string text = SystemUtility::GetSkillText(ability, {}, level, 2);
    return text.empty() ? "データがありません" : text;
}

// Learning an ability

Task<> StyleUpgradePopup_SkillLearning::SetData(MasterRow<SkillMasterBase> ability, int styleId) {
    co_await ShowAbility(ability);
    _skillBodyLabel->text = AbilityText(ability, 1);
    const auto master = MasterDataAccessor::instance();
    Cost cost;
    cost.AddMoney(1);
    for (const auto& row : master->GetAbilitySetMaster(master->GetStyleMaster(styleId)->skill_set_id)) {
        // Only the first row that links this ability with condType 2 counts; its condValue is the
        // id under which the items are looked up. Without such a row the price is money alone.
        if (row->skillId != ability->skillId || row->condType != 2) continue;
        cost.AddItems(row->condValue);
        break;
    }
    ShowCost(cost);
}

void StyleUpgradePopup_SkillLearning::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::None, "StyleUpgradeSkillLearning");
    _controllerData->SetUICommonButton(Type::Decide, _okButton);
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton);
    _controllerData->SetFinished();
}

Task<> LearnAbility(Ref<SceneObject> popups, int styleId, int abilityId) {
    const auto master = MasterDataAccessor::instance();
    const auto popup = co_await CreatePopup<StyleUpgradePopup_SkillLearning>(
        StyleUpgradePopup_SkillLearning::address, popups, WindowInitDataBase());
    co_await popup->SetData(master->GetAbilityMaster(abilityId), styleId);
    const bool isAgreed = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    if (!isAgreed) co_return;
    PlayGrowthSound(master->GetStyleMaster(styleId)->another_character_id(),
                    SoundManager::SystemVoiceType::SkillGet);
    co_await Change<ClientAPI::PassiveSkillLearningAPI>(styleId, abilityId);
}

// Raising an ability's level

// Returns the numbers in a text, each with the character that follows it, such as %. Leaves out numbers
// inside rich text tags.
static std::vector<std::string_view> NumbersOf(std::string_view text) {
    std::vector<std::string_view> numbers;
    // A '<' sends the search on to the next '>', so the digits in a size or colour tag are
    // skipped. "12% for 3.5s" gives "12%" and "3.5s".
    for (size_t at = 0; (at = text.find_first_of("<0123456789", at)) != text.npos;) {
        const bool isMark = text[at] == '<';
        size_t end = isMark ? text.find('>', at) : text.find_first_not_of("0123456789.", at);
        if (end == text.npos) end = text.size();
        // Takes one whole character, which may be several bytes long in UTF-8. A '<' is left
        // alone, since it opens a tag that the next round has to see.
        if (!isMark && end < text.size() && text[end] != '<')
            end += Encode(Decode(text.substr(end)).substr(0, 1)).size();
        if (!isMark) numbers.push_back(text.substr(at, end - at));
        at = end;
    }
    return numbers;
}

// Returns `text` with its numbers in this colour where they differ from those in `before`.
static std::string MarkChanges(const std::string& text, const std::string& before, const std::string& color) {
    const auto now = NumbersOf(text), then = NumbersOf(before);
    std::string marked;
    const char* done = text.data();
    for (size_t i = 0; i < now.size(); ++i) {
        // Numbers are compared by position: going from "10% for 3s" to "12% for 3s" colours only
        // "12%". A number without a counterpart counts as changed.
        if (i < then.size() && now[i] == then[i]) continue;
        marked.append(done, now[i].data());
        marked += fmt::format("<color={}>{}</color>", color, now[i]);
        done = now[i].data() + now[i].size();
    }
    // The pointer leads into text, whose terminating zero ends this last piece; with no changes it
    // is the whole text.
    return marked + done;
}

Task<> StyleUpgradePopup_SkillLvUp::SetData(SkillParameter ability) {
    _skillMaster = MasterDataAccessor::instance()->GetAbilityMaster(ability.skill_id);
    co_await ShowAbility(_skillMaster);
    _currentLevel = ability.level;
    _maxLevelLabel->text = std::to_string(GameDefine::SKILL_MAX_LEVEL);
    // OnChangeLevel uses _skillMaster and _currentLevel, so both are set before it is registered.
    _countChangeButtons->SetOnChangeValue({this, &StyleUpgradePopup_SkillLvUp::OnChangeLevel});
    _countChangeButtons->Initialize(ability.level, ability.level, GameDefine::SKILL_MAX_LEVEL);
}

void StyleUpgradePopup_SkillLvUp::OnChangeLevel(int level) {
    _nextLevel = level;
    _currentLevelLabel->text = std::to_string(level);
    Cost cost;
    // The price adds up the steps in between: from level 3 to 5 it covers levels 4 and 5. At the
    // current level the loop doesn't run and the cost is empty.
    for (int step = _currentLevel + 1; step <= level; ++step) {
        cost.AddMoney(step);
        if (const auto row = MasterDataAccessor::instance()->GetSkillLevelMaster(_skillMaster->skillId, step))
            cost.AddItems(row->cond_id);
    }
    ShowCost(cost);
    _skillBodyLabel->text = MarkChanges(AbilityText(_skillMaster, level),
                                        AbilityText(_skillMaster, _currentLevel), _upgradeColor);
}

void StyleUpgradePopup_SkillLvUp::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::AbilityLevelUp, "StyleUpgradeSkillLvUp");
    _controllerData->SetUICommonButton(Type::Decide, _okButton);
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton);
    _countChangeButtons->SetController(_controllerData);
    _controllerData->SetFinished();
}

Task<> RaiseAbility(Ref<SceneObject> popups, int styleId, SkillParameter ability) {
    const auto popup = co_await CreatePopup<StyleUpgradePopup_SkillLvUp>(StyleUpgradePopup_SkillLvUp::address,
                                                                         popups, WindowInitDataBase());
    co_await popup->SetData(ability);
    const bool isAgreed = co_await popup->Ask() == Choice::Ok;
    const int level = popup->Level();
    popup->Close();
    if (!isAgreed) co_return;
    PlayGrowthSound(MasterDataAccessor::instance()->GetStyleMaster(styleId)->another_character_id(),
                    SoundManager::SystemVoiceType::SkillLevelup);
    // The toast waits for a successful change, unlike the sound, which starts before the request
    // is sent.
    if (co_await Change<ClientAPI::SkillUpgradeAPI>(styleId, ability.skill_id, 2, level))
        CharacterUpgradeMenuLvUpToast::ShowRise(ability.level, level, "SKILL_LEVEL_UP");
}

}
