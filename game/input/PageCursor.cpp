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

// A list's cells have keys of their own.
static const KeyGuideImage* KeyOf(const Control& control) {
    if (dynamic_cast<const ItemListBase*>(&control)) return nullptr;
    return control.object().GetInChildren<KeyGuideImage>(true).Get();
}

static bool IsWayBack(const Control& control) {
    const KeyGuideImage* key = KeyOf(control);
    return key && key->Action() == "UICommon/Cancel";
}

void PageCursor::Drive(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    for (const auto& [type, way] : {std::pair(Type::MoveUp, glm::vec2(0, 1)),
                                    {Type::MoveDown, {0, -1}},
                                    {Type::MoveLeft, {-1, 0}},
                                    {Type::MoveRight, {1, 0}}})
        if (!data.IsBound(type)) data.SetUICommonAction(type, {this, [this, way] { Move(way); }});
    Hide();
    isUsed_ = false;
    decide_ = data.DecideButton();
    decideKey_ = data.DecidePicture();
    data_ = data.weak_from_this();
    if (decide_ && decide_->interactable) framed_ = decide_;
    returns_ = bool(decide_);
    if (decide_ || !data.IsBound(Type::Decide))
        data.SetUICommonAction(Type::Decide, {this, &PageCursor::Press});
    if (!accept_) accept_ = {this, &PageCursor::AcceptText};
    for (const auto& field : object().GetAllInChildren<TextInput>(true)) {
        data.AddInputField(field);
        field->entered.Remove(accept_);
        field->entered.Add(accept_);
    }
    data.AddOnControllerEvent({this, [this] {
                                   if (!std::exchange(driven_, true)) drivenSince_ = Time::Frame();
                                   Show();
                               }});
    data.AddOffControllerEvent({this, [this] {
                                    driven_ = false;
                                    Hide();
                                    // Who left by it doesn't come back to leave again.
                                    if (decide_ || !framed_ || !IsWayBack(*framed_)) return;
                                    framed_ = nullptr;
                                    middle_ = {0, 0};
                                }});
    driven_ = data.IsOn();
    // The guide may be there already, without what is bound now.
    if (driven_) data.TellKeys();
    Show();
}

const SceneObject& PageCursor::PlaceOf(const Control& control) {
    const auto* list = dynamic_cast<const ItemListBase*>(&control);
    const auto* cell = list ? list->CellAt(list->FramedIndex()) : nullptr;
    return cell ? cell->object() : control.object();
}

Box PageCursor::AreaOf(const SceneObject& object) {
    const Rect& rect = object.Need<Rect>();
    const glm::vec2 start = rect.ToScreen() * glm::vec3(0, 0, 1);
    return {start, rect.ToScreen() * glm::vec3(rect.Area(), 1) - start};
}

glm::vec2 PageCursor::MiddleOf(const Control& control) {
    const Box area = AreaOf(PlaceOf(control));
    return area.min + area.size / 2.0f;
}

bool PageCursor::IsOffered(const Control& control) {
    if (!control.IsActive() || !control.IsUsable()) return false;
    // It turns its pages itself.
    const auto carousel = control.object().GetInParents<CarouselScroller>();
    return !carousel || AreaOf(carousel->object()).Contains(MiddleOf(control));
}

// It can't be pressed again, and the next one is beside it.
bool PageCursor::IsOpenTab(const Control& control) {
    return control.IsActive() && control.object().GetInParents<CommonTabBarCell>();
}

bool PageCursor::IsScrolledOut(const Control& control) {
    const SceneObject* parent = control.object().Parent();
    const auto area = parent ? parent->GetInParents<ScrollView>() : nullptr;
    return area && !AreaOf(area->object()).Contains(MiddleOf(control));
}

std::vector<Ref<Control>> PageCursor::Controls() const {
    const glm::vec2 all = object().Need<Rect>().Area() * 0.98f;
    std::vector<Ref<Control>> controls = object().GetAllInChildren<Control>();
    std::erase_if(controls, [&](const Ref<Control>& control) {
        // What covers everything only takes the taps beside a window. A list walks its own cells.
        const bool is_background = glm::all(glm::greaterThanEqual(Rect::Of(control->object())->Area(), all));
        const SceneObject* parent = control->object().Parent();
        return !IsOffered(*control) || is_background || (parent && parent->GetInParents<ItemListBase>());
    });
    return controls;
}

bool PageCursor::Begins() const {
    if (!framed_) return true;
    const SceneObject& thing = framed_->object();
    return !(framed_.As<ItemListBase>() ? thing : *thing.Parent()).IsActive();
}

