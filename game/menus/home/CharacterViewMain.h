#pragma once

#include "engine/async/LatestRequest.h"
#include "game/menus/home/CharacterViewBase.h"

namespace solvane {

class CustomButton;
class SimpleTextTyper;
class UISimpleAnimationPlayer;
class VoicePlayer;
struct HomeTalkMasterData;

// The character in the middle of the home screen. It greets the player, speaks from time to time, and reacts
// to a tap.
class CharacterViewMain final : public CharacterViewBase {
public:
    Ref<SceneObject> _talk_window;
    Ref<UISimpleAnimationPlayer> _talk_window_anim_player;
    Ref<SimpleTextTyper> _text_typer;
    // A button over the character, which receives taps on the character.
    Ref<CustomButton> _talk_button;

    void Initialize(GetCharacterFacialData in_get_character_facial_data,
                    float in_blend_out_normalized_time) override;
    void Update(float in_delta_time) override;
    void Release() override;
    void ClearData() override;

    void AddClickTalkButtonAction(Callback<> in_action);
    void OnClick();
    void Continue();
    // Makes the character stand still when it has finished speaking, or with `in_is_force_stop` at once.
    void Stop(bool in_is_force_stop);

    // Returns the time of day as it is written in the text ids of greetings, such as "MORNING".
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

    // The texts that the character can say. The greeting comes first, if there is one.
    std::vector<MasterRow<HomeTalkMasterData>> _home_talk_master_data_list;
    // The index of the next text in `_home_talk_master_data_list`.
    int _home_talk_master_data_index = 0;
    Cycler _talk_cycler;
    // Some texts have two motions. Starts the second motion `motion_wait` seconds after the first.
    Cycler _motion_wait_cycler;
    Own<VoicePlayer> _voice_player;
    LatestRequest textRequest_;
    double push_lasttime = 0;
};

}
