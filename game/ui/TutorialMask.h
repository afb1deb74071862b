#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/GuardLayerImage.h"

namespace solvane {

// The arrow that points at a control from above or below.
class TutorialArrow final : public Behaviour {
public:
    // The object that is flipped, so that the arrow points up or down.
    Ref<SceneObject> _arrowRectTransform;

    void SetArrowDirection(bool isDown);
    // Places an arrow that points down (`isDown`) above `box`, and an arrow that points up below `box`. The
    // position of `box` is relative to the upper left corner of the arrow's parent.
    void SetPostion(bool isDown, const Box& box, glm::vec2 offset);
};

// Dims the screen around the control that the player is to use, and says what to do.
class TutorialMask final : public Behaviour {
public:
    static constexpr const char* CONTROLLER_NAME = "TutorialMask";

    // The parent of the two graphics that dim the screen: `_unmask` has a hole at one control, and `_dark`
    // covers everything.
    Ref<SceneObject> _mask;
    Ref<GuardLayerImage> _unmask;
    Ref<Image> _dark;
    // The icon of the key that presses the control in the hole, drawn above the mask. The control itself has
    // the same icon, but the mask may dim a part of that icon.
    Ref<Image> _key;
    Ref<CanvasGroup> _canvasGroup;
    // The message with its background.
    Ref<Rect> _message;
    Ref<CustomRichText> _label;
    Ref<TutorialArrow> _arrow;
    // The arrow in a corner of the message. It tells the player to tap the screen, or to press the key that
    // is shown beside it.
    Ref<Image> _messageArrow;
    // Receives taps on the whole screen, except in a hole that lets taps through.
    Ref<CustomButton> _button;

    void Initialize();
    void ResetTutorial();
    void Hide();
    // Opens a hole in the dimmed area at a control. With `enabled`, taps pass through the hole.
    void SetUnmask(Ref<Rect> target, bool enabled);
    void SetUnmaskRaycastFilter(bool enabled) { letsTapsThrough_ = enabled; }
    // While the player uses gamepad or keyboard, `controllerText` is shown, unless it is empty.
    void SetText(std::string text, std::string controllerText = "");
    // Shows or hides the arrow at the hole. The arrow moves along with the hole.
    void SetArrow(bool enabled, bool isDown, glm::vec2 offset);
    // Sets the control at which the arrow points; null stands for the control in the hole. The arrow points
    // at the control's edge, or with `atMiddle` at its middle.
    void SetArrowTarget(Ref<Rect> target, bool atMiddle);
    void SetButton(bool enabled);
    void SetMessageArrow(bool enabled) { _messageArrow->object().SetActive(enabled); }
    void SetMask(bool enabled) { _mask->SetActive(enabled); }
    void SetAlpha(float alpha) { _canvasGroup->alpha = alpha; }
    // The callback runs once, at the next tap.
    void SetTapCallback(Callback<> callback) { _tapAction = std::move(callback); }
    void SetController();
    void ReleaseController();

    // Shows a text of the table "Tutorial".
    void Say(const std::string& textKey);
    // Shows a text of the table "Tutorial" until the player taps anywhere. `subject` isn't dimmed meanwhile,
    // but can't be used.
    Task<> Explain(Ref<Rect> subject, std::string textKey);
    // Waits until the player has pressed `button`, the only control that can be used meanwhile. If `textKey`
    // isn't empty, shows that text of the table "Tutorial": at `textPlace` if that is given, otherwise in the
    // upper or lower part of the screen, away from the button.
    Task<> WaitForPress(Ref<CustomButton> button, std::string textKey = "", Ref<Rect> textPlace = nullptr);

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnRemove() override {
        LockList(nullptr);
        ReleaseController();
    }

private:
    // The area that a control covers, measured from the upper left corner of this object. Without a visible
    // control, an empty box in the middle.
    Box BoxOf(const Ref<Rect>& target) const;
    // The total area of other controls that an arrow at `place` would cover.
    float CoveredAt(const Box& place) const;
    // Whether above the control is a better place for the arrow than below. A place is good if the arrow fits
    // on the screen there and covers little of other controls.
    bool IsBetterAbove() const;
    void ShowText();
    void ShowKey();
    void Arrange();
    // Disables scrolling of `list`, because a swipe could move the control in the hole out of view. Enables
    // scrolling again for the list of the previous call.
    void LockList(const Ref<ScrollView>& list);

    std::string text_, controllerText_;
    Ref<Rect> target_, arrowTarget_, messagePlace_;
    Ref<ScrollView> lockedList_;
    glm::vec2 messageSize_ = {0, 0};
    bool letsTapsThrough_ = false;
    bool arrowIsDown_ = true;
    bool arrowAtMiddle_ = false;
    glm::vec2 arrowOffset_ = {0, 0};
    Callback<> _tapAction;
};

}
