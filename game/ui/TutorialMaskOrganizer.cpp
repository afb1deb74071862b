/*
 * Runs a list of tutorial steps on a screen mask. Open looks up the tutorial and Create waits for
 * the mask, then NextStep applies one step after another: SetStepData sends the mask mainly what
 * differs from the previous step, and AwaitNext arranges for a tap or a delay to call NextStep
 * again. The waits in Create and AwaitNext go through `nextStepRequest_`, so Release can end them
 * by clearing it. Release also gives the mask back and resets each tutorial's current step, so
 * that the next Open applies the first step in full.
 */
#include "game/ui/TutorialMaskOrganizer.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"

namespace solvane {

void TutorialMaskOrganizer::Open(std::string id, Ref<SceneObject> parent, Callback<> opened) {
    // If there is no tutorial with this id, the mask would have no steps and would only lock the screen.
    if (_tutorialMask || IsCreating() || !TryGetTutorialMaskData(id)) return opened();
    if (parent) _parent = std::move(parent);
    Create(std::move(id), std::move(opened)).Forget();
}

Task<> TutorialMaskOrganizer::Create(std::string id, Callback<> opened) {
    // Kept in a member, so that IsCreating blocks a second Open and Release can still reach the
    // unfinished mask. A failed task doesn't count as creating, so Open can be tried again.
    maskCreation_ = UIManager::instance()->CreateTutorialMask(_parent);
    auto mask = co_await nextStepRequest_.Await(maskCreation_);
    if (!mask) co_return;
    maskCreation_ = {};
    _tutorialMask = *mask;
    _step = 0;
    _id = id;
    NextStep();
    if (_isOffAndroidBackKey) AndroidBackKeyManager::instance()->SetEnabled(false, *this);
    opened();
}

void TutorialMaskOrganizer::NextStep() {
    TutorialMaskData* tutorial = _id.empty() || !_tutorialMask ? nullptr : TryGetTutorialMaskData(_id);
    if (!tutorial) return;
    // With 3 steps, the calls pass 0, 1 and 2, and the callback gets 1, 2 and 3. A fourth call
    // passes 3, which changes nothing on the mask, but the callback still gets 4.
    tutorial->SetStepData(_step++, *_tutorialMask);
    AwaitNext(tutorial->StepUpTime()).Forget();
    _onCallbackEvent(_step);
}

Task<> TutorialMaskOrganizer::AwaitNext(int stepUpTime) {
    // The step's tap callback is set no earlier than the next frame, so a tap in the frame in
    // which the step begins doesn't find it yet.
    if (!co_await nextStepRequest_.Await(NextFrame())) co_return;
    if (stepUpTime < 1) {
        _tutorialMask->SetTapCallback({this, &TutorialMaskOrganizer::NextStep});
        co_return;
    }
    if (co_await nextStepRequest_.Await(Delay(float(stepUpTime) / 1000))) NextStep();
}

bool TutorialMaskOrganizer::TutorialMaskData::SetStepData(int step, TutorialMask& mask) {
    if (step < 0 || step >= int(_stepDataList.size())) {
        log::Info("TutorialMaskOrganizer over step. ID:[{0}] Step:[{1}]", _id, step);
        return false;
    }
    const TutorialStepData& item = _stepDataList[size_t(step)];
    const TutorialStepData* now = GetNowStepData();
    // True for the first step, or if at least one of the given fields differs from the step
    // before. If only `_alpha` differs, SetMask, SetArrow and SetButton aren't called again.
    auto differs = [&](auto... fields) { return !now || ((item.*fields != now->*fields) || ...); };
    using Step = TutorialStepData;
    if (differs(&Step::_arrowEnabled, &Step::_arrowIsDown, &Step::_arrowOffset)) {
        mask.SetArrow(item._arrowEnabled, item._arrowIsDown, item._arrowOffset);
        // When SetArrow hides the arrow, it also hides the button. Show the button again.
        if (item._isButton && !item._arrowEnabled) mask.SetButton(true);
    }
    mask.SetArrowTarget(item._arrowIsButtonFocus ? item._unmask : nullptr, item._arrowUseRect);
    if (differs(&Step::_isMask)) mask.SetMask(item._isMask);
    if (differs(&Step::_alpha)) mask.SetAlpha(item._alpha);
    // If both steps have `_isButton`, nothing is sent here, which is why the arrow block above has
    // to show the button itself.
    if (differs(&Step::_isButton)) {
        mask.SetButton(item._isButton);
        item._isButton ? mask.SetController() : mask.ReleaseController();
    }
    const auto texts = LocalizeManager::instance();
    if (item._isShowText)
        mask.SetText(item._text);
    else
        mask.SetText(texts->GetLocalizedString(item._textTable, item._textKey),
                     texts->GetControllerString(item._textTable, item._textKey));
    if (item._isShowUnmask) mask.SetUnmask(item._unmask, true);
    if (!now || !(item._controllerButton == now->_controllerButton))
        item._controllerButton ? SetController(item._controllerType, item._controllerButton)
                               : ReleaseController();
    // Reached only for a step that exists, so a call past the end leaves the last step current.
    _nowStep = step;
    log::Info("TutorialMaskOrganizer Set Mask Data. ID:[{0}] Step:[{1}]", _id, step);
    return true;
}

void TutorialMaskOrganizer::SetUnmask(const Ref<CustomButton>& target, ControllerData::UICommonType input) {
    if (!_tutorialMask || !target) return log::Warning("TutorialMaskOrganizer.SetUnmask() null");
    Ref<Rect> rect = Rect::Of(target->object());
    _tutorialMask->SetUnmask(rect, true);
    TutorialMaskData* tutorial = TryGetTutorialMaskData(_id);
    const TutorialStepData* now = tutorial ? tutorial->GetNowStepData() : nullptr;
    // An arrow aimed at the step's own `_unmask` would stay behind at the old control. An arrow
    // aimed at the hole moves along by itself.
    if (now && now->_arrowIsButtonFocus) {
        _tutorialMask->SetArrow(now->_arrowEnabled, now->_arrowIsDown, now->_arrowOffset);
        _tutorialMask->SetArrowTarget(rect, now->_arrowUseRect);
    }
    SetController(input, target);
}

// The pointer leads into `_tutorialMaskDataList`, so don't keep it while entries are added or
// removed. Of several entries with the same id, the first is used.
TutorialMaskOrganizer::TutorialMaskData*
TutorialMaskOrganizer::TryGetTutorialMaskData(const std::string& id) {
    auto found = std::ranges::find(_tutorialMaskDataList, id, &TutorialMaskData::_id);
    if (found != _tutorialMaskDataList.end()) return &*found;
    log::Warning("TutorialMaskOrganizerに一致するIDがありません。ID[{}]", id);
    return nullptr;
}

// Static and without access to the organizer, which may be gone by the time the mask is made.
Task<> TutorialMaskOrganizer::ReleaseWhenMade(Task<Ref<TutorialMask>> mask) {
    Ref<TutorialMask> made = co_await mask;
    if (auto ui = UIManager::instance()) ui->ReleaseTutorialMask(made);
}

void TutorialMaskOrganizer::Release() {
    nextStepRequest_.Clear();
    bool open = IsCreating() || _tutorialMask;
    if (IsCreating()) ReleaseWhenMade(maskCreation_).Forget();
    maskCreation_ = {};
    if (auto ui = UIManager::instance(); ui && _tutorialMask) ui->ReleaseTutorialMask(_tutorialMask);
    _tutorialMask = nullptr;
    for (auto& tutorial : _tutorialMaskDataList)
        tutorial.Release();
    // The controller name is the same for every organizer, so a Release with nothing open must not
    // go on to remove a binding that another one has made.
    if (!open) return;
    ReleaseController();
    if (auto backKey = AndroidBackKeyManager::instance(); backKey && _isOffAndroidBackKey)
        backKey->SetEnabled(true, *this);
}

void TutorialMaskOrganizer::SetController(ControllerData::UICommonType input,
                                          const Ref<CustomButton>& button) {
    auto data = ControllerData::New(KeyGuideType::None, CONTROLLER_NAME, 6);
    data->SetUICommonButton(input, button);
    button->object().GetOrAdd<PageCursor>().BindInputs(*data);
    data->SetFinished();
}

void TutorialMaskOrganizer::ReleaseController() {
    if (auto owner = SolvaneActionsAssessor::instance()) owner->RemoveControllerData(CONTROLLER_NAME);
}

bool TutorialMaskOrganizer::Utility::IsOpenTutorial(TipsType open, TipsType end) {
    auto data = GameDataAccessor::instance();
    return data->IsEndTutorial(int(open)) && !data->IsEndTutorial(int(end));
}

Task<> TutorialMaskOrganizer::Utility::TutorialComplete(TipsType id) {
    // The local game data answer this, so a tutorial that they list as ended causes no request.
    if (GameDataAccessor::instance()->IsEndTutorial(int(id))) {
        log::Info("This is a tutorial that has already been released.[{0}]", int(id));
        co_return;
    }
    auto finish = std::make_shared<ClientAPI::TutorialAPI>();
    finish->SetRequestParam({int(id)});
    co_await ClientAPI::ClientAPIManager::instance()->SendRequest(finish, true);
}

Task<> TutorialMaskOrganizer::Utility::ShowMessage(std::string titleKey, std::string bodyKey) {
    CommonWindowInitData data("Tutorial", std::move(titleKey), std::move(bodyKey));
    data._button1Parameter._enable = false;
    data._controller_priority = 2;
    data._backgroundButtonEventEnabled = data._isSetAndroidBackKeyEvent = false;
    co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
}

}
