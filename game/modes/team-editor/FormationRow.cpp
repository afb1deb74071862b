/*
 * Draws a team as a front and a back row of icons, keeps the selected place, and steers the focus
 * between the icons and a list beside them. PlaceIcons must run first on each display, because it
 * orders _formationIcons so that the index is the place and the other methods rely on that. Clicks
 * arrive through Press and focus moves through OnFrame. Both select through Choose, which reports
 * to `chosen`. The focus handling starts with BindInputs; until then cursor_ is null and the rows
 * only display and take clicks.
 */
#include "game/modes/team-editor/FormationRow.h"

#include "engine/ui/Canvas.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuPage.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/BackButton.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/ItemList.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

void FormationIcon::SetData(const StyleParameter* style, int event) {
    _icon->object().SetActive(style);
    // The marker for an empty place appears only on icons that can be pressed. So `interactable`
    // must be set before this call, as PlaceIcons does.
    _empty->SetActive(!style && _iconButton->interactable);
    const auto bonuses = style ? EventBonusOf(event, style->style_id) : std::vector<EventSpecialEffectData>();
    SystemUtility::SetupEventBonusBadgesData({_bonusBadge}, bonuses, style ? style->awakening : 0, false);
    if (style) _icon->SetData(style, MasterDataAccessor::instance()->GetStyleMaster(style->style_id));
}

std::vector<bool> FormationRow::IsInFront(int formation) {
    const auto places = MasterDataAccessor::instance()->GetFormationMasterData(formation);
    // Positions relative to the formation's middle. Places behind the middle have negative positions.
    float foremost = 0, hindmost = -1;
    for (const auto& place : places) {
        foremost = std::max(foremost, place->formationPositionZ);
        hindmost = std::min(hindmost, place->formationPositionZ);
    }
    // The front row contains the places that are at most `-hindmost / 2` behind `foremost`.
    std::vector<bool> are_in_front;
    // With positions 2, 1, 0 and -2, the limit is 2 - 1 = 1, so the first two places are in front.
    // If all are at 0, hindmost keeps its start value of -1, the limit is -0.5, and all places are
    // in front.
    for (const auto& place : places)
        are_in_front.push_back(place->formationPositionZ >= foremost + 0.5f * hindmost);
    return are_in_front;
}

void FormationRow::OnCreate() {
    for (const auto* row : {&_frontFormationIcons, &_backFormationIcons})
        for (const auto& icon : *row)
            icon->_iconButton->AddClickEvent({this, [this, icon] { Press(*icon); }});
}

void FormationRow::Choose(const FormationIcon& icon) {
    const auto found = std::ranges::find(_formationIcons, &icon, &Ref<FormationIcon>::Get);
    const int place = int(found - _formationIcons.begin());
    // Pressing the selected place again must not call `chosen` a second time.
    if (place == selectedPlace_) return;
    // Select before calling `chosen`, because the pages' handlers read the selected place from
    // this row.
    SelectIcon(place);
    chosen(place);
}

void FormationRow::Press(const FormationIcon& icon) {
    Choose(icon);
    if (!cursor_) return;
    // A mouse click doesn't always move the cursor, so move the cursor to the pressed icon.
    cursor_->MoveTo(icon._iconButton);
    if (cursor_->Focused()) MoveToNext();
}

// Gamepad and keys

void FormationRow::BindInputs(ControllerData& data, const MenuPage& page, const Behaviour& list, Next next) {
    cursor_ = &page.object().GetOrAdd<PageCursor>();
    cursor_->WrapAround(&object(), PageCursor::WrapAxis::Columns);
    list_ = &list.object();
    next_ = std::move(next);
    const Ref<CustomButton> way_back = page._backButton->GetButton();
    data.SetUICommonAction(ControllerData::UICommonType::Cancel,
                           {this, [this, way_back] { GoBack(way_back); }}, &way_back->object());
}

void FormationRow::MoveToNext() {
    // The page decides where to go, given the control that last had the focus in the list. If it
    // returns null or an inactive control, the focus stays where it is.
    const Ref<Control> next = next_(lastInList_);
    if (next && next->IsActive()) cursor_->MoveTo(next);
}

void FormationRow::GoBack(const Ref<CustomButton>& way_back) {
    const SceneObject* focused = cursor_->Focused();
    // Cancel works in two steps. From the list it returns to the selected place; from an icon, the
    // back button or no focus at all it presses the back button.
    const bool is_elsewhere = focused && !focused->Get<FormationIcon>() && focused != &way_back->object();
    if (!is_elsewhere || !SelectedButton()) return way_back->ClickEventController();
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Back);
    cursor_->MoveTo(SelectedButton());
}

