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

// Plays a draw, from the first hint of what it brings to the last style. The gacha menu visits it with what
// was drawn, and goes on with the result when it has closed.
//
// It is a row of shots, which are templates "Gacha_<flow>_<pattern>" with a sequence. A tap leads to the next
// one, and a button to the end.
class GachaPerformanceMenuScene final : public MenuSceneBase {
public:
    struct InitParameter final : MenuSceneInitParameter {
        explicit InitParameter(GachaResultData gacha_result_data)
            : _gacha_result_data(std::move(gacha_result_data)) {}
        GachaResultData _gacha_result_data;
    };

    std::vector<GachaHints::RatioData> _ratio_data_list;
    // Where the shots stand.
    Ref<SceneObject> _sequence_root;
    // Covers the screen.
    Ref<CustomButton> _any_input_button;
    Ref<CustomButton> _skip_button;
    // Everybody who was drawn stands here, one after the other.
    Ref<StylePreview> _preview;
    AssetRef<Battle::BattleFaceEmotion> _face_emotion_data_ref;
    Ref<GachaMoveBackground> _move_background;
    Ref<GachaMoveNameTag> _name_tag;
    // What a UR style says at first, with all that stands there meanwhile.
    Ref<SceneObject> _flow_9_1;
    Ref<TextAppearFade> _flow_9_1_text_appear_fade;
    // White, while somebody comes.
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
    // Shows one with its lights in these rarities, until the player wants to go on or it is over.
    Task<> Play(std::string key, std::vector<int> lights = {});
    void Show(const std::string& key, const std::vector<int>& lights);
    ModelStage& stage() const;
    Task<> Reveal(size_t number);
    Task<> Come(int style_id);
    void ShowFace(int style_id);
    Task<> Introduce(StyleResultData drawn, int rarity);
    static void Sound(const std::string& cue);

    std::vector<StyleResultData> drawn_;
    std::vector<int> rarities_;
    std::optional<GachaHints> hints_;
    SceneHandle field_;
    // What is seen now.
    Ref<SceneObject> shot_;
    Own<FacialBlender> face_;
    bool is_tapped_ = false;
    std::stop_source skip_;
};

}
