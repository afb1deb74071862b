#pragma once

#include "engine/async/Latest.h"
#include "game/menus/home/CharacterViewBase.h"

namespace solvane {

class CustomButton;
class SimpleTextTyper;
class UISimpleAnimationPlayer;
class VoicePlayer;
struct HomeTalkMasterData;

// The one in the middle, who greets the player, says something now and then, and answers when he is tapped.
class CharacterViewMain final : public CharacterViewBase {
public:
    Ref<SceneObject> _talk_window;
    Ref<UISimpleAnimationPlayer> _talk_window_anim_player;
    Ref<SimpleTextTyper> _text_typer;
    // Lies over him.
    Ref<CustomButton> _talk_button;

    void Initialize(GetCharacterFacialData in_get_character_facial_data,
                    float in_blend_out_normalized_time) override;
    void Update(float in_delta_time) override;
    void Release() override;
    void ClearData() override;

    void AddClickTalkButtonAction(Callback<> in_action);
    void OnClick();
    void Continue();
    // He ends what he says, unless he is forced to break off.
    void Stop(bool in_is_force_stop);

    // The player's hour, as it stands in the keys of its greetings.
    static std::string_view GetTimeZone();

private:
    void PlayLoopIdleMotion() override;
    void OnCreatedModel(const StyleMasterData& in_style_master_data) override;
    std::vector<int> GetFaceIdList() const override;
    std::vector<MotionPlayer::MotionInfo> GetMotionInfoList() const override;
    void DoOperation() override;
    bool CheckCanOperation() const override;

    void SetHomeTalkMaster(const StyleMasterData& in_style_master_data, std::string_view in_time_zone);
    void LoadVoices(int in_character_id);
    void SetTalkCycle();
    void ContinueTalkCycle();
    bool IsActing() const;

    void OnTalkButtonClick();
    void OpenTalkWindow();
    Task<> TypeText(std::string in_text_id);
    void PlayTalkMotion(const HomeTalkMasterData& in_talk);
    void OnFinishedTalkMotion();
    void CloseTalkWindow();
    void OnCloseWindow();

    // The greeting stands at its beginning, if there is one.
    std::vector<MasterRow<HomeTalkMasterData>> _home_talk_master_data_list;
    // Of what is said next.
    int _home_talk_master_data_index = 0;
    Cycler _talk_cycler;
    // Until a talk's second motion.
    Cycler _motion_wait_cycler;
    Own<VoicePlayer> _voice_player;
    Latest text_;
    double push_lasttime = 0;
};

}
