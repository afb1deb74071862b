#pragma once

#include "game/core/MenuPage.h"
#include "game/data/MasterTable.h"
#include "game/net/api/MissionAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class TitleIcon;
struct HonourMasterData;

struct ProfileTitleData {
    MasterRow<HonourMasterData> _honour_master_data;
    // Whether this is the title that other players see.
    bool _is_setting = false;
    bool _is_possession = false;
    // Whether the title and the way to earn it are shown. If not, the title is secret.
    bool _isCondition = false;
};

class ProfileMenuTitleSelectCell final : public ItemCell<ProfileTitleData> {
public:
    Ref<TitleIcon> _title_icon;
    Ref<SceneObject> _setting_image;

    void Show(const ProfileTitleData& title) override;
};

// The page where the player chooses one of the earned titles, and sees how to earn the missing titles.
class ProfileMenuTitleChange final : public MenuPage {
public:
    static constexpr int TITLE_ICON_LAYOUT_NUM = 3;

    Ref<ItemList<ProfileTitleData>> _title_scroll_view;
    Ref<CustomButton> _decision_button;
    // The current title, and the selected one.
    Ref<TitleIcon> _setting_title, _select_title;
    Ref<Label> _conditions_text, _progress_label, _title_num_label;
    // The player's progress towards the selected title; hidden for secret titles.
    Ref<SceneObject> _progress;
    Ref<Image> _progress_fill;
    Color _full_color = Color(1), _part_color = Color(1);
    Ref<SceneObject> _badgeImage;

    // Returns nullopt if the player keeps the old title.
    Task<std::optional<int>> Choose(int title_id);

private:
    void SetupButtons();
    std::vector<ProfileTitleData> MakeTitles(int title_id) const;
    ProfileTitleData MakeTitle(int id, bool is_setting) const;
    const ClientAPI::MissionData* MissionOf(int challenge_id) const;
    void SetTitleSelected(const ProfileTitleData& title);
    void SetProgress(const ProfileTitleData& title);

    std::vector<ClientAPI::MissionData> _titleMission;
    bool isOk = false;
};

}
