#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// A badge on the icon of a style or a piece of equipment: its bonus in an event.
class EventBonusBadge final : public Behaviour {
public:
    Ref<Image> _bonusIcon;
    Ref<CustomRichText> _bonusNumLabel, _bonusUpLabel;

    // `inValue` is in hundredths of a percent; 0 hides the badge.
    void SetData(int inValue, bool inUpText, const std::string& inIconPath);
    // Leaves the badge's icon as it is.
    void SetData(int inValue, bool inUpText);
    void LoadThumbnail(const std::string& inIconPath);

private:
    LatestRequest _bonusIconHandle;
    std::string _bonusIconAddressableName;
};

}
