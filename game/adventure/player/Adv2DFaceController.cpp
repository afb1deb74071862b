/*
 * Runs the portrait as a state machine: it slides in, plays its schedule of expressions and then
 * rests or disappears. The public methods mostly set flags and send events, and `OnFrame` advances
 * the machine. The states share `isSkip`, which cuts the slide and the schedule short, and
 * `isFadeOut`, which decides whether a finished state leads to the fade-out or to idling.
 */
#include "game/adventure/player/Adv2DFaceController.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

namespace solvane {

static constexpr float frame = 1 / 60.0f;

// Facial expressions

void Adv2DFaceController::FaceCommand(const std::string& command) const {
    if (command.empty()) return;
    // "目:笑顔,口:笑顔" gives two changes of two words each. A malformed change or an unknown part is
    // logged and skipped, and the others still apply.
    for (const std::string& change : Split(command, ',')) {
        const auto words = Split(change, ':');
        if (words.size() != 2) {
            log::Info("想定するコマンドではありません:{}", change);
            continue;
        }
        const auto part =
            std::ranges::find(_facePartsList, words[0], [](const auto& it) { return it->PartsName(); });
        if (part == _facePartsList.end())
            log::Info("存在しない顔パーツです:{}", words[0]);
        else
            (*part)->ChangeParts(words[1]);
    }
}

void Adv2DFaceController::SetScheduledFaceCommandInfo(Schedule schedule) {
    // Clears the skip of an earlier block; otherwise the new schedule would jump straight to its
    // end.
    isSkip = false;
    _scheduledFaceCommandInfo = std::move(schedule);
}

void Adv2DFaceController::LastScheduledFaceCommandInfo() const {
    // Applies the last entry alone. If a skip passes over earlier entries, the parts that only
    // those name keep their present pictures.
    if (!_scheduledFaceCommandInfo.empty()) FaceCommand(_scheduledFaceCommandInfo.back().faceCommand);
}

void Adv2DFaceController::FadeInStart() {
    isFadeOut = false;
    SendEvent(StateEvent::FadeIn);
}

void Adv2DFaceController::FadeOutStart() {
    // Remembers the request beyond the event: if a state finishes in the meantime, `GoToNextState`
    // sends `FadeOut` instead of `Idle`.
    isFadeOut = true;
    // The portrait vanishes at once, without sliding out. `callBack` follows only when the machine
    // enters `FadeOutState`.
    Show(false);
    SendEvent(StateEvent::FadeOut);
}

// States

struct Adv2DFaceController::IdleState final : Machine::State {};

struct Adv2DFaceController::FadeInState final : Machine::State {
    static constexpr float FADE_IN_BASE_X = -100;
    float delayTime = 0, fadeInTime = 0, elapsedTime = 0;

    void ReadOptions() {
        delayTime = 0;
        // Without options the slide takes 10 frames, about 0.17 s, and starts without delay.
        // "DelayFrame:30" makes the delay 0.5 s.
        fadeInTime = 10 * frame;
        const std::string& text = context()._fadeInOption;
        for (const std::string& option : text.empty() ? std::vector<std::string>() : Split(text, ',')) {
            const auto words = Split(option, ':');
            int frames = 0;
            if (words.size() != 2)
                log::Info("想定するオプションの状態ではありません:{}", option);
            else if (!ReadNumber(words[1], frames))
                log::Info("値が整数ではありません:{}", option);
            else if (words[0] == "DelayFrame")
                delayTime = float(frames) * frame;
            else if (words[0] == "FadeInFrame")
                fadeInTime = std::max(float(frames) * frame, frame);
            else
                log::Info("想定外のオプションです:{}", option);
        }
    }
    void Enter() override {
        elapsedTime = 0;
        context()._root->position = {FADE_IN_BASE_X, 0};
        context().Show(false);
        ReadOptions();
    }
    void Update() override {
        // A skip ends the delay and the slide together. The portrait stays hidden if
        // `FadeOutStart` has already hidden it.
        if (context().isSkip) {
            context().LastScheduledFaceCommandInfo();
            context().Show(!context().isFadeOut);
            return context().GoToNextState();
        }
        // Keeps falling below 0 after the delay, so later frames pass the check and go on with the
        // slide.
        delayTime -= Time::Delta();
        if (delayTime > 0) return;
        context().Show(true);
        elapsedTime += Time::Delta();
        // `ReadOptions` keeps `fadeInTime` at one frame or more, so this never divides by 0. With
        // the default of 10 frames, 5 frames give 0.5 and the position -50.
        const float shown = std::min(elapsedTime / fadeInTime, 1.0f);
        context()._root->position = {FADE_IN_BASE_X * (1 - shown), 0};
        // The exact comparison works because `std::min` returns 1.0f itself once the time is up.
        if (shown == 1) context().SendEvent(StateEvent::ChangeFace);
    }
    // Puts the portrait in its final place even if a skip or a restart interrupts the slide.
    void Exit() override { context()._root->position = {0, 0}; }
};

struct Adv2DFaceController::ChangeFaceState final : Machine::State {
    float elapsedTime = 0;
    size_t index = 0;