Ref<Control> PageCursor::Next() const {
    auto controls = Controls();
    const auto prefer = [&](auto is_better) {
        if (std::ranges::any_of(controls, is_better)) std::erase_if(controls, std::not_fn(is_better));
    };
    const auto is_list = [](const Ref<Control>& control) { return bool(control.As<ItemListBase>()); };
    const bool begins = Begins();
    const auto stays = [&](const Ref<Control>& control) {
        // On the last page of a window the way back stands where the others lead on.
        const bool follows = !begins && AreaOf(control->object()).Contains(middle_);
        return !control->object().GetInParents<CommonTabBar>() && (follows || !IsWayBack(*control));
    };
    // Where a tab shows nothing to use, below it on its part of the page, one is on the tab.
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
    // One goes on with what one sees.
    prefer([](const Ref<Control>& control) { return !IsScrolledOut(*control); });
    prefer(stays);
    if (!begins) {
        // Beside what was switched off stands what switches it on again.
        prefer([&](const Ref<Control>& control) {
            const Box area = AreaOf(control->object());
            return area.min.y <= middle_.y && middle_.y <= area.min.y + area.size.y;
        });
    } else {
        // The list is what one has come for.
        prefer(is_list);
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
    if (!framed_ || !framed_->object().GetInParents<CommonTabBar>()) return;
    Hide();
    framed_ = nullptr;
}

void PageCursor::MoveTo(const Ref<Control>& control) {
    Hide();
    framed_ = control;
    expected_ = nullptr;
    returns_ = false;
    aside_.reset();
    Show();
    const auto field = framed_.As<TextInput>();
    if (field && driven_ && !SolvaneActionsAssessor::GetIsControllerMode()) field->OnSubmit();
}

void PageCursor::GoRound(Ref<SceneObject> part, Round round) {
    const auto known = std::ranges::find(roundParts_, part, &RoundPart::object);
    (known == roundParts_.end() ? roundParts_.emplace_back() : *known) = {std::move(part), round};
}

void PageCursor::Move(glm::vec2 way) {
    if (!framed_) return;
    if (framed_->MoveInside(way)) {
        aside_.reset();
        isUsed_ = true;
        return EndPause();
    }
    const Ref<Control> around = Around(way);
    Ref<Control> next = Back(way);
    if (!next) next = around ? around : Ahead(way);
    if (!next) return;
    isUsed_ = true;
    EndPause();
    // Whoever goes round passes through all of a list.
    if (const auto list = around.As<ItemListBase>(); list && way.y != 0) list->MoveCursorToEnd(way.y > 0);
    const Ref<Control> before = framed_;
    MoveTo(next);
    if (way.x != 0) aside_ = Step{before, next, way};
}

Ref<Control> PageCursor::Back(glm::vec2 way) const {
    const bool turns = aside_ && way == -aside_->way && framed_ == aside_->to && aside_->from;
    return turns && IsOffered(*aside_->from) ? aside_->from : nullptr;
}

// Between the two, below 0 where they overlap.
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
    return Framed() && drivenSince_ != Time::Frame() && IsBelow(Framed(), part);
}

Ref<Control> PageCursor::Around(glm::vec2 way) const {
    const int ahead = way.x != 0 ? 0 : 1, aside = 1 - ahead;
    const auto part = std::ranges::find_if(roundParts_, [&](const RoundPart& candidate) {
        const bool goes_round = candidate.round != (ahead == 0 ? Round::Columns : Round::Rows);
        return goes_round && candidate.object && IsBelow(&framed_->object(), *candidate.object);
    });
    if (part == roundParts_.end()) return nullptr;
    const bool is_forward = way.x > 0 || way.y < 0;
    const Box from = AreaOf(PlaceOf(*framed_));
    auto controls = Controls();
    std::erase_if(controls, [&](const Ref<Control>& control) {
        const Box to = AreaOf(control->object());
        const bool is_beside = Gap(from, to, ahead) < -std::min(from.size[ahead], to.size[ahead]) / 2;
        return !IsBelow(&control->object(), *part->object) || is_beside ||
               (ahead == 0 && Gap(from, to, aside) >= 0);
    });
    // The next row that way, or the first from the other side; of a row, the main button or the nearest.
    const auto next = std::ranges::min_element(controls, {}, [&](const Ref<Control>& control) {
        const Box to = AreaOf(control->object());
        const bool is_behind = (to.min[ahead] > from.min[ahead]) != is_forward;
        const float edge = is_forward ? to.min[ahead] : -to.min[ahead] - to.size[ahead];
        return std::tuple(is_behind, std::lround(edge), control != decide_, Gap(from, to, aside));
    });
    return next == controls.end() ? nullptr : *next;
}

