/*
 * Fits text to its area and fades a label's outline together with its tint. The fits measure the
 * text once, so they must run again when the text or the area changes. CrossFade starts the
 * outline fade, and OnFrame advances it to its end.
 */
#include "game/ui/CustomRichText.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/core/UIManager.h"

namespace solvane {

CustomRichText::CustomRichText() {
    findSprite = [](std::string_view name) {
        auto ui = UIManager::instance();
        return ui ? ui->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, std::string(name)) : Sprite();
    };
}

void CustomRichText::SetFitText(std::string newText) {
    text = std::move(newText);
    FitFontSize();
}

float CustomRichText::FitFontSize() {
    autoSize = false;
    glm::vec2 own = TextSize(), area = rect().ActualSize();
    // Empty text or an empty area keeps the old size and would otherwise divide by zero. Text of
    // 200x50 at size 40 in an area of 100x50 gets size 20, within the limits.
    if (own.x > 0 && own.y > 0 && area.x > 0 && area.y > 0)
        fontSize = std::max(std::min(fontSize * std::min(area.x / own.x, area.y / own.y), maxSize), minSize);
    return fontSize;
}

void CustomRichText::CrossFade(Color tint, float seconds) {
    Label::CrossFade(tint, seconds);
    if (_crossFadeOutlineColor && outlineColor != tint) StartOutlineColorTween(outlineColor, tint, seconds);
}

void CustomRichText::StartOutlineColorTween(Color start, Color target, float seconds) {
    _outlineColorTween.reset();
    // Zero seconds must not reach OnFrame, which divides by them.
    if (IsActive() && seconds > 0)
        _outlineColorTween = {start, target, seconds};
    else
        SetOutlineColor(target);
}

void CustomRichText::OnFrame() {
    if (!_outlineColorTween) return;
    Fade& fade = *_outlineColorTween;
    fade.elapsed += Time::UnscaledDelta();
    SetOutlineColor(glm::mix(fade.start, fade.target, std::min(fade.elapsed / fade.seconds, 1.0f)));
    // `fade` refers into the optional, so the reset comes last.
    if (fade.elapsed >= fade.seconds) _outlineColorTween.reset();
}

float RichTextExtension::FitFontSize(Label& label, float scale, float maxSize) {
    label.autoSize = false;
    // Measuring at size 1 gives the extent per unit of font size. With 5x1 in an area of 100x40
    // and a scale of 0.9, the size is 0.9 / 0.05 = 18.
    label.fontSize = 1;
    glm::vec2 own = label.TextSize(), area = label.rect().ActualSize();
    if (label.text.empty() || own.y <= 0 || area.x <= 0 || area.y <= 0) return 0;
    return label.fontSize = std::min(maxSize, scale / std::max(own.x / area.x, own.y / area.y));
}

void RichTextUtility::FitsAllFontSize(const std::vector<Ref<Label>>& labels, float scale, float maxSize) {
    Ref<Label> longest;
    int length = 0;
    for (auto& label : labels)
        if (int its = Length(label->text); its > length) {
            longest = label;
            length = its;
        }
    // If every text has length 0, all labels get size 1.
    float size = longest ? RichTextExtension::FitFontSize(*longest, scale, maxSize) : 1;
    for (auto& label : labels) {
        label->autoSize = false;
        label->fontSize = size;
    }
}

}
