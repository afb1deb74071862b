#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/core/SoundManager.h"
#include "game/net/api/PlayerRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BattleReportData;
class ItemIcon;
class TeamConflictBattleReportUI;
class VersusFigure;

struct TeamConflictBattleResulWindowtData : WindowInitDataBase {
    // 1 for a victory, 2 for a defeat, 3 for a draw.
    int result = 1;
    // The text that says how the battle was decided.
    std::string reason;
    // The player's points after the battle, and how many the battle has added; negative if it has cost
    // points.
    int point = 0, add_point = 0;
    // The player's grade after the battle. Empty for battles without grades.
    std::string grade_name;
    Sprite grade_icon;
    // Whether any member of the player's party had a bonus from the event.
    bool has_bonus = false;
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costumes;
    std::vector<ClientAPI::InsItemData> reward_list;
    std::shared_ptr<BattleReportData> left_report_data, right_report_data;
};

// Shows the result of an auto battle and its rewards. Covers the whole screen until the player closes it.
class TeamConflictBattleResultUI final : public WindowBase<TeamConflictBattleResulWindowtData> {
public:
    // The music for one result: a jingle, and the music that follows it.
    struct BGMData {
        std::string jingle_cue_sheet_address, jingle_cue_name;
        std::string cue_sheet_address, cue_name;
        float fade_time = 1;
    };

    // Icons and music for the results, in the order victory, defeat, draw.
    std::vector<Ref<SceneObject>> result_icon_list;
    std::vector<BGMData> bgm_data;
    Ref<VersusFigure> figure;
    // Hides the battlefield behind the result, and gives the character in `figure` the lighting of menus.
    Ref<SceneObject> backdrop;
    Ref<Label> reason_text, point_text, add_point_text;
    std::vector<Ref<ItemIcon>> reward_icon_list;
    // Shown if there are no rewards.
    Ref<SceneObject> no_reward;
    Ref<CustomButton> report_button, next_button;
    Ref<SceneObject> pop_up_canvas;
    // These may be null.
    Ref<Image> rank_image;
    Ref<Label> rank_text;
    Ref<SceneObject> bonus_object;
    // Seconds during which the points count up; 0 shows them at once.
    float increment_score_time = 0;

    // Shows the result until the player has closed it.
    Task<> Show(TeamConflictBattleResulWindowtData in_data, Callback<> in_opened);

protected:
    void OnCreate() override;
    void OnController() override;
    void OnRemove() override;

private:
    void Fill();
    Task<> Count();
    Task<> PlayMusic(BGMData data);
    void Report();

    TeamConflictBattleResulWindowtData data;
    Ref<TeamConflictBattleReportUI> report;
    SoundPlayer jingle_player;
    TaskSource<> when_closed;
};

}