void FormationRow::OnFrame() {
    const SceneObject* focused = cursor_ ? cursor_->Focused() : nullptr;
    const auto icon = focused ? focused->Get<FormationIcon>() : nullptr;
    const bool is_in_list = focused && cursor_->IsSeenIn(*list_);
    // Store where the focus is now and take where it was in the last frame. The branches below
    // react to the move between the two.
    const Framed before = std::exchange(framed_, icon         ? Framed::Place
                                                 : is_in_list ? Framed::List
                                                              : Framed::Nothing);
    if (icon && icon->_iconButton != SelectedButton()) {
        if (before == Framed::Place || !SelectedButton()) return Choose(*icon);
        // When the focus comes from outside the formation, the selected place must not change. Put the focus
        // back where it was in `list_`, or else on the selected place.
        const bool stays =
            before == Framed::List && lastInList_ && lastInList_->IsActive() && lastInList_->IsUsable();
        // The focus is going back to the list, so record that. If framed_ stayed at Place, the
        // next frame would take it for a move from the formation into the list and call
        // MoveToNext.
        if (stays) framed_ = Framed::List;
        cursor_->MoveTo(stays ? lastInList_ : SelectedButton());
    } else if (is_in_list && before == Framed::Place) {
        // The focus has just left the formation for the list. Let the page pick the control to
        // enter at, rather than the one the cursor happened to reach.
        MoveToNext();
    } else if (is_in_list) {
        // Inside an item list, remember the list itself and not the single cell.
        const Ref<Control> list = focused->GetInParents<ItemListBase>();
        lastInList_ = list ? list : focused->Get<Control>();
    }
}

// Display

void FormationRow::PlaceIcons(int formation) {
    _formationIcons.clear();
    size_t front = 0, back = 0;
    // Each place takes the next free icon of its row. Front, back, front gives front icon 0, back
    // icon 0, front icon 1, and leaves front at 2 and back at 1.
    for (bool is_in_front : IsInFront(formation)) {
        const auto& row = is_in_front ? _frontFormationIcons : _backFormationIcons;
        size_t& next = is_in_front ? front : back;
        // When a row has run out of icons, this place and all later ones get none, so
        // _formationIcons can be shorter than the formation.
        if (next == row.size()) break;
        _formationIcons.push_back(row[next++]);
    }
    for (const auto& [row, count] : {std::pair(&_frontFormationIcons, front), {&_backFormationIcons, back}})
        for (size_t i = 0; i < row->size(); ++i) {
            (*row)[i]->object().SetActive(i < count);
            (*row)[i]->_iconButton->interactable = bool(chosen);
        }
    // The icons may now stand for other places, so set the selection marks again.
    SelectIcon(selectedPlace_);
}

// Shows each row that has a visible icon, and hides the other rows.
void FormationRow::ShowRows() {
    for (const auto& [row, icons] :
         {std::pair(_frontRow, &_frontFormationIcons), {_backRow, &_backFormationIcons}})
        row->SetActive(
            std::ranges::any_of(*icons, [](const auto& icon) { return icon->object().ActiveSelf(); }));
}

void FormationRow::SetFormation(const TeamData& team) {
    PlaceIcons(team.formationId);
    for (size_t i = 0; i < _formationIcons.size(); ++i) {
        // There can be more icons than members. Those places are looked up with style 0.
        const int style = i < team.members.size() ? team.members[i].style_id : 0;
        _formationIcons[i]->SetData(GameDataAccessor::instance()->GetStyleParameter(style), team.eventId);
    }
    ShowRows();
}

void FormationRow::HideEmptyPlaces(FunctionRef<bool(int place)> is_taken) {
    const auto show = [](SceneObject& part, bool shown) { part.GetOrAdd<CanvasGroup>().alpha = shown; };
    // Start with both rows transparent. One taken place is enough to make its row visible again.
    show(*_frontRow, false);
    show(*_backRow, false);
    for (int i = 0; i < int(_formationIcons.size()); ++i) {
        const Ref<FormationIcon>& icon = _formationIcons[size_t(i)];
        show(icon->object(), is_taken(i));
        const bool is_in_front = std::ranges::count(_frontFormationIcons, icon) > 0;
        if (is_taken(i)) show(is_in_front ? *_frontRow : *_backRow, true);
    }
}

void FormationRow::SetFormationByFinalMenu(const TeamData& team) {
    SetFormation(team);
    HideEmptyPlaces([&](int place) {
        return size_t(place) < team.members.size() &&
               TeamData::IsMember(team.members[size_t(place)].style_id);
    });
}

void FormationRow::SetFormationByFinalMenuOpponent(const OpponentTeamData& team) {
    PlaceIcons(team.formationId);
    for (size_t i = 0; i < _formationIcons.size(); ++i) {
        // Opponents' members are keyed by place, so a place without an entry is shown as empty.
        const auto member = team.members.find(int(i));
        // Pass no event, as opponents get no bonuses from events.
        _formationIcons[i]->SetData(member == team.members.end() ? nullptr : &member->second, 0);
    }
    ShowRows();
    HideEmptyPlaces([&](int place) { return team.members.contains(place); });
}

void FormationRow::SelectIcon(int place) {
    // This doesn't call `chosen`. Callers that select a place in code must update their own
    // display.
    selectedPlace_ = place;
    for (size_t i = 0; i < _formationIcons.size(); ++i)
        _formationIcons[i]->_select->SetActive(int(i) == place);
}

Ref<CustomButton> FormationRow::SelectedButton() const {
    // A negative place becomes a huge size_t and fails this test too, so the result is null
    // whenever no icon matches.
    return size_t(selectedPlace_) < _formationIcons.size()
               ? _formationIcons[size_t(selectedPlace_)]->_iconButton
               : nullptr;
}

void TeamFormationInfo::SetFormation(const TeamData& team) {
    _formations->SetFormation(team);
    _partyTotalPower->text = LocalizeManager::instance()->ToStringInteger(team.Power());
}

}
