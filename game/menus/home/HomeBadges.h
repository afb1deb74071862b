#pragma once

#include "engine/async/Latest.h"
#include "game/ui/Badge.h"

namespace solvane {

// The marks on the home's buttons, which tell where something new waits.
class HomeBadges final : public Behaviour {
public:
    Ref<BadgeButton> info, present, mission, subMenu, questList, content, mainStory;
    // Has three: new ones, marked ones and free draws.
    Ref<BadgeButton> gacha;
    Ref<BadgeButton> shop, gemShop;
    // These three stand in a group of their own, whose button shows that one of them has a mark.
    Ref<BadgeButton> member, style, equip, partyUpgrade;

    // Asks the server first. A newer call takes over.
    void SetButtonBadge() { Refresh().Forget(); }
    void SetButtonBadgeInactive();

protected:
    void OnCreate() override;
    void OnRemove() override { refresh_.Clear(); }

private:
    Task<> Refresh();
    // Once the server was asked.
    void ShowMarks();
    void ShowServerMarks();
    void ShowOwnMarks();

    Latest refresh_;
    bool is_asked_ = false;
};

}
