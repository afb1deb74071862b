#pragma once

#include "engine/ui/Controls.h"
#include "game/input/InputDebounce.h"

namespace solvane {

class CarouselScroller;
class ControllerData;
class KeyGuideImage;

// Moves the focus of the gamepad and keyboard on a page, and shows a border around the focused control. The
// direction inputs move the focus to the next usable control on that side, and the input Decide presses the
// focused control. A text field takes the keyboard's letters as soon as it is focused.
class PageCursor final : public Behaviour {
public:
    // Binds the inputs of `data` that have no action yet: directions move the focus, and Decide presses the
    // focused control. A button that `data` has bound to Decide becomes the page's main button: the button
    // gets the focus first, and Decide can also press other controls.
    void BindInputs(ControllerData& data);
    void MoveTo(const Ref<Control>& control);
    // How the focus wraps around: with `Rows` from the end of a row to the beginning of the row, with
    // `Columns` from the last row to the first.
    enum class WrapAxis : uint8_t { Rows, Columns, Both };
    // Lets the focus wrap around among the controls of `part`. Moves in the wrapping directions then usually
    // don't leave `part`.
    void WrapAround(Ref<SceneObject> part, WrapAxis axis);
    // Whether a control of the page was focused before. When the page is used again, the focus returns to
    // that control.
    bool HasLastFocus() const { return bool(focused_); }
    // Whether the control has the focus, even if the border around the focused control is hidden because the
    // player uses neither keyboard nor gamepad.
    bool IsAt(const Ref<Control>& control) const { return focused_ == control; }
    // Moves the focus to the page's main button. If the player has just pressed Decide, Decide then does
    // nothing for a moment, so that a second press doesn't hit the main button. If the player has changed a
    // value (`has_changed`), such a pause from an earlier call ends.
    void ReturnToMainButton(bool has_changed = true);
    // Call this after a key has opened another tab: moves the focus from the tab bar to the tab's content.
    void LeaveTabs();
    // Focuses the control as soon as the control can be used. Does nothing if the player has moved the focus
    // by then, or if the page has a main button, which gets the focus instead.
    void FocusWhenUsable(const Ref<Control>& control) { pendingFocus_ = control; }
    // The focused control, or the focused cell of a list. Null while the page gets no input from gamepad or
    // keyboard, for example because a window is open above the page.
    const SceneObject* Focused() const { return hasInput_ && focused_ ? &PlaceOf(*focused_) : nullptr; }
    // Whether the focus is on `part` or one of its children, and was shown before this frame, so that the
    // player saw the focus before pressing a key.
    bool IsSeenIn(const SceneObject& part) const;

protected:
    void OnFrame() override;

private:
    static const SceneObject& PlaceOf(const Control& control);
    // The object's area on the screen.
    static Box AreaOf(const SceneObject& object);
    static glm::vec2 MiddleOf(const Control& control);
    // Whether a player could use the control now, if need be after scrolling there.
    static bool IsOffered(const Control& control);
    static bool IsOpenTab(const Control& control);
    static bool IsScrolledOut(const Control& control);
    std::vector<Ref<Control>> Controls() const;
    // Returns true if no control has been focused yet, or if the part of the page with the focused control is
    // hidden. Next() then chooses a control as on a new page.
    bool StartsAnew() const;
    // The control that gets the focus on a new page, or when the focused control can't be used any more.
    // Prefers controls in view, and chooses tabs and back buttons only in special cases.
    Ref<Control> Next() const;
    void Move(glm::vec2 way);
    // Returns the control that had the focus before the last sideways move, if `way` is the opposite
    // direction. Otherwise null.
    Ref<Control> ControlBefore(glm::vec2 way) const;
    // Returns the next control in the direction `way`, without wrapping around. Null if no control is there.
    Ref<Control> Ahead(glm::vec2 way) const;
    // Like Ahead, but stays in the part of the page that wraps around (see WrapAround): after the last
    // control comes the first. Null if the focus isn't in such a part, or if the part has no other control
    // in this direction.
    Ref<Control> Around(glm::vec2 way) const;
    void Press();
    // Ends the pause that ReturnToMainButton has started, in which the confirm key (Decide) does nothing.
    // Called when the player has moved the focus or changed a value.
    void EndDebounce();
    // Whether Decide works even while the focused control has no visible border. True if the player clicked
    // that control last, or if the page's main button covers the whole page or is the only button.
    bool IsEvident() const;
    // Moves the focus to the control that was clicked last, so that the keyboard continues there.
    void FollowClick();
    // Whether the confirm key (Decide) presses the page's main button. True if the focus is on the main
    // button, on a control that can't be pressed, or on a list whose `_decideButton` is the main button.
    bool DecidesForPage() const;
    // Called when the player has entered a text: begins typing in the next text field. After the last text
    // field, moves the focus to the page's main button, and presses the button unless the text is empty.
    void AcceptText(const std::string& text);
    // Keeps the focus on the text field in which the player types, and lets the arrow keys leave it. Returns
    // false if the player isn't typing.
    bool FollowTyping();
    void Show(bool scrolls = true);
    void Hide();

    Ref<Control> focused_, pendingFocus_;
    Ref<SceneObject> clicked_;
    Callback<const std::string&> acceptListener_;
    // The page's main button, and the image on it that shows the key for Decide.
    Ref<Control> mainButton_;
    Ref<KeyGuideImage> decideKey_;
    std::weak_ptr<ControllerData> data_;
    struct WrapPart {
        Ref<SceneObject> object;
        WrapAxis axis;
    };
    std::vector<WrapPart> wrapParts_;
    // The carousel that contains the focus. Its automatic scrolling is paused.
    Ref<CarouselScroller> carousel_;
    Ref<SceneObject> frame_;
    glm::vec2 middle_ = {0, 0};
    // The last sideways move. A move in the opposite direction returns to `from`.
    struct Step {
        Ref<Control> from, to;
        glm::vec2 way;
    };
    std::optional<Step> lastSidewaysMove_;
    // Whether the focus goes back to `mainButton_` once that button can be used.
    bool returnsToMain_ = false;
    // Whether the player has moved the focus or pressed Decide since the page appeared.
    bool hasPlayerActed_ = false;
    // The Time::Frame() in which Decide was pressed last.
    int64_t pressedIn_ = -1;
    // While this is set, Decide does nothing.
    std::optional<InputDebounce> debounce_;
    bool hasInput_ = false;
    // The Time::Frame() in which gamepad or keyboard took control of the page.
    int64_t inputSince_ = -1;
    bool isTyping_ = false;
};

}
