#pragma once

#include "game/core/LocalizeManager.h"
#include "game/menus/options/OptionControls.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

class OptionMenuScene;

// A panel of the options. It shows the player's settings anew whenever it is entered, and whatever he changes
// counts and is saved at once.
class SettingBase : public Behaviour {
public:
    virtual void Initialize() = 0;
    virtual void Reset() = 0;
    // The text that asks before that.
    virtual const char* ResetQuestion() const = 0;
    // What gamepad and keyboard do here.
    virtual KeyGuideType Guide() const = 0;
    // Where the frame of gamepad and keyboard begins.
    virtual Ref<Control> First() const { return object().GetInChildren<Control>(); }

protected:
    OptionMenuScene& menu() const;
    static std::string Text(const std::string& key) {
        return LocalizeManager::instance()->GetLocalizedString("OptionMenu", key);
    }
    static std::vector<std::string> Texts(const std::vector<std::string>& keys);
};

}
