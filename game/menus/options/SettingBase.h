#pragma once

#include "game/core/LocalizeManager.h"
#include "game/menus/options/OptionControls.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

class OptionMenuScene;

// A panel of the options menu. `Initialize` runs each time that the panel is shown. Changes are saved at
// once.
class SettingBase : public Behaviour {
public:
    virtual void Initialize() = 0;
    virtual void Reset() = 0;
    // Text key of the question that the menu asks before it resets this panel's settings.
    virtual const char* ResetQuestion() const = 0;
    // The button hints for this panel.
    virtual KeyGuideType Guide() const = 0;
    // The control that has the focus of gamepad and keyboard when the panel opens.
    virtual Ref<Control> First() const { return object().GetInChildren<Control>(); }

protected:
    OptionMenuScene& menu() const;
    static std::string Text(const std::string& key) {
        return LocalizeManager::instance()->GetLocalizedString("OptionMenu", key);
    }
    static std::vector<std::string> Texts(const std::vector<std::string>& keys);
};

}
