#pragma once

#include "engine/async/LatestRequest.h"
#include "game/ui/Badge.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct MenuTutorial;

// One of the content menu's entries.
class HomeContentListButtonCell final : public Behaviour {
public:
    // The number of each enumerator is also the number of the entry's icon.
    enum class Content { None, DailyQuest, TeamConflict, Arena, MultiPlay };
    struct Data {
        Content content = Content::None;
        Callback<> content_badge_button_event;
        std::string name_text, description_text, lock_text;
        bool has_badge = false;
        bool is_campaign = false;
        // The tutorial that introduces the entry. The entry is locked until this tutorial can begin. Null for
        // an entry that is never locked.
        const MenuTutorial* tutorial = nullptr;
    };

    Ref<BadgeButton> _content_badge_button;
    Ref<Label> _name_label, _description_label;
    Ref<SceneObject> _campaign_base, _time_limit_base;
    Ref<Label> _campaign_info_label, _time_limit_label;
    Ref<Image> _button_icon;
    Ref<UISimpleAnimationPlayer> _open_animation;
    Ref<Label> _content_lock_label;
    Ref<CanvasGroup> _content_lock_canvas_group;

    void SetData(std::shared_ptr<const Data> data);
    void UpdateBadge();

protected:
    void OnCreate() override;

private:
    void SetTimeLimit();
    Task<> SetButtonContestRelease();

    std::shared_ptr<const Data> _data;
    LatestRequest _iconRequest;
};

}
