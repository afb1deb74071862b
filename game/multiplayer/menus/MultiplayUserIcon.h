#pragma once

#include "game/ui/StyleIcon.h"

namespace solvane {

// The icon of a place in a co-op team: the member's style, with a mark on the leader, or an empty place.
class MultiplayUserIcon final : public Behaviour {
public:
    Ref<Image> empty_image, leader_image;
    Ref<StyleIcon> style_icon;

    void SetUserInfo(int in_style_id, bool in_is_leader);
    void SetEmpty();
};

}
