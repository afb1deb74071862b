/*
 * Shows the total level of one style type and a row for each of its mastery ranks. Initialize
 * prepares the window and then the tabs, and each tab selection leads to SetBounsData, which
 * removes the old rows and creates new ones from the master data.
 */
#include "game/ui/CharacterMasteryBounsPopup.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CommonTabBar.h"

namespace solvane {

void CharacterMasteryBounsCell::SetData(const MasteryBonusMasterData& rank, bool is_reached) {
    _rankLabel->text = std::to_string(rank.rank);
    _levelLabel->text = std::to_string(rank.needLevel);
    _revisionAttackLabel->text = fmt::format("{}%", rank.atkBonus);
    _revisionDefenseLabel->text = fmt::format("{}%", rank.defBonus);
    _revisionHealthLabel->text = fmt::format("{}%", rank.hpBonus);
    _grayout->SetActive(!is_reached);
}

void CharacterMasteryBounsPopup::Initialize(const WindowInitDataBase&) {
    CommonWindowInitData window;
    window._titleTableName = "Menu";
    window._titleKey = "STYLE_BOUNS";
    window._button1Parameter._key = "CLOSE";
    // The third button is disabled by default, so only the close button remains.
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::StyleBonus;
    Initialize(window);
    std::vector<std::string> types;
    for (const auto type : {StyleType::Attack, StyleType::Defense, StyleType::Support})
        types.push_back(SystemUtility::GetStyleTypeName(type));
    _typeBar->SetTextList(types);
    // Tab 0 stands for StyleType(1), so the order of the types in the loop above must match their
    // numeric values.
    _typeBar->SetCallback({this, [this](int tab) { SetBounsData(StyleType(tab + 1)); }});
    // Select calls the callback at once, which fills the list for the first time. The callback
    // must therefore be set before this.
    _typeBar->Select(0);
}

void CharacterMasteryBounsPopup::SetBounsData(StyleType type) {
    const int level = int(GameDataAccessor::instance()->GetStyleLevelBonusParameter(int(type)).level);
    _typeTotalLabel->text = SystemUtility::GetStyleTypeName(type) + SystemUtility::GetMenuName("TOTAL");
    _totalLevelLabel->text = std::to_string(level);
    SceneObject& rows = _scroller->content->object();
    for (const auto& row : rows.Children())
        SceneObject::Remove(row.Get());
    // The needed level itself is enough: a rank that needs 50 is reached at 50, but not at 49.
    for (const auto& rank : MasterDataAccessor::instance()->GetMasteryBonusMasters(int(type)))
        _cellTemplate.Instantiate(rows).SetData(*rank, level >= rank->needLevel);
    // Start at the top again, as the previous tab may have been scrolled down.
    _scroller->SetOffset({0, 0});
}

void CharacterMasteryBounsPopup::SetupController(ControllerData& data) {
    data.SetTabs(_typeBar);
    data.SetScrollArea(_scroller);
}

}
