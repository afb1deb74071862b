#pragma once

#include "game/input/ControllerData.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/MenuCursor.h"
#include "game/ui/PopupBase.h"

namespace solvane {

// How a state of the title flow hears a pop-up's buttons; what is given later replaces what was there.
struct SetUpButtoneEvent {
    virtual void SetUpButtonEvent(Callback<> okEvent, Callback<> canselEvent, Callback<> otherEvent = {}) = 0;
};

// What the windows of the title flow share. Each has one record of how the gamepad and keyboard drive it:
//
//     void ItemPopup::OnController() {
//         SetControllerData(KeyGuideType::None, FullClassName(*this));
//         SetOkCancel(_okButton, _canselButton);
//         _controllerData->SetFinished();
//     }
class TitleWindow : public PopupTransition, public MenuCursor {
public:
    void InitiControllerData() { OnController(); }
    void ClearControllerData() { OffController(); }

protected:
    using UICommonType = ControllerData::UICommonType;

    // A new record in place of the old one; inputs are bound to it next.
    void SetControllerData(KeyGuideType key_guide_type, std::string controller_key);
    void SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel);
    // The directions move the cursor, and Decide uses what it is on. Without columns the items follow each
    // other in both directions.
    void SetMenu(Items items);
};

template <class T> class TitleWindowBase : public TitleWindow {
public:
    virtual void Initialize(const T& data) {}
};

// A window of that template, initialised and hidden.
template <class Window, class InitData>
Task<Ref<Window>> CreatePopup(std::string name, Ref<SceneObject> parent, InitData data) {
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(name, parent);
    Ref<Window> window = made ? made->Get<Window>() : nullptr;
    if (!window) {
        SceneObject::Remove(made.Get());
        throw Error("指定されたプレハブにポップアップが設定されていません:{}", name);
    }
    window->Initialize(data);
    made->SetActive(false);
    co_return window;
}

}
