#include "game/input/PageCursor.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/TextInput.h"
#include "game/input/ControllerData.h"
#include "game/ui/BannerList.h"
#include "game/ui/CarouselScroller.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/ItemList.h"
#include "game/ui/KeyGuide.h"

namespace solvane {

// The image of the key that presses a control. Null for a list, because the images in a list belong to the
// list's cells.
static const KeyGuideImage* KeyOf(const Control& control) {
    if (dynamic_cast<const ItemListBase*>(&control)) return nullptr;
    return control.object().GetInChildren<KeyGuideImage>(true).Get();
}

static bool IsWayBack(const Control& control) {
    const KeyGuideImage* key = KeyOf(control);
    return key && key->Action() == "UICommon/Cancel";
}

void PageCursor::BindInputs(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    for (const auto& [type, way] : {std::pair(Type::MoveUp, glm::vec2(0, 1)),
                                    {Type::MoveDown, {0, -1}},
                                    {Type::MoveLeft, {-1, 0}},
                                    {Type::MoveRight, {1, 0}}})
        if (!data.IsBound(type)) data.SetUICommonAction(type, {this, [this, way] { Move(way); }});
    Hide();
    hasPlayerActed_ = false;
    mainButton_ = data.DecideButton();
    decideKey_ = data.DecidePicture();
    data_ = data.weak_from_this();
    if (mainButton_ && mainButton_->interactable) focused_ = mainButton_;
    returnsToMain_ = bool(mainButton_);
    if (mainButton_ || !data.IsBound(Type::Decide))
        data.SetUICommonAction(Type::Decide, {this, &PageCursor::Press});
    if (!acceptListener_) acceptListener_ = {this, &PageCursor::AcceptText};
    for (const auto& field : object().GetAllInChildren<TextInput>(true)) {
        data.AddInputField(field);
        field->entered.Remove(acceptListener_);
        field->entered.Add(acceptListener_);
    }
    data.AddOnControllerEvent({this, [this] {
                                   if (!std::exchange(hasInput_, true)) inputSince_ = Time::Frame();
                                   Show();
                               }});
    data.AddOffControllerEvent({this, [this] {
                                    hasInput_ = false;
                                    Hide();
                                    // Keep the focus for the player's next visit, unless the back button has
                                    // the focus: the first press would then leave the page again. On pages
                                    // with a `mainButton_`, BindInputs() focuses that button anyway.
                                    if (mainButton_ || !focused_ || !IsWayBack(*focused_)) return;
                                    focused_ = nullptr;
                                    middle_ = {0, 0};
                                }});
    hasInput_ = data.IsOn();
    // The key guide may have opened before these actions were bound.
    if (hasInput_) data.RefreshKeyGuide();
    Show();
}

const SceneObject& PageCursor::PlaceOf(const Control& control) {
    const auto* list = dynamic_cast<const ItemListBase*>(&control);
    const auto* cell = list ? list->CellAt(list->FramedIndex()) : nullptr;
    return cell ? cell->object() : control.object();
}

Box PageCursor::AreaOf(const SceneObject& object) {
    const Rect& rect = object.GetRequired<Rect>();
    const glm::vec2 start = rect.ToScreen() * glm::vec3(0, 0, 1);
    return {start, rect.ToScreen() * glm::vec3(rect.ActualSize(), 1) - start};
}

glm::vec2 PageCursor::MiddleOf(const Control& control) {
    const Box area = AreaOf(PlaceOf(control));
    return area.min + area.size / 2.0f;
}

bool PageCursor::IsOffered(const Control& control) {
    if (!control.IsActive() || !control.IsUsable()) return false;
    // A carousel scrolls automatically, so only the controls on its visible page can get the focus.
    const auto carousel = control.object().GetInParents<CarouselScroller>();
    return !carousel || AreaOf(carousel->object()).Contains(MiddleOf(control));
}

// Call this only if IsOffered returns false for the control: a tab that can't be pressed is the open tab. The
// open tab keeps the focus, so that the player can move on to other tabs.
bool PageCursor::IsOpenTab(const Control& control) {
    return control.IsActive() && control.object().GetInParents<CommonTabBarCell>();
}

bool PageCursor::IsScrolledOut(const Control& control) {
    const SceneObject* parent = control.object().Parent();
    const auto area = parent ? parent->GetInParents<ScrollView>() : nullptr;
    return area && !AreaOf(area->object()).Contains(MiddleOf(control));
}

std::vector<Ref<Control>> PageCursor::Controls() const {
    const glm::vec2 all = object().GetRequired<Rect>().ActualSize() * 0.98f;
    std::vector<Ref<Control>> controls = object().GetAllInChildren<Control>();
    std::erase_if(controls, [&](const Ref<Control>& control) {
        // Leave out controls that cover the whole page, because they only catch taps beside a window. Also
        // leave out the cells of lists, because a list itself moves the cursor between its cells.
        const bool is_background =
            glm::all(glm::greaterThanEqual(Rect::Of(control->object())->ActualSize(), all));
        const SceneObject* parent = control->object().Parent();
        return !IsOffered(*control) || is_background || (parent && parent->GetInParents<ItemListBase>());
    });
    return controls;
}

bool PageCursor::StartsAnew() const {
    if (!focused_) return true;
    const SceneObject& thing = focused_->object();
    return !(focused_.As<ItemListBase>() ? thing : *thing.Parent()).IsActive();
}

Ref<Control> PageCursor::Next() const {
    auto controls = Controls();
    const auto prefer = [&](auto is_better) {
        if (std::ranges::any_of(controls, is_better)) std::erase_if(controls, std::not_fn(is_better));
    };
    const auto is_list = [](const Ref<Control>& control) { return bool(control.As<ItemListBase>()); };
    const bool starts_anew = StartsAnew();
    const auto stays = [&](const Ref<Control>& control) {
        // When a window turns to another page, keep the focus at the same place on the screen, even if a back
        // button is there now. So the player can press Decide repeatedly to go through all pages and close
        // the window: the last page has its back button where the others have the button for the next page.
        const bool follows = !starts_anew && AreaOf(control->object()).Contains(middle_);
        return !control->object().GetInParents<CommonTabBar>() && (follows || !IsWayBack(*control));
    };
    // If the open tab has no control below the tab bar, the focus goes to the tab itself.
    if (const auto tabs = object().GetInChildren<CommonTabBar>()) {
        const SceneObject& part = *tabs->object().Parent()->Parent();
        const Box bar = AreaOf(tabs->object());
        const auto is_shown = [&](const Ref<Control>& control) {
            const SceneObject* parent = control->object().Parent();
            while (parent && parent != &part)
                parent = parent->Parent();
            return parent && MiddleOf(*control).y > bar.min.y + bar.size.y && stays(control);
        };
        const bool is_here = middle_ == glm::vec2(0) || AreaOf(part).Contains(middle_);
        const auto& open = tabs->GetTabCell(tabs->GetIndex())->GetButton();
        if (is_here && open->IsActive() && std::ranges::none_of(controls, is_shown)) return open;
    }
    prefer([](const Ref<Control>& control) { return !IsScrolledOut(*control); });
    prefer(stays);
    if (!starts_anew) {
        // Prefer the row of the control that had the focus. If the player has just switched something off
        // there, the button that switches it on again is in the same row.
        prefer([&](const Ref<Control>& control) {
            const Box area = AreaOf(control->object());
            return area.min.y <= middle_.y && middle_.y <= area.min.y + area.size.y;
        });
    } else {
        prefer(is_list);
        // If the page has lists, `prefer` has removed all other controls. On a new page (`middle_` is still
        // 0), the focus begins on the first list.
        if (middle_ == glm::vec2(0) && !controls.empty() && is_list(controls.front()))
            return controls.front();
        prefer([](const Ref<Control>& control) { return !KeyOf(*control); });
    }
    const auto nearest = std::ranges::min_element(controls, {}, [&](const Ref<Control>& control) {
        return glm::distance(MiddleOf(*control), middle_);
    });
    return nearest == controls.end() ? nullptr : *nearest;
}

void PageCursor::LeaveTabs() {
    if (!focused_ || !focused_->object().GetInParents<CommonTabBar>()) return;
    Hide();
    focused_ = nullptr;
}

void PageCursor::MoveTo(const Ref<Control>& control) {
    Hide();
    focused_ = control;
    pendingFocus_ = nullptr;
    returnsToMain_ = false;
    lastSidewaysMove_.reset();
    Show();
    const auto field = focused_.As<TextInput>();
    if (field && hasInput_ && !SolvaneActionsAssessor::GetIsControllerMode()) field->OnSubmit();
}

void PageCursor::WrapAround(Ref<SceneObject> part, WrapAxis axis) {
    const auto known = std::ranges::find(wrapParts_, part, &WrapPart::object);
    (known == wrapParts_.end() ? wrapParts_.emplace_back() : *known) = {std::move(part), axis};
}

void PageCursor::Move(glm::vec2 way) {
    if (!focused_) return;
    if (focused_->MoveInside(way)) {
        lastSidewaysMove_.reset();
        hasPlayerActed_ = true;
        return EndDebounce();
    }
    const Ref<Control> around = Around(way);
    Ref<Control> next = ControlBefore(way);
    if (!next) next = around ? around : Ahead(way);
    if (!next) return;
    hasPlayerActed_ = true;
    EndDebounce();
    // Where the focus wraps around (see WrapAround), a move up enters a list at the last cell, and a move
    // down enters a list at the first cell. So the player passes all cells of the list.
    if (const auto list = around.As<ItemListBase>(); list && way.y != 0) list->MoveCursorToEnd(way.y > 0);
    const Ref<Control> before = focused_;
    MoveTo(next);
    if (way.x != 0) lastSidewaysMove_ = Step{before, next, way};
}

Ref<Control> PageCursor::ControlBefore(glm::vec2 way) const {
    const bool turns = lastSidewaysMove_ && way == -lastSidewaysMove_->way &&
                       focused_ == lastSidewaysMove_->to && lastSidewaysMove_->from;
    return turns && IsOffered(*lastSidewaysMove_->from) ? lastSidewaysMove_->from : nullptr;
}

// The distance between two boxes along an axis, negative where they overlap.
static float Gap(const Box& a, const Box& b, int axis) {
    return std::max(a.min[axis], b.min[axis]) -
           std::min(a.min[axis] + a.size[axis], b.min[axis] + b.size[axis]);
}

static bool IsBelow(const SceneObject* object, const SceneObject& part) {
    while (object && object != &part)
        object = object->Parent();
    return object;
}

bool PageCursor::IsSeenIn(const SceneObject& part) const {
    return Focused() && inputSince_ != Time::Frame() && IsBelow(Focused(), part);
}

Ref<Control> PageCursor::Around(glm::vec2 way) const {
    const int ahead = way.x != 0 ? 0 : 1, aside = 1 - ahead;
    const auto part = std::ranges::find_if(wrapParts_, [&](const WrapPart& candidate) {
        const bool wraps = candidate.axis != (ahead == 0 ? WrapAxis::Columns : WrapAxis::Rows);
        return wraps && candidate.object && IsBelow(&focused_->object(), *candidate.object);
    });
    if (part == wrapParts_.end()) return nullptr;
    const bool is_forward = way.x > 0 || way.y < 0;
    const Box from = AreaOf(PlaceOf(*focused_));
    auto controls = Controls();
    std::erase_if(controls, [&](const Ref<Control>& control) {
        const Box to = AreaOf(control->object());
        const bool is_beside = Gap(from, to, ahead) < -std::min(from.size[ahead], to.size[ahead]) / 2;
        return !IsBelow(&control->object(), *part->object) || is_beside ||
               (ahead == 0 && Gap(from, to, aside) >= 0);
    });
    // Find the next row in the direction of the move, or the next control in the same row if the move is
    // sideways. If there is none, continue from the other end. When moving to another row, the page's main
    // button comes first, then the nearest control.
    const auto next = std::ranges::min_element(controls, {}, [&](const Ref<Control>& control) {
        const Box to = AreaOf(control->object());
        const bool is_behind = (to.min[ahead] > from.min[ahead]) != is_forward;
        const float edge = is_forward ? to.min[ahead] : -to.min[ahead] - to.size[ahead];
        return std::tuple(is_behind, std::lround(edge), control != mainButton_, Gap(from, to, aside));
    });
    return next == controls.end() ? nullptr : *next;
}

Ref<Control> PageCursor::Ahead(glm::vec2 way) const {
    const int ahead = way.x != 0 ? 0 : 1, aside = 1 - ahead;
    const bool is_forward = way.x > 0 || way.y < 0;
    const Box from = AreaOf(PlaceOf(*focused_));
    // A sideways move leaves a grid only for a control beside the whole grid. Otherwise a move from an
    // incomplete last row would jump to a control above or below the grid.
    const auto list = focused_.As<ItemListBase>();
    const bool leaves_grid = ahead == 0 && list && list->_columns > 1;
    const Box whole = leaves_grid ? AreaOf(focused_->object()) : from;
    const float width = AreaOf(object()).size.x;
    // Whether the focused control is the only control in its row. Always false for moves up and down.
    bool is_alone = ahead == 0;
    Ref<Control> best;
    bool is_beside = false;
    float least = std::numeric_limits<float>::max();
    for (const Ref<Control>& control : Controls()) {
        if (control == focused_) continue;
        const auto banners = control->object().GetInParents<BannerList>();
        const auto carousel = banners ? control->object().GetInParents<CarouselScroller>() : nullptr;
        // A banner may be moving, so use the area of its carousel.
        const Box to = AreaOf(carousel ? carousel->object() : control->object());
        // The arrows beside the banners can be reached only from the banners.
        const bool is_banner_arrow = banners && !carousel;
        if (is_banner_arrow && focused_->object().GetInParents<BannerList>() != banners) continue;
        const auto gap = [&](int axis) { return Gap(from, to, axis); };
        if (leaves_grid && Gap(whole, to, aside) >= 0) continue;
        if (gap(aside) < 0) is_alone = false;
        const bool is_ahead =
            (to.min[ahead] + to.size[ahead] / 2 > whole.min[ahead] + whole.size[ahead] / 2) == is_forward;
        if (!is_ahead || Gap(whole, to, ahead) < -std::min(whole.size[ahead], to.size[ahead]) / 2) continue;
        // Whether the control is aligned with the focused control: in the same row for a sideways move, or
        // less than a third of the page's width to the side for a move up or down. Aligned controls win over
        // all others.
        const bool is_aligned = gap(aside) < (ahead == 1 ? width / 3 : 0);
        // Left and right change a slider's value. At the end of the slider, a further press must not move the
        // focus to another row.
        if (!is_aligned && focused_.As<Slider>()) continue;
        // Decides between controls at the same distance: `mainButton_` wins, otherwise the control with the
        // smallest shift to the side.
        const float shift = control == mainButton_ ? 0 : std::abs(to.min[aside] - from.min[aside]) / 100;
        // When moving up or down (`ahead` is 1), the distance to the side counts little, so that a control in
        // the next row wins over a control straight ahead in a later row.
        const float distance = std::max(gap(ahead), 0.0f) +
                               (ahead == 0 ? 4.0f : 0.3f) * std::max(gap(aside), 0.0f) + shift +
                               (is_aligned ? 0 : width);
        if (distance >= least) continue;
        least = distance;
        best = control;
        is_beside = gap(ahead) >= 0;
    }
    // If the focused control is alone in its row, a sideways move doesn't lead to another row. Tab bars and
    // lists are an exception: they often fill the whole width, and a sideways move must still be able to
    // leave them.
    const bool is_long = list || focused_->object().GetInParents<CommonTabBar>();
    return is_alone && !is_beside && !is_long ? nullptr : best;
}

void PageCursor::EndDebounce() {
    // Enable Decide again, unless the player is still holding a direction (IsRepeating): the player may not
    // have noticed yet that the focus has moved.
    const auto data = data_.lock();
    if (!data || !data->IsRepeating()) debounce_.reset();
}

void PageCursor::Press() {
    // If the focus was hidden, the first press only shows the focus, unless the player knows which control is
    // focused (IsEvident).
    if (debounce_ || (inputSince_ == Time::Frame() && !IsEvident())) return;
    hasPlayerActed_ = true;
    const Ref<Control> used = DecidesForPage() ? mainButton_ : focused_;
    // After any control but the main button, keep the focus on the used control, because the player may want
    // to use that control again.
    if (used != mainButton_) returnsToMain_ = false;
    const auto pressed = used ? used->object().Get<SubmitHandler>() : nullptr;
    pressedIn_ = Time::Frame();
    if (pressed) pressed->OnSubmit();
}

void PageCursor::ReturnToMainButton(bool has_changed) {
    returnsToMain_ = bool(mainButton_);
    if (has_changed) EndDebounce();
    if (returnsToMain_ && pressedIn_ == Time::Frame()) debounce_.emplace();
}

bool PageCursor::DecidesForPage() const {
    if (!mainButton_ || !focused_) return false;
    const auto list = focused_.As<ItemListBase>();
    return focused_ == mainButton_ || !focused_->object().Get<SubmitHandler>() ||
           (list && list->_choosesOnFocus && list->_decideButton == mainButton_);
}

bool PageCursor::IsEvident() const {
    if (!focused_) return false;
    const SceneObject* clicked = Selection::Current();
    while (clicked && clicked != &PlaceOf(*focused_))
        clicked = clicked->Parent();
    if (clicked) return true;
    if (!DecidesForPage()) return false;
    // Decide presses `mainButton_` now. The player expects this if the button covers the whole page
    // (Controls() leaves out such buttons), or if no other control can be pressed.
    const auto controls = Controls();
    return std::ranges::find(controls, mainButton_) == controls.end() ||
           std::ranges::none_of(controls, [this](const Ref<Control>& control) {
               return control != mainButton_ && control->object().Get<SubmitHandler>();
           });
}

void PageCursor::FollowClick() {
    SceneObject* clicked = Selection::Current();
    if (clicked_ == clicked) return;
    clicked_ = clicked;
    if (!clicked || clicked->GetInParents<PageCursor>() != this) return;
    if (clicked->GetInParents<CommonTabBar>()) return LeaveTabs();
    const Ref<Control> list = clicked->GetInParents<ItemListBase>();
    const Ref<Control> control = list ? list : clicked->Get<Control>();
    const auto controls = Controls();
    if (std::ranges::find(controls, control) == controls.end() || IsWayBack(*control)) return;
    focused_ = control;
    returnsToMain_ = false;
    EndDebounce();
}

void PageCursor::AcceptText(const std::string& text) {
    if (!hasInput_) return;
    const auto fields = object().GetAllInChildren<TextInput>();
    const auto here = std::ranges::find(fields, focused_.As<TextInput>());
    if (here != fields.end() && std::next(here) != fields.end()) return (*std::next(here))->OnSubmit();
    if (!mainButton_ || !IsOffered(*mainButton_)) return;
    MoveTo(mainButton_);
    // If the text is empty, don't press the main button, because the player may only have wanted to leave the
    // text field.
    if (!text.empty()) mainButton_->object().GetRequired<SubmitHandler>().OnSubmit();
}

bool PageCursor::FollowTyping() {
    TextInput* field = TextInput::Focused();
    const bool is_typing = field && field->object().GetInParents<PageCursor>() == this;
    const bool was_typing = std::exchange(isTyping_, is_typing);
    if (!is_typing) return false;
    if (focused_ != field) {
        Hide();
        focused_ = field;
        Show();
    }
    // Ignore the arrow keys in the first frame of typing: otherwise the key press that moved the focus to the
    // field would move the focus on to the next control.
    if (!was_typing) return true;
    const int way = Input::WasPressed("<Keyboard>/upArrow") - Input::WasPressed("<Keyboard>/downArrow");
    if (way == 0 || field->IsComposing()) return true;
    isTyping_ = false;
    Selection::Select(nullptr);
    Move({0, way});
    return true;
}

void PageCursor::OnFrame() {
    if (debounce_ && debounce_->IsOver()) debounce_.reset();
    if (!hasInput_) return FollowClick();
    // While the page is locked, e.g. by a request to the server, the focus stays where it is.
    if (InteractivityOf(object()) != Interactivity::Usable || FollowTyping()) return;
    if (carousel_ && carousel_->IsTurning()) return;
    if (StartsAnew()) hasPlayerActed_ = false;
    if (hasPlayerActed_ || mainButton_) pendingFocus_ = nullptr;
    // The open tab can't be pressed. If the focused tab can be pressed, the page has opened another tab
    // since: move the focus to the content of the new tab, unless the player has already moved the focus.
    if (!hasPlayerActed_ && focused_ && IsOffered(*focused_)) LeaveTabs();
    if (returnsToMain_ && focused_ != mainButton_ && IsOffered(*mainButton_)) {
        MoveTo(mainButton_);
    } else if (pendingFocus_ && IsOffered(*pendingFocus_)) {
        MoveTo(std::exchange(pendingFocus_, nullptr));
    } else if (focused_ && (IsOffered(*focused_) || IsOpenTab(*focused_)) && !IsScrolledOut(*focused_)) {
        middle_ = MiddleOf(*focused_);
    } else {
        // Controls that have just appeared have no position before the layout is updated.
        object().GetRequired<Rect>().Arrange();
        const auto next = Next();
        if (!next || next == focused_) return;
        // Move the focus without scrolling there, because the player may be scrolling.
        Hide();
        focused_ = next;
        hasPlayerActed_ = false;
        Show(false);
    }
}

void PageCursor::Show(bool scrolls) {
    Hide();
    if (!hasInput_ || !focused_) return;
    // The carousel shows its banners in turn, so draw the border that marks the focus around the whole
    // carousel, not around the focused banner.
    carousel_ = focused_->object().GetInParents<CarouselScroller>();
    const bool is_banner = carousel_ && focused_->object().GetInParents<BannerList>();
    const Box place = AreaOf(is_banner ? carousel_->object() : PlaceOf(*focused_));
    middle_ = place.min + place.size / 2.0f;
    // The main button shows the key for Decide. Hide the key while Decide presses another control.
    if (decideKey_) decideKey_->object().SetActive(DecidesForPage());
    // Whether Decide presses a control that the page's key guide doesn't describe. The key guide describes
    // `mainButton_` or, on pages without a main button, the list.
    const bool decides_else = mainButton_
                                  ? !DecidesForPage()
                                  : !focused_.As<ItemListBase>() && object().GetInChildren<ItemListBase>();
    if (const auto data = data_.lock()) data->SetDecidesElse(decides_else);
    if (const auto list = focused_.As<ItemListBase>()) return list->ShowCursor(true);
    const auto frame = AuthoredTemplate::Find("UI/CursorFrame");
    if (carousel_) carousel_->SetPaused(true);
    if (is_banner) {
        // The carousel would clip the border, so add the border to the page.
        frame_ = &frame->Instantiate(object());
        constexpr float outside = 10;
        const Rect& page = object().GetRequired<Rect>();
        const glm::vec2 start = page.FromScreen(place.min) - outside;
        Rect::Of(*frame_)->Place({start, page.FromScreen(place.min + place.size) + outside - start});
        return;
    }
    frame_ = &frame->Instantiate(focused_->object());
    // Draw the border behind the icons that lie at the control's corners.
    frame_->SetSiblingIndex(0);
    if (!scrolls || carousel_) return;
    if (const auto area = focused_->object().GetInParents<ScrollView>()) {
        const Rect& rect = focused_->object().GetRequired<Rect>();
        // Scroll far enough to show a part of the neighbouring controls as well.
        const glm::vec2 room = Rect::Of(area->object())->ActualSize() - rect.ActualSize();
        const glm::vec2 beside =
            glm::clamp(rect.ActualSize() / 3.0f, glm::vec2(0), glm::max(room / 2.0f, glm::vec2(0)));
        area->KeepInView({area->content->FromScreen(rect.ToScreen() * glm::vec3(0, 0, 1)) - beside,
                          rect.ActualSize() + 2.0f * beside});
    }
}

void PageCursor::Hide() {
    if (const auto list = focused_.As<ItemListBase>()) list->ShowCursor(false);
    SceneObject::Remove(std::exchange(frame_, nullptr).Get());
    if (const auto carousel = std::exchange(carousel_, nullptr)) carousel->SetPaused(false);
}

}