    void Enter() override {
        elapsedTime = 0;
        index = 0;
        context().Show(true);
        if (context()._scheduledFaceCommandInfo.empty()) context().GoToNextState();
    }
    void Update() override {
        const Schedule& schedule = context()._scheduledFaceCommandInfo;
        elapsedTime += Time::Delta();
        // Applies at most one entry per frame, in list order: two entries with the same
        // `delayFrame` appear on successive frames, and an entry can't overtake an earlier one
        // with a longer delay. A `delayFrame` of 30 is due after 0.5 s.
        if (!context().isSkip && index < schedule.size() && elapsedTime >= schedule[index].delayFrame * frame)
            context().FaceCommand(schedule[index++].faceCommand);
        if (context().isSkip || index >= schedule.size()) context().GoToNextState();
    }
    // Whatever ends this state, the face is left with the schedule's final expression.
    void Exit() override { context().LastScheduledFaceCommandInfo(); }
};

// A stopover that leaves `ChangeFaceState` and enters it again, so that its `Enter` resets the
// time and the index.
struct Adv2DFaceController::RestartChangeFaceState final : Machine::State {
    void Enter() override { context().SendEvent(StateEvent::ChangeFace); }
};

struct Adv2DFaceController::FadeOutState final : Machine::State {
    void Enter() override {
        context().isFadeOut = false;
        // Sent before the callback runs, so that a `FadeInStart` in the callback replaces this
        // event and leads directly to `FadeInState`.
        context().SendEvent(StateEvent::Idle);
        // Empties `callBack` before the call, so that it runs once and may itself set a new
        // callback.
        std::exchange(context().callBack, {})();
    }
};

void Adv2DFaceController::OnCreate() {
    state_machine = Make<Machine>(*this);
    using enum StateEvent;
    state_machine->AddTransition<IdleState, FadeInState>(int(FadeIn));
    state_machine->AddTransition<IdleState, FadeOutState>(int(FadeOut));
    state_machine->AddTransition<IdleState, ChangeFaceState>(int(Restart));
    state_machine->AddTransition<FadeInState, ChangeFaceState>(int(ChangeFace));
    state_machine->AddTransition<FadeInState, IdleState>(int(Idle));
    state_machine->AddTransition<FadeInState, FadeOutState>(int(FadeOut));
    state_machine->AddTransition<FadeInState, RestartChangeFaceState>(int(Restart));
    state_machine->AddTransition<ChangeFaceState, IdleState>(int(Idle));
    state_machine->AddTransition<ChangeFaceState, FadeOutState>(int(FadeOut));
    state_machine->AddTransition<ChangeFaceState, RestartChangeFaceState>(int(Restart));
    state_machine->AddTransition<RestartChangeFaceState, ChangeFaceState>(int(ChangeFace));
    state_machine->AddTransition<RestartChangeFaceState, FadeOutState>(int(FadeOut));
    state_machine->AddTransition<FadeOutState, IdleState>(int(Idle));
    state_machine->AddTransition<FadeOutState, FadeInState>(int(FadeIn));
    state_machine->SetStartState<IdleState>();
    state_machine->Update();
    Show(false);
}

}
