#pragma once

#include "engine/ui/Controls.h"
#include "game/input/PressPause.h"

namespace solvane {

class CarouselScroller;
class ControllerData;
class KeyGuideImage;

// The frame that shows where the gamepad and keyboard are. It goes to everything that can be used below its
// object, as that lies on the screen, and Decide uses what it frames. Fields take a keyboard's letters as
// soon as they are framed. A page, or a part of it that comes instead of another, begins on its first thing,
// or on what was used there last; tabs and ways back are only framed when the player goes there.
class PageCursor final : public Behaviour {
public:
    // For as long as the record is in charge. It begins on the button that the record has for Decide, or goes
    // there once that can be used, unless the player has moved it; else on what has no key of its own. What
    // the record binds otherwise stays as it is.
    void Drive(ControllerData& data);
    void MoveTo(const Ref<Control>& control);
    // Below that object each row leads round to its own beginning, or the last row to the first, or both.
    // What stands beside it is reached by ways that don't, and by its keys. A page may have several such
    // parts.
    enum class Round : uint8_t { Rows, Columns, Both };
    void GoRound(Ref<SceneObject> part, Round round);
    // It has been somewhere here, and comes back there.
    bool HasPlace() const { return bool(framed_); }
    // Whether the frame is on the control. True also while it is hidden, as neither keys nor gamepad are
    // used.
    bool IsAt(const Ref<Control>& control) const { return framed_ == control; }
    // Whoever has used a key of the page is done with what is framed. If that was Decide, he may go on
    // pressing without meaning the page's own button, until another key has changed something.
    void ReturnToDecide(bool has_changed = true);
    // Another tab was opened by its key: whoever stood on the tabs goes on with what it shows.
    void LeaveTabs();
    // Something has come that one is here for: it begins there, unless the player has moved it by then.
    void Expect(const Ref<Control>& control) { expected_ = control; }
    // What is framed: a control, or one cell of a list. None while nothing drives the page.
    const SceneObject* Framed() const { return driven_ && framed_ ? &PlaceOf(*framed_) : nullptr; }
    // Whether the player, when he pressed a key, saw it on something below that object.
    bool IsSeenIn(const SceneObject& part) const;

protected:
    void OnFrame() override;

private:
    static const SceneObject& PlaceOf(const Control& control);
    // On the screen.
    static Box AreaOf(const SceneObject& object);
    static glm::vec2 MiddleOf(const Control& control);
    // Whether a player could use it now, if need be after scrolling there.
    static bool IsOffered(const Control& control);
    static bool IsOpenTab(const Control& control);
    static bool IsScrolledOut(const Control& control);
    std::vector<Ref<Control>> Controls() const;
    // There was none yet, or the part of the page where it was has gone.
    bool Begins() const;
    // Where it goes on by itself.
    Ref<Control> Next() const;
    void Move(glm::vec2 way);
    // Where that leads: back, on, or round. None where it ends.
    Ref<Control> Back(glm::vec2 way) const;
    Ref<Control> Ahead(glm::vec2 way) const;
    Ref<Control> Around(glm::vec2 way) const;
    void Press();
    // The player has gone elsewhere himself, or used another key: he means what he presses now.
    void EndPause();
    // Whether a player who sees no frame knows what Decide would press: what he has clicked last, or the only
    // answer that there is.
    bool IsEvident() const;
    // The keyboard goes on from there.
    void FollowClick();
    // What has no use for Decide leaves it to the page's own button.
    bool DecidesForPage() const;
    // Whoever is done with his text goes on with the next, and after the last one means the page's answer.
    void AcceptText(const std::string& text);
    // True as long as the player writes.
    bool FollowTyping();
    void Show(bool scrolls = true);
    void Hide();

    Ref<Control> framed_, expected_;
    Ref<SceneObject> clicked_;
    Callback<const std::string&> accept_;
    // What the record has for Decide, and the picture that tells so.
    Ref<Control> decide_;
    Ref<KeyGuideImage> decideKey_;
    std::weak_ptr<ControllerData> data_;
    struct RoundPart {
        Ref<SceneObject> object;
        Round round;
    };
    std::vector<RoundPart> roundParts_;
    // Banners don't turn away from under it.
    Ref<CarouselScroller> carousel_;
    Ref<SceneObject> frame_;
    glm::vec2 middle_ = {0, 0};
    // Whoever went aside, and turns back at once, is where he was.
    struct Step {
        Ref<Control> from, to;
        glm::vec2 way;
    };
    std::optional<Step> aside_;
    // It goes back to `decide_` until the player moves it.
    bool returns_ = false;
    // The player has used it since the page came.
    bool isUsed_ = false;
    // Of Decide, by the frame of time.
    int64_t pressedIn_ = -1;
    // Meanwhile Decide does nothing.
    std::optional<PressPause> pause_;
    bool driven_ = false;
    // The frame of time in which that began.
    int64_t drivenSince_ = -1;
    bool types_ = false;
};

}
