#pragma once

#include "game/ui/StyleIcon.h"

namespace solvane {

// A place in a co-op team: whom its member brings, and whether he leads it; or nobody.
class MultiplayUserIcon final : public Behaviour {
public:
    Ref<Image> empty_image, leader_image;
    Ref<StyleIcon> style_icon;

    void SetUserInfo(int in_style_id, bool in_is_leader);
    void SetEmpty();
};

}
