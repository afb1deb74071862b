#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/assets/Assets.h"
#include "game/core/MenuSceneBase.h"
#include "game/menus/gacha/GachaHints.h"
#include "game/menus/gacha/GachaResultData.h"
#include "game/world/FacialBlender.h"
#include "game/world/FacialDataList.h"

namespace engine {
class SequencePlayer;
}

namespace solvane {

class CustomButton;
class GachaBikeLightGroup;
class GachaMoveBackground;
class GachaMoveNameTag;
class ModelStage;
class StylePreview;
class TextAppearFade;

// Plays the animation of a gacha draw, which presents the drawn styles one after the other. When this scene
// has closed, the gacha menu lists the styles.
//
// The animation is a series of camera shots: templates named "Gacha_<flow>_<pattern>", each with a sequence.
// A tap skips to the next shot, and `_skip_button` skips the whole animation.
class GachaPerformanceMenuScene final : public MenuSceneBase {
public:
    struct InitParameter final : MenuSceneInitParameter {
        explicit InitParameter(GachaResultData gacha_result_data)
            : _gacha_result_data(std::move(gacha_result_data)) {}
        GachaResultData _gacha_result_data;
    };

    std::vector<GachaHints::RatioData> _ratio_data_list;
    // The parent of the animation's camera shots.
    Ref<SceneObject> _sequence_root;
    // Covers the screen. A tap skips to the next camera shot of the animation.
    Ref<CustomButton> _any_input_button;
    Ref<CustomButton> _skip_button;
    // Shows the characters of the drawn styles, one after the other.
    Ref<StylePreview> _preview;
    AssetRef<Battle::BattleFaceEmotion> _face_emotion_data_ref;
    Ref<GachaMoveBackground> _move_background;
    Ref<GachaMoveNameTag> _name_tag;
    // Contains the text with which a character introduces themselves, if the drawn style has the rarity UR.
    Ref<SceneObject> _flow_9_1;
    Ref<TextAppearFade> _flow_9_1_text_appear_fade;
    // A white flash that hides the change from one character to the next.
    Ref<UISimpleAnimationPlayer> _flash;

protected:
    Task<> Begin() override;
    void OnFrame() override;
    void OnRemove() override;

private:
    using StyleResultData = GachaResultData::StyleResultData;

    Task<> Load();
    void AddShot(const std::string& key);
    void SetControllerData();

    Task<> Perform();
    // Plays the sequence `key`, in which the lights show the rarities in `lights`. Returns when the sequence
    // has ended or the player taps. Throws Cancelled if the player skips the whole animation.
    Task<> Play(std::string key, std::vector<int> lights = {});
    void Show(const std::string& key, const std::vector<int>& lights);
    ModelStage& stage() const;
    Task<> Reveal(size_t number);
    Task<> LoadCharacter(int style_id);
    void ShowFace(int style_id);
    Task<> Introduce(StyleResultData drawn, int rarity);
    static void PlaySound(const std::string& cue);

    std::vector<StyleResultData> drawnStyles_;
    std::vector<int> rarities_;
    std::optional<GachaHints> hints_;
    SceneHandle field_;
    // The camera shot that is visible now.
    Ref<SceneObject> shot_;
    Own<FacialBlender> face_;
    bool is_tapped_ = false;
    std::stop_source skipSource_;
};

}
