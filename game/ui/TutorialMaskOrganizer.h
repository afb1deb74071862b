#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"

namespace solvane {

// Leads the player through the tutorials of a menu, step by step. The next step follows on a tap, after some
// time, or when the menu calls NextStep.
class TutorialMaskOrganizer final : public Behaviour {
public:
    struct TutorialStepData {
        bool _isMask = true;
        float _alpha = 1;
        // Whether the player can tap anywhere to continue.
        bool _isButton = false;
        std::string _textTable = "Tutorial";
        std::string _textKey;
        // Shows `_text` instead of the text for `_textKey`.
        bool _isShowText = false;
        std::string _text;
        // If `_isShowUnmask` is set, the hole in the dimmed area moves over the control `_unmask`, which the
        // player is to use. Otherwise the hole stays where it is.
        bool _isShowUnmask = false;
        Ref<Rect> _unmask;
        // During this step, the input `_controllerType` of gamepad or keyboard clicks the on-screen button
        // `_controllerButton`.
        ControllerData::UICommonType _controllerType = ControllerData::UICommonType::Decide;
        Ref<CustomButton> _controllerButton;
        bool _arrowEnabled = false;
        bool _arrowIsDown = false;
        // Whether the arrow points at `_unmask`, the control that the player is to use. Otherwise the arrow
        // points at the hole in the dimmed area.
        bool _arrowIsButtonFocus = false;
        // Whether the arrow points at the middle of its target (`_unmask` or the hole). Otherwise the arrow
        // points at the target's edge.
        bool _arrowUseRect = false;
        glm::vec2 _arrowOffset = {0, 0};
        // Milliseconds until the next step begins automatically. If 0, this step ends when the player taps
        // (only with `_isButton`) or when the menu calls NextStep.
        int _stepUpTime = 0;
    };
    struct TutorialMaskData {
        TutorialMaskData(std::string id, std::vector<TutorialStepData> steps)
            : _id(std::move(id)), _stepDataList(std::move(steps)) {}

        std::string _id;
        std::vector<TutorialStepData> _stepDataList;

        // The step that was applied last; null if there was none.
        const TutorialStepData* GetNowStepData() const {
            return _nowStep < 0 ? nullptr : &_stepDataList[size_t(_nowStep)];
        }
        int StepUpTime() const { return _nowStep < 0 ? 0 : GetNowStepData()->_stepUpTime; }
        // Applies a step to the mask. Returns false if there is no such step.
        bool SetStepData(int step, TutorialMask& mask);
        void Release() { _nowStep = -1; }

    private:
        int _nowStep = -1;
    };
    struct Utility {
        // Whether the player has completed the beginning of a tutorial (`open`), but not its end.
        static bool IsOpenTutorial(TipsType open, TipsType end);
        // Tells the server that the player has completed a tutorial, unless the server knows that already.
        static Task<> TutorialComplete(TipsType id);
        // Shows a message that the player can only confirm. The texts for both keys are in the table
        // "Tutorial".
        static Task<> ShowMessage(std::string titleKey, std::string bodyKey);
    };
    static constexpr const char* CONTROLLER_NAME = "TutorialMaskOrganizer";

    Ref<SceneObject> _parent;
    bool _isOnDestroy = true;
    bool _isOffAndroidBackKey = true;
    std::vector<TutorialMaskData> _tutorialMaskDataList;

    const Ref<TutorialMask>& Mask() const { return _tutorialMask; }
    void SetParent(Ref<SceneObject> parent) { _parent = std::move(parent); }
    // The callback runs when a step begins, with the step's number, counted from 1. It also runs when the
    // player continues after the last step.
    void SetOnCallbackEvent(Callback<int> callback) { _onCallbackEvent = std::move(callback); }
    void SetMessageArrow(bool enabled) { _tutorialMask->SetMessageArrow(enabled); }
    // Starts a tutorial. If one is running already, that one continues, and only `opened` is called.
    void Open(std::string id, Ref<SceneObject> parent = {}, Callback<> opened = {});
    void NextStep();
    // Moves the hole in the dimmed area to another button.
    void SetUnmask(const Ref<CustomButton>& target, ControllerData::UICommonType input);
    TutorialMaskData* TryGetTutorialMaskData(const std::string& id);
    void Release();

protected:
    void OnRemove() override {
        if (_isOnDestroy) Release();
    }

private:
    Task<> Create(std::string id, Callback<> opened);
    Task<> AwaitNext(int stepUpTime);
    bool IsCreating() const { return maskCreation_ && !maskCreation_.HasFailed(); }
    static Task<> ReleaseWhenMade(Task<Ref<TutorialMask>> mask);
    static void SetController(ControllerData::UICommonType input, const Ref<CustomButton>& button);
    static void ReleaseController();

    Ref<TutorialMask> _tutorialMask;
    Callback<int> _onCallbackEvent;
    std::string _id;
    int _step = 0;
    LatestRequest nextStepRequest_;
    Task<Ref<TutorialMask>> maskCreation_;
};

}
