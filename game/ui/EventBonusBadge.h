#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// A badge on the icon of a style or a piece of equipment. Shows the bonus that the style or piece gives in an
// event.
class EventBonusBadge final : public Behaviour {
public:
    Ref<Image> _bonusIcon;
    Ref<CustomRichText> _bonusNumLabel, _bonusUpLabel;

    // Shows the bonus `inValue`, in hundredths of a percent, followed by "%UP" if `inUpText` is set and by
    // "%" otherwise. 0 hides the badge.
    void SetData(int inValue, bool inUpText, const std::string& inIconPath);
    // The same, but keeps the badge's icon.
    void SetData(int inValue, bool inUpText);
    void LoadThumbnail(const std::string& inIconPath);

private:
    LatestRequest _bonusIconHandle;
    std::string _bonusIconAddressableName;
};

}
