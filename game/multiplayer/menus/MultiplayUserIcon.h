#pragma once

#include "game/ui/StyleIcon.h"

namespace solvane {

// Shows one place in a co-op team: the icon of the member's character style, with a mark if the member is the
// leader. An empty place has its own image.
class MultiplayUserIcon final : public Behaviour {
public:
    Ref<Image> empty_image, leader_image;
    Ref<StyleIcon> style_icon;

    void SetUserInfo(int in_style_id, bool in_is_leader);
    void SetEmpty();
};

}
