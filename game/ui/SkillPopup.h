#pragma once

#include "engine/assets/Assets.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct SkillParameter;

struct SkillPopupData : WindowInitDataBase {
    Callback<> openEvent, closeEvent, finishOpenEvent, finishCloseEvent;
};

// Shows what a skill or ability does.
class SkillPopup final : public WindowBase<SkillPopupData, PopupTransition> {
public:
    Ref<Label> _skillNameLabel, _skillTextLabel, _popupTitleLabel, _closeButtonLabel;
    Ref<Image> _skillSprite;
    Ref<CustomButton> _backButton, _backgroundButton;

    void Initialize(const SkillPopupData& data) override;
    Task<> SetData(std::optional<SkillParameter> parameter);
    // Lets gamepad and keyboard control the pop-up. `name` is the key of the pop-up's ControllerData.
    void SetController(std::string name);

protected:
    void OnCreate() override;
    void OnController() override;

private:
    SkillPopupData _initData;
    std::string _controllerName;
    LatestRequest iconRequest_;
};

// Shows a skill or ability until the player closes the pop-up. `controller` is the key of the pop-up's
// ControllerData.
Task<> ShowSkill(Ref<SceneObject> popups, SkillParameter skill, std::string controller);

}
