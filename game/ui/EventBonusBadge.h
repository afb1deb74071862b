#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// How much an event favours a style or a piece of equipment; stands on their icons.
class EventBonusBadge final : public Behaviour {
public:
    Ref<Image> _bonusIcon;
    Ref<CustomRichText> _bonusNumLabel, _bonusUpLabel;

    // In hundredths of a percent; 0 hides the badge.
    void SetData(int inValue, bool inUpText, const std::string& inIconPath);
    // Keeps the icon.
    void SetData(int inValue, bool inUpText);
    void LoadThumbnail(const std::string& inIconPath);

private:
    Latest _bonusIconHandle;
    std::string _bonusIconAddressableName;
};

}