Ref<Control> PageCursor::Ahead(glm::vec2 way) const {
    const int ahead = way.x != 0 ? 0 : 1, aside = 1 - ahead;
    const bool is_forward = way.x > 0 || way.y < 0;
    const Box from = AreaOf(PlaceOf(*framed_));
    const float width = AreaOf(object()).size.x;
    // What has nobody beside it leads to the side only where nothing lies below or above it.
    bool is_alone = ahead == 0;
    Ref<Control> best;
    bool is_beside = false;
    float least = std::numeric_limits<float>::max();
    for (const Ref<Control>& control : Controls()) {
        if (control == framed_) continue;
        const auto banners = control->object().GetInParents<BannerList>();
        const auto carousel = banners ? control->object().GetInParents<CarouselScroller>() : nullptr;
        // A banner may be on its way there.
        const Box to = AreaOf(carousel ? carousel->object() : control->object());
        // The arrows beside banners belong to these.
        if (banners && !carousel && framed_->object().GetInParents<BannerList>() != banners) continue;
        const auto gap = [&](int axis) { return Gap(from, to, axis); };
        if (gap(aside) < 0) is_alone = false;
        const bool is_ahead =
            (to.min[ahead] + to.size[ahead] / 2 > from.min[ahead] + from.size[ahead] / 2) == is_forward;
        if (!is_ahead || gap(ahead) < -std::min(from.size[ahead], to.size[ahead]) / 2) continue;
        // To the side it stays in its row as long as there is something, and upwards on its side of the page.
        const bool is_in_row = gap(aside) < (ahead == 1 ? width / 3 : 0);
        // At its end a slider leaves its row to nobody.
        if (!is_in_row && framed_.As<Slider>()) continue;
        // The next row comes before a farther one that lies straight ahead. Of a row, the main button is
        // first.
        const float shift = control == decide_ ? 0 : std::abs(to.min[aside] - from.min[aside]) / 100;
        const float distance = std::max(gap(ahead), 0.0f) +
                               (ahead == 0 ? 4.0f : 0.3f) * std::max(gap(aside), 0.0f) + shift +
                               (is_in_row ? 0 : width);
        if (distance >= least) continue;
        least = distance;
        best = control;
        is_beside = gap(ahead) >= 0;
    }
    // Tabs and lists are left that way all the same, as they may be long.
    const bool is_long = framed_.As<ItemListBase>() || framed_->object().GetInParents<CommonTabBar>();
    return is_alone && !is_beside && !is_long ? nullptr : best;
}

void PageCursor::EndPause() {
    // A direction that he has held since before goes on without his meaning it.
    const auto data = data_.lock();
    if (!data || !data->IsRepeating()) pause_.reset();
}

void PageCursor::Press() {
    // The key that brings the frame presses nothing that the player doesn't see.
    if (pause_ || (drivenSince_ == Time::Frame() && !IsEvident())) return;
    isUsed_ = true;
    const Ref<Control> used = DecidesForPage() ? decide_ : framed_;
    // It may be meant once more.
    if (used != decide_) returns_ = false;
    const auto pressed = used ? used->object().Get<SubmitHandler>() : nullptr;
    pressedIn_ = Time::Frame();
    if (pressed) pressed->OnSubmit();
}

void PageCursor::ReturnToDecide(bool has_changed) {
    returns_ = bool(decide_);
    if (has_changed) EndPause();
    if (returns_ && pressedIn_ == Time::Frame()) pause_.emplace();
}

bool PageCursor::DecidesForPage() const {
    return decide_ && framed_ && (framed_ == decide_ || !framed_->object().Get<SubmitHandler>());
}

