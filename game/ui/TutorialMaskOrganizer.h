#pragma once

#include "game/input/ControllerData.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"

namespace solvane {

// Leads through the tutorials of a menu screen, step by step: on a tap, after a time, or when the screen says
// so.
class TutorialMaskOrganizer final : public Behaviour {
public:
    struct TutorialStepData {
        bool _isMask = true;
        float _alpha = 1;
        // Waits for a tap anywhere.
        bool _isButton = false;
        std::string _textTable = "Tutorial";
        std::string _textKey;
        // Shows this text instead of the key's.
        bool _isShowText = false;
        std::string _text;
        // The control to use. Without the flag the last hole stays.
        bool _isShowUnmask = false;
        Ref<Rect> _unmask;
        // What the gamepad presses.
        ControllerData::UICommonType _controllerType = ControllerData::UICommonType::Decide;
        Ref<CustomButton> _controllerButton;
        bool _arrowEnabled = false;
        bool _arrowIsDown = false;
        // The arrow points at `_unmask`, also when that is not the hole; with `_arrowUseRect` at its middle.
        bool _arrowIsButtonFocus = false;
        bool _arrowUseRect = false;
        glm::vec2 _arrowOffset = {0, 0};
        // In milliseconds; below 1 the next step waits for a tap.
        int _stepUpTime = 0;
    };
    struct TutorialMaskData {
        TutorialMaskData(std::string id, std::vector<TutorialStepData> steps)
            : _id(std::move(id)), _stepDataList(std::move(steps)) {}

        std::string _id;
        std::vector<TutorialStepData> _stepDataList;

        // The one that was applied last.
        const TutorialStepData* GetNowStepData() const {
            return _nowStep < 0 ? nullptr : &_stepDataList[size_t(_nowStep)];
        }
        int StepUpTime() const { return _nowStep < 0 ? 0 : GetNowStepData()->_stepUpTime; }
        // Changes what differs from the last step; false past the end.
        bool SetStepData(int step, TutorialMask& mask);
        void Release() { _nowStep = -1; }

    private:
        int _nowStep = -1;
    };
    struct Utility {
        // Whether the player has seen its beginning and not yet its end.
        static bool IsOpenTutorial(TipsType open, TipsType end);
        // Tells the server, unless it knows; done however that ends.
        static Task<> TutorialComplete(TipsType id);
        // A message that the player can only confirm, by its keys in "Tutorial".
        static Task<> Tell(std::string titleKey, std::string bodyKey);
    };
    static constexpr const char* CONTROLLER_NAME = "TutorialMaskOrganizer";

    Ref<SceneObject> _parent;
    bool _isOnDestroy = true;
    bool _isOffAndroidBackKey = true;
    std::vector<TutorialMaskData> _tutorialMaskDataList;

    const Ref<TutorialMask>& Mask() const { return _tutorialMask; }
    void SetParent(Ref<SceneObject> parent) { _parent = std::move(parent); }
    // Gets the number of steps so far, after each.
    void SetOnCallbackEvent(Callback<int> callback) { _onCallbackEvent = std::move(callback); }
    void SetMessageArrow(bool enabled) { _tutorialMask->SetMessageArrow(enabled); }
    // A tutorial that runs already goes on.
    void Open(std::string id, Ref<SceneObject> parent = {}, Callback<> opened = {});
    void NextStep();
    // Moves the hole to another button.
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
    bool IsCreating() const { return creating_ && !creating_.HasFailed(); }
    static Task<> ReleaseWhenMade(Task<Ref<TutorialMask>> mask);
    static void SetController(ControllerData::UICommonType input, const Ref<CustomButton>& button);
    static void ReleaseController();

    Ref<TutorialMask> _tutorialMask;
    Callback<int> _onCallbackEvent;
    std::string _id;
    int _step = 0;
    Latest nextStep_;
    Task<Ref<TutorialMask>> creating_;
};

}
