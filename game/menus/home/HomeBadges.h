#pragma once

#include "engine/async/LatestRequest.h"
#include "game/ui/Badge.h"

namespace solvane {

// Updates the badges on the home screen's buttons, which tell the player where there is something new.
class HomeBadges final : public Behaviour {
public:
    Ref<BadgeButton> info, present, mission, subMenu, questList, content, mainStory;
    // Has three badges: for new gachas, for gacha tickets that the player can use, and for free draws.
    Ref<BadgeButton> gacha;
    Ref<BadgeButton> shop, gemShop;
    // `partyUpgrade` opens a group with the other three buttons, and has a badge if one of them has.
    Ref<BadgeButton> member, style, equip, partyUpgrade;

    // Asks the server what is new, and then updates all badges. A newer call replaces an older one.
    void SetButtonBadge() { Refresh().Forget(); }
    void SetButtonBadgeInactive();

protected:
    void OnCreate() override;
    void OnRemove() override { refresh_.Clear(); }

private:
    Task<> Refresh();
    // Updates all badges except `shop` and `mainStory`. Does nothing until Refresh has received the server's
    // replies.
    void UpdateBadges();
    // Updates the badges that depend on the reply to BadgeInfo::ConnectBadgeAPI: `present`, `gacha` and
    // `subMenu`.
    void UpdateServerBadges();
    // Updates the other badges: `info`, `mission`, `questList`, `content`,
    // `gemShop`, `member`, `style`, `equip` and `partyUpgrade`.
    void UpdateOtherBadges();

    LatestRequest refresh_;
    bool hasReplies_ = false;
};

}
