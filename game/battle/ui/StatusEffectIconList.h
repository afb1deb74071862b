#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// Shows the icons of a character's status effects, one for each kind. If there are too many icons for one
// page, it switches between pages.
class StatusEffectIconList final : public Behaviour {
public:
    // Set by the object's template in content/.
    std::vector<Ref<Image>> icon_slot_list;

    // Removes all icons. If later icons need several pages, each page is shown for `in_switch_time` seconds.
    void Initialized(float in_switch_time) {
        list_switch_time = in_switch_time;
        ResetIconList();
    }
    // Effects with the same icon are counted. The icon disappears with the last of them.
    void AddIcon(const std::string& in_icon_key);
    void RemoveIcon(const std::string& in_icon_key);
    void ResetIconList();
    void PlayableUpdate(float in_delta_time);

private:
    struct Icon {
        std::string address_name;
        AssetHandle<Picture> sprite_handle;
        int count = 0;
    };
    std::vector<Icon>::iterator Find(const std::string& icon_key);
    void ShowPage();

    std::vector<Icon> icon_list;
    float list_switch_time = 0, now_time = 0;
    size_t page = 0;
};

}
