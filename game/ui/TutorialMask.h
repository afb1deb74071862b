#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/GuardLayerImage.h"

namespace solvane {

// Points at what the player is to use, from above or below.
class TutorialArrow final : public Behaviour {
public:
    // Turned to point up or down.
    Ref<SceneObject> _arrowRectTransform;

    void SetArrowDirection(bool isDown);
    // Next to a box, which is measured from the upper left corner of the arrow's parent.
    void SetPostion(bool isDown, const Box& box, glm::vec2 offset);
};

// Dims the screen around the control that the player is to use, and says what to do.
class TutorialMask final : public Behaviour {
public:
    static constexpr const char* CONTROLLER_NAME = "TutorialMask";

    // The dark, as a whole: around a control, or over everything.
    Ref<SceneObject> _mask;
    Ref<GuardLayerImage> _unmask;
    Ref<Image> _dark;
    // The control's key, which hangs over its edge, and would be dark there.
    Ref<Image> _key;
    Ref<CanvasGroup> _canvasGroup;
    // The message with its background.
    Ref<Rect> _message;
    Ref<CustomRichText> _label;
    Ref<TutorialArrow> _arrow;
    // Invites to tap.
    Ref<Image> _messageArrow;
    // Takes taps on the whole screen, apart from the hole.
    Ref<CustomButton> _button;

    void Initialize();
    void ResetTutorial();
    void Hide();
    // Opens the hole at a control, and lets taps through or not.
    void SetUnmask(Ref<Rect> target, bool enabled);
    void SetUnmaskRaycastFilter(bool enabled) { lets_ = enabled; }
    // Players with a gamepad get the second text, if there is one.
    void SetText(std::string text, std::string controllerText = "");
    // At the hole; it follows it.
    void SetArrow(bool enabled, bool isDown, glm::vec2 offset);
    // At a control of its own, beside it or at its middle.
    void SetArrowTarget(Ref<Rect> target, bool atMiddle);
    void SetButton(bool enabled);
    void SetMessageArrow(bool enabled) { _messageArrow->SetEnabled(enabled); }
    void SetMask(bool enabled) { _mask->SetActive(enabled); }
    void SetAlpha(float alpha) { _canvasGroup->alpha = alpha; }
    // Runs once, with the next tap.
    void SetTapCallback(Callback<> callback) { _tapAction = std::move(callback); }
    void SetController();
    void ReleaseController();

    // A text of the table "Tutorial".
    void Say(const std::string& textKey);
    // Until the player has read such a text, and tapped anywhere. What it speaks of shows through the dark,
    // and can't be used yet.
    Task<> Explain(Ref<Rect> subject, std::string textKey);
    // Until he has pressed that button, the only one that he can use. A text of the same table may say why;
    // it lies over that control where the middle of the screen has to be seen.
    Task<> Demand(Ref<CustomButton> button, std::string textKey = "", Ref<Rect> textPlace = nullptr);

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnRemove() override {
        HoldList(nullptr);
        ReleaseController();
    }

private:
    // What a control covers, from the upper left corner of this layer.
    Box BoxOf(const Ref<Rect>& target) const;
    // How much of other controls lies there.
    float CoveredAt(const Box& place) const;
    // For the arrow, which is to hide as little as it can of what is beside the control.
    bool HasRoomAbove() const;
    void ShowKey();
    void Arrange();
    // A swipe would take the control in the hole out of view, and then nothing could be pressed.
    void HoldList(const Ref<ScrollView>& list);

    Ref<Rect> target_, arrowTarget_, messagePlace_;
    Ref<ScrollView> heldList_;
    glm::vec2 messageSize_ = {0, 0};
    bool lets_ = false;
    bool arrowIsDown_ = true;
    bool arrowAtMiddle_ = false;
    glm::vec2 arrowOffset_ = {0, 0};
    Callback<> _tapAction;
};

}
