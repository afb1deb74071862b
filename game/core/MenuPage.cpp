#include "game/core/MenuPage.h"

#include "engine/core/ClassName.h"
#include "engine/ui/Canvas.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/PageCursor.h"
#include "game/ui/BackButton.h"
#include "game/ui/TipsButton.h"

namespace solvane {

Task<> MenuPage::Prepare(KeyGuideType guide, std::vector<const char*> tables, const char* title) {
    guide_ = guide;
    table_ = tables.front();
    title_ = title;
    std::vector<Task<>> texts;
    for (const char* table : tables)
        texts.push_back(LocalizeManager::instance()->LoadStringTableAsync(table));
    co_await WhenAll(texts);
    if (_backButton) _backButton->SetText(Text(title_));
}

// Running one task at a time

void MenuPage::RunExclusive(FunctionRef<Task<>()> work) {
    task_.Do([&] {
        back_ = Back::Ignored;
        return RunLocked(work());
    });
}

Task<> MenuPage::RunLocked(Task<> work) {
    if (work.IsDone()) co_return work.Result();
    SetLocked(true);
    std::exception_ptr error;
    try {
        co_await work;
    } catch (...) {
        error = std::current_exception();
    }
    if (!IsDestroyed()) SetLocked(false);
    if (!IsDestroyed() && back_ == Back::Pressed) GoBackOnceIdle().Forget();
    if (error) std::rethrow_exception(error);
}

// Goes back once the current task has ended. If another task starts first, RunExclusive resets `back_`, and
// the page stays open.
Task<> MenuPage::GoBackOnceIdle() {
    co_await UntilIdle();
    if (back_ == Back::Pressed && !hasLeft_) GoBack();
}

void MenuPage::SetLocked(bool locked) {
    auto& group = object().GetOrAdd<CanvasGroup>();
    group.held = locked || hasLeft_;
    // Let pages, pop-ups and the back button stay usable while the page that contains them is locked.
    group.ignoresParentGroups = true;
    if (_popups) _popups->GetOrAdd<CanvasGroup>().ignoresParentGroups = true;
    if (_backButton) _backButton->object().GetOrAdd<CanvasGroup>().ignoresParentGroups = true;
    // The tips button may be outside of the page, so lock the button separately. Leave the button alone once
    // the player has left the page: the next page may already use the button.
    if (_tipsButton && !hasLeft_) _tipsButton->object().GetOrAdd<CanvasGroup>().held = locked;
}

Task<bool> MenuPage::Confirm(std::string body) const {
    CommonWindowInitData question;
    question._titleText = Text(title_);
    question._bodyText = Text(body);
    co_return co_await UIManager::instance()->Ask(std::move(question)) == Choice::Ok;
}

Task<> MenuPage::ShowMessage(std::string body) const {
    CommonWindowInitData news;
    news._titleText = Text(title_);
    news._bodyText = Text(body);
    news._button1Parameter._key = "CLOSE";
    news._button2Parameter._enable = false;
    co_await UIManager::instance()->Ask(std::move(news));
}

Task<> MenuPage::UntilIdle() {
    co_await Until([this] { return IsDestroyed() || !IsBusy(); });
    if (IsDestroyed()) throw Cancelled();
}

Task<Ref<TutorialMask>> MenuPage::OpenTutorialMask() {
    co_await UntilIdle();
    co_return co_await UIManager::instance()->CreateTutorialMask(_popups);
}

// Opening and closing the page

Task<> MenuPage::ShowModal(bool is_seen) {
    hasLeft_ = false;
    whenLeft_ = {};
    // Leave out objects that are hidden already, as they must not be shown when this page closes.
    auto covered = _covered;
    std::erase_if(covered, [](const Ref<SceneObject>& part) { return !part->ActiveSelf(); });
    for (const auto& part : covered)
        part->SetActive(false);
    object().SetActive(true);
    SetLocked(true);
    if (_animationPlayer && !is_seen) co_await _animationPlayer->PlayToEnd("In");
    SetLocked(false);
    std::exception_ptr error;
    try {
        BeginUse();
        OnShown();
    } catch (...) {
        // Close the page before rethrowing the error. Otherwise it would stay open, with a back button that
        // does nothing.
        error = std::current_exception();
        UIManager::instance()->ShowInoperableMessage();
    }
    if (!error || IsDestroyed()) co_await whenLeft_.task();
    EndUse();
    if (_animationPlayer) co_await _animationPlayer->PlayToEnd("Out");
    object().SetActive(false);
    for (const auto& part : covered)
        part->SetActive(true);
    if (error) std::rethrow_exception(error);
}

void MenuPage::BeginUse() {
    const Callback<> back(this, &MenuPage::PressBack);
    if (_backButton) _backButton->SetCallback(back);
    AndroidBackKeyManager::instance()->AddEvent(back);
    SetController();
}

void MenuPage::EndUse() {
    // Ignore presses while the page disappears.
    hasLeft_ = true;
    if (const auto group = object().Get<CanvasGroup>()) group->held = true;
    if (_backButton) _backButton->SetCallback({});
    if (const auto keys = AndroidBackKeyManager::instance()) keys->RemoveEvent({this, &MenuPage::PressBack});
    const auto controls = std::exchange(controls_, nullptr);
    if (const auto input = SolvaneActionsAssessor::instance(); input && controls)
        input->RemoveControllerData(controls);
}

// Leaves the page. If a pop-up on the page waits for an answer, the pop-up gets the press instead.
void MenuPage::PressBack() {
    if (IsBusy()) {
        const bool has_popup = AndroidBackKeyManager::instance()->PassToPopup({this, &MenuPage::PressBack});
        if (has_popup || back_ != Back::Kept) return;
        back_ = Back::Pressed;
    }
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Back);
    if (!IsBusy()) GoBack();
}

void MenuPage::SetController() {
    using Type = ControllerData::UICommonType;
    // The same menu can be open twice: the inventory leads to the shop, also if the player came from there.
    // With the same key, the controls of the second page would replace those of the first.
    const std::string key = fmt::format("{} {}", ClassName(*this), fmt::ptr(this));
    const auto before = std::exchange(controls_, ControllerData::New(guide_, key));
    if (_backButton) controls_->SetUICommonButton(Type::Cancel, _backButton->GetButton());
    if (_tipsButton) controls_->SetUICommonButton(Type::Option, _tipsButton->_button);
    SetupController(*controls_);
    if (_hasCursor) object().GetOrAdd<PageCursor>().BindInputs(*controls_);
    controls_->SetCheckControll(
        [page = Ref(this)](const ControllerData&) { return page && !page->IsBusy(); });
    if (const auto input = SolvaneActionsAssessor::instance())
        input->ReplaceControllerData(before, controls_);
}

void MenuPage::OnRemove() {
    EndUse();
    whenLeft_.SetError(std::make_exception_ptr(Cancelled()));
}

}
