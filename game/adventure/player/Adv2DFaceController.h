#pragma once

#include "engine/core/Event.h"
#include "engine/core/StateMachine.h"
#include "engine/ui/Rect.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/adventure/player/Adv2DFaceParts.h"

namespace solvane {

// The 2D portrait of a speaker who isn't on the stage, shown beside the message. The portrait slides in, and
// changes its expression at the times that the story's script sets.
class Adv2DFaceController final : public Behaviour {
public:
    using Schedule = std::vector<ScriptScheduledFaceCommandInfo>;

    // Set by the object's template in content/.
    Ref<Rect> _root;
    std::vector<Ref<Adv2DFaceParts>> _facePartsList;

    // How the face appears, in frames of 1/60 s. Despite the name, the face slides in and doesn't fade. For
    // example, "DelayFrame:30,FadeInFrame:10" waits for 30 frames and then slides for 10 frames.
    std::string _fadeInOption;
    // Called once, when the face has disappeared.
    Callback<> callBack;
    // Set when the block of the script ends or is cut short. The face then shows the final expression of its
    // schedule at once.
    bool isSkip = false;

    // Changes the pictures of named parts. For example, "目:笑顔,口:笑顔" lets eyes and mouth smile.
    void FaceCommand(const std::string& command) const;
    void SetScheduledFaceCommandInfo(Schedule schedule);
    void LastScheduledFaceCommandInfo() const;

    void FadeInStart();
    void FadeOutStart();
    // Starts the schedule of expressions again.
    void RestartChangeFace() { SendEvent(StateEvent::Restart); }

protected:
    void OnCreate() override;
    void OnFrame() override { state_machine->Update(); }

private:
    enum class StateEvent { Success, Failure, Idle, FadeIn, FadeOut, ChangeFace, Restart };
    using Machine = StateMachine<Adv2DFaceController>;
    struct IdleState;
    struct FadeInState;
    struct ChangeFaceState;
    struct RestartChangeFaceState;
    struct FadeOutState;
    // Sends an event. It replaces any event that was sent earlier in the same frame.
    void SendEvent(StateEvent event) const { state_machine->SendEvent(int(event), true); }
    void GoToNextState() const { SendEvent(isFadeOut ? StateEvent::FadeOut : StateEvent::Idle); }
    void Show(bool is_shown) const { _root->object().SetActive(is_shown); }

    Own<Machine> state_machine;
    Schedule _scheduledFaceCommandInfo;
    bool isFadeOut = false;
};

}
