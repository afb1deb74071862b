#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// The game's label: it fits its text to its area in one step, and its outline can follow a button's tint.
class CustomRichText : public Label {
public:
    // Pictures within its texts come from the common atlas until it is given others.
    CustomRichText();

    // Buttons that tint the label also fade its outline to their colour.
    bool _crossFadeOutlineColor = false;

    void SetFitText(std::string newText);
    // Up or down between the smallest and the largest size; gives the size.
    float FitFontSize();
    void CrossFade(Color tint, float seconds) override;
    void StartOutlineColorTween(Color start, Color target, float seconds);
    void SetOutlineColor(Color color) { outlineColor = color; }

protected:
    void OnFrame() override;

private:
    struct Fade {
        Color start, target;
        float seconds, elapsed = 0;
    };
    std::optional<Fade> _outlineColorTween;
};

struct RichTextExtension {
    // The size at which the text fits its area, times `scale`; 0 when there is nothing to fit.
    static float FitFontSize(Label& label, float scale, float maxSize);
};

struct RichTextUtility {
    // All get the size at which the longest text fits.
    static void FitsAllFontSize(const std::vector<Ref<Label>>& labels, float scale, float maxSize);
};

}
