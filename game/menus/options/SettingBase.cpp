/*
 * Lets a settings panel reach the options menu that contains it, and turns text keys into
 * localized texts in the same order.
 */
#include "game/menus/options/SettingBase.h"

#include "game/menus/options/OptionMenuScene.h"

namespace solvane {

OptionMenuScene& SettingBase::menu() const { return *object().GetInParents<OptionMenuScene>(); }

std::vector<std::string> SettingBase::Texts(const std::vector<std::string>& keys) {
    std::vector<std::string> texts;
    for (auto& key : keys)
        texts.push_back(Text(key));
    return texts;
}

}