bool PageCursor::IsEvident() const {
    if (!framed_) return false;
    const SceneObject* clicked = Selection::Current();
    while (clicked && clicked != &PlaceOf(*framed_))
        clicked = clicked->Parent();
    if (clicked) return true;
    if (!DecidesForPage()) return false;
    // Where the whole screen answers, other buttons are only beside that.
    const auto controls = Controls();
    return std::ranges::find(controls, decide_) == controls.end() ||
           std::ranges::none_of(controls, [this](const Ref<Control>& control) {
               return control != decide_ && control->object().Get<SubmitHandler>();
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
    framed_ = control;
    returns_ = false;
    EndPause();
}

void PageCursor::AcceptText(const std::string& text) {
    if (!driven_) return;
    const auto fields = object().GetAllInChildren<TextInput>();
    const auto here = std::ranges::find(fields, framed_.As<TextInput>());
    if (here != fields.end() && std::next(here) != fields.end()) return (*std::next(here))->OnSubmit();
    if (!decide_ || !IsOffered(*decide_)) return;
    MoveTo(decide_);
    // Without any he may only have meant to go on.
    if (!text.empty()) decide_->object().Need<SubmitHandler>().OnSubmit();
}

bool PageCursor::FollowTyping() {
    TextInput* field = TextInput::Focused();
    const bool types = field && field->object().GetInParents<PageCursor>() == this;
    const bool typed = std::exchange(types_, types);
    if (!types) return false;
    if (framed_ != field) {
        Hide();
        framed_ = field;
        Show();
    }
    // The arrow that has led there doesn't count.
    if (!typed) return true;
    const int way = Input::WasPressed("<Keyboard>/upArrow") - Input::WasPressed("<Keyboard>/downArrow");
    if (way == 0 || field->IsComposing()) return true;
    types_ = false;
    Selection::Select(nullptr);
    Move({0, way});
    return true;
}

void PageCursor::OnFrame() {
    if (pause_ && pause_->IsOver()) pause_.reset();
    // While the page waits for something, the frame stays where it is.
    if (!driven_) return FollowClick();
    if (UsabilityOf(object()) != Usability::Usable || FollowTyping()) return;
    if (carousel_ && carousel_->IsTurning()) return;
    if (Begins()) isUsed_ = false;
    if (isUsed_ || decide_) expected_ = nullptr;
    // It was on the open tab, and a finger has opened another one.
    if (!isUsed_ && framed_ && IsOffered(*framed_)) LeaveTabs();
    if (returns_ && framed_ != decide_ && IsOffered(*decide_)) {
        MoveTo(decide_);
    } else if (expected_ && IsOffered(*expected_)) {
        MoveTo(std::exchange(expected_, nullptr));
    } else if (framed_ && (IsOffered(*framed_) || IsOpenTab(*framed_)) && !IsScrolledOut(*framed_)) {
        middle_ = MiddleOf(*framed_);
    } else {
        // What has just come has no place yet.
        object().Need<Rect>().Arrange();
        const auto next = Next();
        if (!next || next == framed_) return;
        // The player may be scrolling.
        Hide();
        framed_ = next;
        isUsed_ = false;
        Show(false);
    }
}

void PageCursor::Show(bool scrolls) {
    Hide();
    if (!driven_ || !framed_) return;
    // Its banner may have gone meanwhile: another one stands there.
    carousel_ = framed_->object().GetInParents<CarouselScroller>();
    const bool is_banner = carousel_ && framed_->object().GetInParents<BannerList>();
    const Box place = AreaOf(is_banner ? carousel_->object() : PlaceOf(*framed_));
    middle_ = place.min + place.size / 2.0f;
    // It tells of Decide only while that presses it.
    if (decideKey_) decideKey_->object().SetActive(DecidesForPage());
    // On pages with a list the guide means that.
    const bool decides_else =
        decide_ ? !DecidesForPage() : !framed_.As<ItemListBase>() && object().GetInChildren<ItemListBase>();
    if (const auto data = data_.lock()) data->SetDecidesElse(decides_else);
    if (const auto list = framed_.As<ItemListBase>()) return list->ShowCursor(true);
    const auto frame = AuthoredTemplate::Find("UI/CursorFrame");
    if (carousel_) carousel_->SetHeld(true);
    if (is_banner) {
        // It would cut the frame off.
        frame_ = &frame->Instantiate(object());
        constexpr float outside = 10;
        const Rect& page = object().Need<Rect>();
        const glm::vec2 start = page.FromScreen(place.min) - outside;
        Rect::Of(*frame_)->Place({start, page.FromScreen(place.min + place.size) + outside - start});
        return;
    }
    frame_ = &frame->Instantiate(framed_->object());
    // Below what stands on its corners.
    frame_->SetSiblingIndex(0);
    if (!scrolls || carousel_) return;
    if (const auto area = framed_->object().GetInParents<ScrollView>()) {
        const Rect& rect = framed_->object().Need<Rect>();
        // With a part of what comes next.
        const glm::vec2 room = Rect::Of(area->object())->Area() - rect.Area();
        const glm::vec2 beside =
            glm::clamp(rect.Area() / 3.0f, glm::vec2(0), glm::max(room / 2.0f, glm::vec2(0)));
        area->KeepInView({area->content->FromScreen(rect.ToScreen() * glm::vec3(0, 0, 1)) - beside,
                          rect.Area() + 2.0f * beside});
    }
}

void PageCursor::Hide() {
    if (const auto list = framed_.As<ItemListBase>()) list->ShowCursor(false);
    SceneObject::Remove(std::exchange(frame_, nullptr).Get());
    if (const auto carousel = std::exchange(carousel_, nullptr)) carousel->SetHeld(false);
}

}
