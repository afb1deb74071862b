#pragma once

#include "engine/async/Errand.h"
#include "game/core/LocalizeManager.h"
#include "game/net/api/Fetch.h"
#include "game/ui/KeyGuideType.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class BackButton;
class ControllerData;
class TipsButton;
class TutorialMask;

// What the player uses of a menu at a time: the menu itself, or a page inside it. It has a way back (button,
// back key and gamepad are one), a frame for gamepad and keyboard, and does one thing at a time: while that
// runs or asks something, nothing else on the page does anything, and nobody leaves.
class MenuPage : public Behaviour {
public:
    Ref<BackButton> _backButton;
    // May be missing.
    Ref<TipsButton> _tipsButton;
    // Where its pop-ups stand.
    Ref<SceneObject> _popups;
    // With the states "In" and "Out".
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // Frames what gamepad and keyboard use. Pages with nothing but a way back need none.
    bool _hasFrame = true;
    // Hidden while the player uses this page.
    std::vector<Ref<SceneObject>> _covered;

    // Shows a page inside a menu until the player has left it. The menu calls it in a `Do`:
    //
    //     Do([this] { return _details->Visit(); });
    //
    // A page that he sees already doesn't come in anew.
    Task<> Visit(bool is_seen = false);
    // Does that, unless something still runs.
    void Do(FunctionRef<Task<>()> work);
    bool IsBusy() const { return errand_.IsBusy(); }

protected:
    // Loads its texts. The first table is the page's own; its entry "TITLE", unless told otherwise, stands on
    // the back button.
    Task<> Prepare(KeyGuideType guide, std::vector<const char*> tables, const char* title = "TITLE");
    std::string Text(const std::string& key) const {
        return LocalizeManager::instance()->GetLocalizedString(table_, key);
    }

    // Asks that entry of the page's texts, below its title. The standard buttons are "CANCEL" and "OK".
    Task<bool> Confirm(std::string body) const;
    // Tells it; there is nothing to choose.
    Task<> Tell(std::string body) const;

    // Until nothing runs that the player has begun. Whoever has left meanwhile ends there.
    Task<> UntilIdle();
    // Over the whole page, for a lesson about it, once nothing runs.
    Task<Ref<TutorialMask>> BeginLesson();

    // From then on the page can be used; menus begin when they have opened.
    void BeginUse();
    void EndUse();
    // Nothing on it does anything meanwhile; what stands on it can be used.
    void SetHeld(bool held);
    // The player has come to the page by `Visit`, and can use it.
    virtual void OnVisited() {}
    // Leads back once nothing runs. A page that asks first does so in a `Do`.
    virtual void GoBack() { left_.SetResult(); }
    // Binds inputs of its own, beside the way back and the frame.
    virtual void SetupController(ControllerData& data) {}
    // Until what runs has ended, a press on the way back isn't lost, but leads back then. For what only
    // loads.
    void KeepBack() { back_ = Back::Kept; }
    // Anew, when other things are bound than before.
    void SetController();
    void OnRemove() override;

private:
    Task<> Hold(Task<> work);
    Task<> GoBackOnceIdle();
    void PressBack();

    Errand errand_;
    enum class Back : uint8_t { Ignored, Kept, Pressed } back_ = Back::Ignored;
    TaskSource<> left_;
    bool is_left_ = false;
    std::shared_ptr<ControllerData> controls_;
    KeyGuideType guide_ = KeyGuideType::None;
    std::string table_, title_;
};

}
