#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// The game's label. It can fit its text into its area, and its outline can follow a button's tint.
class CustomRichText : public Label {
public:
    // Pictures within the text come from the common atlas, unless `findSprite` is changed.
    CustomRichText();

    // Whether the label's outline also changes its colour when a button tints the label.
    bool _crossFadeOutlineColor = false;

    void SetFitText(std::string newText);
    // Fits the text into its area by changing the font size, between `minSize` and `maxSize`. Returns the
    // font size.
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
    // Finds the font size at which the text fits its area, and multiplies it by `scale`. Sets and returns the
    // result, which is at most `maxSize`. Returns 0 if there is nothing to fit.
    static float FitFontSize(Label& label, float scale, float maxSize);
};

struct RichTextUtility {
    // Gives all labels the font size at which the longest text fits.
    static void FitsAllFontSize(const std::vector<Ref<Label>>& labels, float scale, float maxSize);
};

}
