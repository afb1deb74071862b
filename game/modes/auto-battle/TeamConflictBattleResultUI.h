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
    // 1 won, 2 lost, 3 a draw.
    int result = 1;
    // By what it was decided.
    std::string reason;
    // With what the battle has brought, or cost.
    int point = 0, add_point = 0;
    // Where the player stands with them; empty where there are no grades.
    std::string grade_name;
    Sprite grade_icon;
    // Somebody of his party was favoured by the event.
    bool has_bonus = false;
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costumes;
    std::vector<ClientAPI::InsItemData> reward_list;
    std::shared_ptr<BattleReportData> left_report_data, right_report_data;
};

// Who has won a battle that the player watched, and what it has brought him. It lies over everything, until
// he goes on.
class TeamConflictBattleResultUI final : public WindowBase<TeamConflictBattleResulWindowtData> {
public:
    // One for each result.
    struct BGMData {
        std::string jingle_cue_sheet_address, jingle_cue_name;
        std::string cue_sheet_address, cue_name;
        float fade_time = 1;
    };

    // Set by the template. Marks and music stand in the order of results.
    std::vector<Ref<SceneObject>> result_icon_list;
    std::vector<BGMData> bgm_data;
    Ref<VersusFigure> figure;
    // From then on it covers the battlefield, whose light doesn't reach him.
    Ref<SceneObject> backdrop;
    Ref<Label> reason_text, point_text, add_point_text;
    std::vector<Ref<ItemIcon>> reward_icon_list;
    // Instead of them.
    Ref<SceneObject> no_reward;
    Ref<CustomButton> report_button, next_button;
    Ref<SceneObject> pop_up_canvas;
    // Each may be missing.
    Ref<Image> rank_image;
    Ref<Label> rank_text;
    Ref<SceneObject> bonus_object;
    // Over which the points are counted up; 0 shows them at once.
    float increment_score_time = 0;

    // Ends once the player has seen all of it.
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
    TaskSource<> closed;
};

}
