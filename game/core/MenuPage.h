#pragma once

#include "engine/async/ExclusiveTask.h"
#include "game/core/LocalizeManager.h"
#include "game/net/api/Fetch.h"
#include "game/ui/KeyGuideType.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class BackButton;
class ControllerData;
class TipsButton;
class TutorialMask;

// One page of a menu: the menu itself, or a page inside it. The player leaves it with the back button, the
// back key or a gamepad button, and moves a cursor with gamepad or keyboard. A page runs one task at a time:
// until the task has ended, nothing else on the page can be used, and the player can't leave.
class MenuPage : public Behaviour {
public:
    Ref<BackButton> _backButton;
    // The button that shows explanations of the page. May be missing.
    Ref<TipsButton> _tipsButton;
    // The parent of the page's pop-ups.
    Ref<SceneObject> _popups;
    // Plays the animations "In" when the page opens, and "Out" when it closes.
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // Whether the page has a cursor: a border that gamepad and keyboard move from control to control.
    bool _hasCursor = true;
    // Objects behind this page, which are hidden while the page is open.
    std::vector<Ref<SceneObject>> _covered;

    // Shows the page inside a menu. The task ends when the player has left the page. Menus call this function
    // in `RunExclusive`:
    //
    //     RunExclusive([this] { return _details->ShowModal(); });
    //
    // With `is_seen`, the page is visible already, so its opening animation is left out.
    Task<> ShowModal(bool is_seen = false);
    // Starts a task, and locks the page until it has ended. Does nothing while another task is running.
    void RunExclusive(FunctionRef<Task<>()> work);
    bool IsBusy() const { return task_.IsBusy(); }

protected:
    // Loads the page's text tables. The first table is the page's own: its text `title` is shown on the back
    // button.
    Task<> Prepare(KeyGuideType guide, std::vector<const char*> tables, const char* title = "TITLE");
    std::string Text(const std::string& key) const {
        return LocalizeManager::instance()->GetLocalizedString(table_, key);
    }

    // Shows the text `body` from the page's text table, and returns whether the player chose "OK" rather than
    // "CANCEL".
    Task<bool> Confirm(std::string body) const;
    // Shows the text `body` from the page's text table, with a button to close it.
    Task<> ShowMessage(std::string body) const;

    // Waits while a task of RunExclusive is running. Throws Cancelled if the page is destroyed meanwhile.
    Task<> UntilIdle();
    // Calls UntilIdle, and then creates the mask for a tutorial about the page.
    Task<Ref<TutorialMask>> OpenTutorialMask();

    // Connect and disconnect the back button, the back key, gamepad and keyboard. Menus call BeginUse once
    // they have opened.
    void BeginUse();
    void EndUse();
    // Locks or releases all controls on the page except the back button. Pages and pop-ups on top of the page
    // stay usable.
    void SetLocked(bool locked);
    // Called when `ShowModal` has shown the page and the player can use it.
    virtual void OnShown() {}
    // Leaves the page. Called only while the page runs no task. An override can ask the player for
    // confirmation first, in a `RunExclusive`.
    virtual void GoBack() { whenLeft_.SetResult(); }
    // Binds further inputs of gamepad and keyboard. The back button is bound already. If an override binds a
    // direction, that direction no longer moves the cursor.
    virtual void SetupController(ControllerData& data) {}
    // If the player presses the back button during the current task, leaves the page once the task has ended,
    // instead of ignoring the press. Use this for tasks that only load something.
    void QueueBackPresses() { back_ = Back::Kept; }
    // Whether the player has pressed the back button since QueueBackPresses.
    bool IsBackQueued() const { return back_ == Back::Pressed; }
    // Binds gamepad and keyboard again. Call it when SetupController would bind something else than before.
    void SetController();
    void OnRemove() override;

private:
    Task<> RunLocked(Task<> work);
    Task<> GoBackOnceIdle();
    void PressBack();

    ExclusiveTask task_;
    enum class Back : uint8_t { Ignored, Kept, Pressed } back_ = Back::Ignored;
    TaskSource<> whenLeft_;
    bool hasLeft_ = false;
    std::shared_ptr<ControllerData> controls_;
    KeyGuideType guide_ = KeyGuideType::None;
    std::string table_, title_;
};

}
