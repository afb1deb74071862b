#pragma once

#include "engine/animation/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

// How many hits the players have dealt in a row, and what that brings them.
namespace solvane::Battle {

// Takes up what it is to show in the middle of its animation.
class IChainUI {
public:
    virtual ~IChainUI() = default;
    virtual void CallAction() = 0;
};

// That moment, on a sequence's track.
class ChainPlayableAsset final : public SequenceClip {
    void OnBegin(const Ref<Object>& target) override {
        if (auto shown = target.As<IChainUI>()) shown->CallAction();
    }
};

// What is heard of it, from the battle's own sheet.
class ChainCue final : public SequenceClip {
public:
    std::string cue_name;

private:
    void OnBegin(const Ref<Object>& target) override;
};

// The number.
class ChainNum final : public Behaviour, public IChainUI {
public:
    // Set by the template: digits from the ones on, the pictures of 0 to 9, and how it counts up.
    std::vector<Ref<Image>> num_list;
    std::vector<Sprite> num_sprite_list;
    Ref<SequencePlayer> count_up_anim;
    // Says what is counted, from the first hit on.
    Ref<SceneObject> title;

    // Until it shows this number, or a higher one that came meanwhile.
    Task<> CountUp(int in_count);
    void CallAction() override;

private:
    int current_count = 0, next_count = 0;
    bool is_counting = false;
};

// What lasts as long as the row of hits.
class ChainBuffUI final : public Behaviour {
public:
    Ref<Image> icon;
    // The second shines over the first.
    Ref<Label> text, effect_text;
    Ref<CanvasGroup> canvas_group;
    // How it appears, changes and goes.
    Ref<SequencePlayer> first_anim, anim, fade_out_anim;

    void Show(Sprite in_icon, const std::string& in_text);
    void FadeOut();

protected:
    void OnCreate() override { canvas_group->alpha = 0; }

private:
    bool has_appeared = false;
};

// What a round number brings besides, over all of it.
class ChainBoostUI final : public Behaviour, public IChainUI {
public:
    Ref<Image> icon;
    Ref<Label> count_text, buff_text;
    Ref<CanvasGroup> canvas_group;
    Ref<SequencePlayer> chain_boost_anim, chain_boost_fade_out_anim;

    // Until it stands there.
    Task<> Show(int in_count, Sprite in_icon, std::string in_text);
    void FadeOut();
    void CallAction() override;

protected:
    void OnCreate() override { canvas_group->alpha = 0; }

private:
    int next_count = 0;
    Sprite next_icon;
    std::string next_text;
};

class ChainUI final : public Behaviour {
public:
    Ref<ChainNum> chain_num;
    Ref<ChainBuffUI> chain_buff;
    Ref<ChainBoostUI> chain_boost;
    Ref<CanvasGroup> canvas_group;

    void SetVisible(bool is_visible) { canvas_group->alpha = is_visible ? 1 : 0; }
};

}
