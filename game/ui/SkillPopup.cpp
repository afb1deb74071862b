/*
 * Creates a pop-up for one skill or ability, fills it from the master data and waits until it is
 * closed. The skill set found by the id decides which table supplies the name, icon and text.
 * ShowSkill keeps the order: create, fill, ask, bind the controller, wait.
 */
#include "game/ui/SkillPopup.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

Task<> ShowSkill(Ref<SceneObject> popups, SkillParameter skill, std::string controller) {
    const auto popup = co_await CreatePopup<SkillPopup>("UI/SkillPopup", popups, SkillPopupData());
    // SetData also waits for the icon, so the player is asked only after the attempt to fill the
    // pop-up has ended.
    co_await popup->SetData(skill);
    // The task is kept and awaited last. Awaiting it here would bind the controller only after the
    // pop-up had closed.
    const Task<Choice> closed = popup->Ask();
    popup->SetController(controller);
    co_await closed;
}

void SkillPopup::OnCreate() {
    for (auto& button : {_backButton, _backgroundButton})
        button->AddClickEvent({this, &SkillPopup::ClickToClose});
}

void SkillPopup::Initialize(const SkillPopupData& data) {
    // Remove the callbacks that the previous call has added.
    RemoveOpenEvent(_initData.openEvent);
    RemoveCloseEvent(_initData.closeEvent);
    RemoveFinishOpenEvent(_initData.finishOpenEvent);
    RemoveFinishCloseEvent(_initData.finishCloseEvent);
    // Stored only after the removals, which need the old callbacks. The next call finds the
    // present ones here.
    _initData = data;
    AddOpenEvent(data.openEvent);
    AddCloseEvent(data.closeEvent);
    AddFinishOpenEvent(data.finishOpenEvent);
    AddFinishCloseEvent(data.finishCloseEvent);
    _closeButtonLabel->text = SystemUtility::GetMenuName("CLOSE");
}

Task<> SkillPopup::SetData(std::optional<SkillParameter> parameter) {
    auto texts = LocalizeManager::instance();
    for (const char* table : {"SkillName", "SkillText", "AbilitySkillName", "AbilitySkillText"})
        co_await texts->LoadStringTableAsync(table);
    // The pop-up may have been removed while the tables loaded, so this is tested before its
    // labels are used. Without a parameter, the call only loads the tables.
    if (!parameter || IsDestroyed()) co_return;
    auto master = MasterDataAccessor::instance();
    auto set = master->GetSkillSetMasterInSkillId(parameter->skill_id);
    if (!set) co_return;
    MasterRow<SkillMasterBase> detail;
    std::string icon;
    // Type 1 reads the skill table and type 2 the ability table. With another type `detail` stays
    // null, and the labels keep their contents.
    bool isSkill = set->skillType == 1;
    if (isSkill) {
        auto skill = master->GetSkillMaster(set->skillId);
        if (skill) icon = SystemUtility::GetSkillIconAddressName(SkillType(skill->skill_type));
        detail = skill;
    } else if (set->skillType == 2) {
        auto ability = master->GetAbilityMaster(set->skillId);
        if (ability) icon = ability->skillIcon;
        detail = ability;
    }
    if (!detail) co_return;
    _popupTitleLabel->text = SystemUtility::GetMenuName(isSkill ? "SKILL" : "ABILITY");
    if (!detail->name.empty())
        _skillNameLabel->text =
            isSkill ? SystemUtility::GetSkillName(detail) : SystemUtility::GetAbilityName(detail);
    std::string text = SystemUtility::GetSkillText(detail, {}, parameter->level, set->skillType);
    _skillTextLabel->text = text.empty() ? "データがありません" : text;
    // With an empty address, ShowPicture hides the sprite and loads nothing.
    co_await ShowPicture(iconRequest_, std::move(icon), _skillSprite);
}

void SkillPopup::SetController(std::string name) {
    // The old binding is released first. The name has to be set before the new one, because
    // OnController reads it.
    OffController();
    _controllerName = std::move(name);
    BindController();
}

void SkillPopup::OnController() {
    if (_controllerName.empty()) return;
    _controllerData = ControllerData::New(KeyGuideType::None, _controllerName);
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _backButton,
                                       &_backButton->object());
    _controllerData->SetFinished();
}

}
