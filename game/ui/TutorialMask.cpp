/*
 * Guides the player through a tutorial step by highlighting a control and adding an arrow, a
 * message and the control's key image. Explain and WaitForPress each run one step: they reset the
 * old one, set up the new one, and wait. The setters mostly store state, and Arrange turns it into
 * positions, again in every frame. Neither step hides the mask when it ends, so it stays up for
 * the next step until Hide is called.
 */
#include "game/ui/TutorialMask.h"

#include "engine/ui/Controls.h"
#include "game/core/LocalizeManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/KeyGuide.h"

namespace solvane {

void TutorialArrow::SetArrowDirection(bool isDown) {
    _arrowRectTransform->transform.SetLocalScale({1, isDown ? 1 : -1, 1});
}

// Boxes measure y downwards from the top, but anchored positions count upwards, hence `away -
// middle.y`. For a box from y 200 to 260 and an arrow 40 high, `away` is 50 and the middle 230. An
// arrow that points down gets -180, so it covers 160 to 200 and touches the box's upper edge.
void TutorialArrow::SetPostion(bool isDown, const Box& box, glm::vec2 offset) {
    Rect& rect = *Rect::Of(object());
    float away = (rect.ActualSize().y + box.size.y) / 2 * (isDown ? 1.0f : -1.0f);
    glm::vec2 middle = box.min + box.size / 2.0f;
    rect.AnchorAt({0, 1}, {0.5f, 0.5f}, glm::vec2(middle.x, away - middle.y) + offset);
}

void TutorialMask::OnCreate() {
    messageSize_ = _message->size;
    // The action is taken out before it runs, so it runs only once and may itself set the next
    // action.
    _button->AddClickEvent({this, [this] { std::exchange(_tapAction, {})(); }});
    // `_unmask` and `_button` catch all taps, except taps in the hole while `letsTapsThrough_` is set.
    auto catchesTap = [this](glm::vec2 point) { return !letsTapsThrough_ || !_unmask->hole.Contains(point); };
    _unmask->hitFilter = catchesTap;
    _button->object().GetRequired<Image>().hitFilter = catchesTap;
}

void TutorialMask::Initialize() {
    Hide();
    KeyGuideController::ShowButtonsIn(*_label);
}

// Leaves the mask itself as it is, so that it doesn't flicker between two steps. Clearing the
// target also enables a list again that SetUnmask had locked.
void TutorialMask::ResetTutorial() {
    messagePlace_ = nullptr;
    SetUnmask(nullptr, true);
    SetText("");
    SetArrow(false, true, {0, 0});
    SetArrowTarget(nullptr, false);
    SetButton(false);
    _tapAction = {};
}

void TutorialMask::Hide() {
    SetMask(false);
    ResetTutorial();
}

void TutorialMask::SetUnmask(Ref<Rect> target, bool enabled) {
    target_ = std::move(target);
    _unmask->SetTargetObject(target_ ? Ref(&target_->object()) : nullptr);
    SetUnmaskRaycastFilter(enabled && target_);
    // While taps reach the hole, a drag could also scroll the list and move the control away, so
    // the list around it is locked.
    LockList(letsTapsThrough_ ? target_->object().GetInParents<ScrollView>() : nullptr);
    Arrange();
}

// Unlock the old list before locking the new one. If both are the same list, it stays locked.
void TutorialMask::LockList(const Ref<ScrollView>& list) {
    if (lockedList_) lockedList_->SetEnabled(true);
    lockedList_ = list;
    if (lockedList_) lockedList_->SetEnabled(false);
}

void TutorialMask::SetText(std::string text, std::string controllerText) {
    text_ = std::move(text);
    controllerText_ = std::move(controllerText);
    // Choose the text first, because the message is hidden when the chosen text is empty.
    ShowText();
    _message->object().SetActive(!_label->text.empty());
}

void TutorialMask::ShowText() {
    const bool hasKeys = SolvaneActionsAssessor::ShowsKeys() && !controllerText_.empty();
    _label->text = hasKeys ? controllerText_ : text_;
}

void TutorialMask::SetArrow(bool enabled, bool isDown, glm::vec2 offset) {
    _arrow->object().SetActive(enabled);
    // Hiding the arrow also switches off the button, so a step that needs the button must enable
    // it afterwards, as Explain does.
    if (!enabled) return SetButton(false);
    arrowIsDown_ = isDown;
    arrowOffset_ = offset;
    _arrow->SetArrowDirection(isDown);
    Arrange();
}

// Doesn't move the arrow itself. The change shows at the next call of Arrange, at the latest in
// OnLateFrame.
void TutorialMask::SetArrowTarget(Ref<Rect> target, bool atMiddle) {
    arrowTarget_ = std::move(target);
    arrowAtMiddle_ = atMiddle;
}

void TutorialMask::SetButton(bool enabled) {
    _button->object().SetActive(enabled);
    SetMessageArrow(enabled);
}

// Returns the target's box in the mask's own coordinates. A missing or inactive target gives an
// empty box in the middle of the mask, so callers can go on calculating without a special case.
Box TutorialMask::BoxOf(const Ref<Rect>& target) const {
    Rect& own = *Rect::Of(object());
    if (!target || !target->IsActive()) return {own.ActualSize() / 2.0f, {0, 0}};
    glm::mat3x2 toScreen = target->ToScreen();
    glm::vec2 first = own.FromScreen(toScreen * glm::vec3(0, 0, 1));
    glm::vec2 last = own.FromScreen(toScreen * glm::vec3(target->ActualSize(), 1));
    // The two corners may swap their order in the conversion, so the smaller coordinates become
    // the minimum and the size is made positive.
    return {glm::min(first, last), glm::abs(last - first)};
}

// Adds up the areas that `place` shares with the controls of the whole page: an overlap of 30 by
// 20 adds 600. Inactive controls add nothing, as BoxOf gives them an empty box. Needs a `target_`.
float TutorialMask::CoveredAt(const Box& place) const {
    const Box own = BoxOf(target_);
    const SceneObject* page = &target_->object();
    while (page->Parent())
        page = page->Parent();
    float covered = 0;
    for (const Ref<Control>& control : page->GetAllInChildren<Control>()) {
        const Box other = BoxOf(Rect::Of(control->object()));
        // A control that contains the middle of the hole is the highlighted control, or lies behind the
        // highlighted control. Don't count such a control as covered.
        if (other.Contains(own.Center())) continue;
        const glm::vec2 shared = place.Intersection(other).size;
        covered += shared.x * shared.y;
    }
    return covered;
}

bool TutorialMask::IsBetterAbove() const {
    const Box own = BoxOf(target_);
    const glm::vec2 arrow = Rect::Of(_arrow->object())->ActualSize();
    const float left = own.min.x + (own.size.x - arrow.x) / 2, below = own.Max().y;
    // The lack of room above is checked first, so it decides if there is no room on either side.
    // With an arrow 60 high on an area 1080 high, a hole that begins at 50 gets the arrow below,
    // and one from 900 to 1040 gets it above, since 1040 + 60 is too much. Otherwise the side that
    // covers less wins, and a tie goes to above.
    if (own.min.y <= arrow.y) return false;
    if (below + arrow.y > Rect::Of(object())->ActualSize().y) return true;
    return CoveredAt({{left, own.min.y - arrow.y}, arrow}) <= CoveredAt({{left, below}, arrow});
}

void TutorialMask::ShowKey() {
    const auto guide = target_ ? target_->object().GetInChildren<KeyGuideImage>() : nullptr;
    const auto image = guide ? guide->_image : nullptr;
    const bool is_told = image && image->Enabled() && image->sprite;
    _key->SetEnabled(is_told);
    if (!is_told) return;
    // Copies the key's picture from the highlighted control and puts it exactly over the original.
    _key->sprite = image->sprite;
    const Box place = BoxOf(Rect::Of(image->object()));
    _key->rect().AnchorAt({0, 1}, {0, 1}, {place.min.x, -place.min.y}).size = place.size;
}

// Updates the arrow, the message and the key's image in every frame, because the control in the hole may move
// together with its list or window, and the player may change to another input device.
void TutorialMask::OnLateFrame() {
    ShowText();
    ShowKey();
    Arrange();
}

void TutorialMask::Arrange() {
    Box hole = BoxOf(target_);
    _dark->SetEnabled(!target_ || !target_->IsActive());
    Box aim = arrowTarget_ ? BoxOf(arrowTarget_) : hole;
    // Shrinks the aim to a point, so that the arrow ends in the middle of the control and not at
    // its edge.
    if (arrowAtMiddle_) aim = {aim.min + aim.size / 2.0f, {0, 0}};
    _arrow->SetPostion(arrowIsDown_, aim, arrowOffset_);
    if (messagePlace_) {
        const Box place = BoxOf(messagePlace_);
        const glm::vec2 at = place.min + place.size / 2.0f;
        // The message takes the width of the given place but keeps its own height.
        _message->AnchorAt({0, 1}, {0.5f, 0.5f}, {at.x, -at.y}).size = {place.size.x, messageSize_.y};
        return;
    }
    // Place the message above or below the hole. If a large hole leaves no room, the message covers the lower
    // part of the hole, so that the first entries of a list in the hole stay visible.
    constexpr float above = 0.76f, below = 0.24f;
    const glm::vec2 area = Rect::Of(object())->ActualSize();
    // Anchors count from the bottom and boxes from the top, hence `1 - above`. On an area 1000
    // high, a message 200 high would cover 140 to 340. A hole from 400 to 900 lies in the lower
    // half and leaves that free, so the message goes above. If the hole began at 300 and the two
    // overlapped, the message would go to `below`.
    const Box upper = {area * glm::vec2(0.5f, 1 - above) - messageSize_ / 2.0f, messageSize_};
    const glm::vec2 covered = upper.Intersection(hole).size;
    const bool goesAbove = hole.Center().y > area.y / 2 && covered.x * covered.y == 0;
    const float place = !target_ ? 0.5f : goesAbove ? above : below;
    _message->AnchorAt({0.5f, place}, {0.5f, 0.5f}, {0, 0}).size = messageSize_;
}

void TutorialMask::SetController() {
    auto data = ControllerData::New(KeyGuideType::None, CONTROLLER_NAME, 5);
    data->SetUICommonButton(ControllerData::UICommonType::Decide, _button, &_messageArrow->object());
    data->SetFinished();
}

void TutorialMask::ReleaseController() {
    if (auto owner = SolvaneActionsAssessor::instance()) owner->RemoveControllerData(CONTROLLER_NAME);
}

void TutorialMask::Say(const std::string& textKey) {
    const auto texts = LocalizeManager::instance();
    SetText(texts->GetLocalizedString("Tutorial", textKey), texts->GetControllerString("Tutorial", textKey));
}

static Task<> LoadTexts(Ref<Object> reader) {
    const auto lock = CustomButton::LockInput(reader);
    co_await LocalizeManager::instance()->LoadStringTableAsync("Tutorial");
}

Task<> TutorialMask::Explain(Ref<Rect> subject, std::string textKey) {
    co_await LoadTexts(this);
    TaskSource<> read;
    // This clears the tap action, the text and the button, so everything for the new step has to
    // be set after it.
    ResetTutorial();
    SetMask(true);
    // With `false` the hole lets no taps through, so a tap on the subject also counts as having
    // read the text.
    SetUnmask(subject, false);
    Say(textKey);
    SetTapCallback([read] { read.SetResult(); });
    SetButton(true);
    SetController();
    // Leaving the screen destroys this mask. Stop waiting then, even if the player hasn't read the text.
    co_await Until([this, read] { return read.IsDone() || IsDestroyed(); });
    // Throwing also stops the caller, so that it doesn't go on with further steps on a destroyed
    // screen.
    if (!read.IsDone()) throw Cancelled();
    ReleaseController();
}

Task<> TutorialMask::WaitForPress(Ref<CustomButton> button, std::string textKey, Ref<Rect> textPlace) {
    if (!textKey.empty()) co_await LoadTexts(this);
    TaskSource<> pressed;
    // Kept in a variable because the same callback is needed again to remove it from the button.
    Callback<> press = [pressed] { pressed.SetResult(); };
    button->AddClickEvent(press);
    ResetTutorial();
    messagePlace_ = textPlace;
    SetMask(true);
    SetUnmask(Rect::Of(button->object()), true);
    if (!textKey.empty()) Say(textKey);
    // IsBetterAbove measures around `target_`, so SetUnmask must have run before. An arrow above
    // the button points down, which is why the result serves as the direction.
    SetArrow(true, IsBetterAbove(), {0, 0});
    auto data = ControllerData::New(KeyGuideType::None, CONTROLLER_NAME, 5);
    data->SetUICommonButton(ControllerData::UICommonType::Decide, button);
    button->object().GetOrAdd<PageCursor>().BindInputs(*data);
    data->SetFinished();
    co_await Until([this, pressed, button] { return pressed.IsDone() || IsDestroyed() || !button; });
    // If the press itself destroyed the button, `pressed` is done and the step still counts as
    // completed. It is cancelled only if the button or the mask vanished without a press.
    if (!pressed.IsDone()) throw Cancelled();
    if (button) button->RemoveClickEvent(press);
    ReleaseController();
}

}
