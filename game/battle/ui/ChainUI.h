#pragma once

#include "engine/animation/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

// The HUD's display of a chain of hits: their number, and the buffs for them.
namespace solvane::Battle {

// A part of the display for a chain of hits, such as the number of hits.
class IChainUI {
public:
    virtual ~IChainUI() = default;
    // Called by the animation of this part of the display, at the moment when the part should show its new
    // contents.
    virtual void CallAction() = 0;
};

// Marks the moment in the animation's sequence at which an IChainUI changes its contents.
class ChainPlayableAsset final : public SequenceClip {
    void OnBegin(const Ref<Object>& target) override {
        if (auto shown = target.As<IChainUI>()) shown->CallAction();
    }
};

// Plays a sound of the battle's cue sheet at a moment of the chain counter's animation.
class ChainCue final : public SequenceClip {
public:
    std::string cue_name;

private:
    void OnBegin(const Ref<Object>& target) override;
};

// Shows the number of hits.
class ChainNum final : public Behaviour, public IChainUI {
public:
    // Set by the object's template in content/: the digits, beginning with the last one; the sprites for 0 to
    // 9; and the animation for a new number.
    std::vector<Ref<Image>> num_list;
    std::vector<Sprite> num_sprite_list;
    Ref<SequencePlayer> count_up_anim;
    // The caption beside the number, shown from the first hit on.
    Ref<SceneObject> title;

    // Changes the shown number to `in_count` with an animation. If an earlier call's animation is still
    // running, this call ends at once, and the earlier call goes on until `in_count` is shown.
    Task<> CountUp(int in_count);
    void CallAction() override;

private:
    int current_count = 0, next_count = 0;
    bool is_counting = false;
};

// Shows the buff that the chain of hits gives to all members of the party.
class ChainBuffUI final : public Behaviour {
public:
    Ref<Image> icon;
    // `effect_text` lies over `text` as a highlight, and shows the same text.
    Ref<Label> text, effect_text;
    Ref<CanvasGroup> canvas_group;
    // The animations for appearing, changing and disappearing.
    Ref<SequencePlayer> first_anim, anim, fade_out_anim;

    void Show(Sprite in_icon, const std::string& in_text);
    void FadeOut();

protected:
    void OnCreate() override { canvas_group->alpha = 0; }

private:
    bool has_appeared = false;
};

// Shows the boost that some members get when the chain of hits reaches a new tier.
class ChainBoostUI final : public Behaviour, public IChainUI {
public:
    Ref<Image> icon;
    Ref<Label> count_text, buff_text;
    Ref<CanvasGroup> canvas_group;
    Ref<SequencePlayer> chain_boost_anim, chain_boost_fade_out_anim;

    // The task ends when the animation has ended.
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
