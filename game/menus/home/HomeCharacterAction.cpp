/*
 * Manages the places for the party's characters on the home screen: one main view and a list of
 * sub views, which most methods treat alike through Views. CreateCharacterModel asks FreeView for
 * a place and loads the style into it, so the order of the calls decides who stands where. A place
 * counts as taken while its IsResistStyleId returns true. The frame update passes the elapsed time
 * on to all views.
 */
#include "game/menus/home/HomeCharacterAction.h"

#include "engine/core/Random.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

std::vector<CharacterViewBase*> HomeCharacterAction::Views() const {
    // The pointers don't own the views. They stay valid as long as the members that own the views
    // are unchanged.
    std::vector<CharacterViewBase*> views = {_main_character.Get()};
    for (const auto& sub : _sub_character_list)
        views.push_back(sub.Get());
    return views;
}

void HomeCharacterAction::OnCreate() {
    for (CharacterViewBase* view : Views())
        view->Initialize([this](int character_id) { return _battle_face_emotion->Find(character_id).get(); },
                         _blend_out_normalized_time);
}

void HomeCharacterAction::OnRemove() {
    for (CharacterViewBase* view : Views())
        view->Release();
}

void HomeCharacterAction::OnFrame() {
    const float delta_time = Time::Delta();
    for (CharacterViewBase* view : Views())
        view->Update(delta_time);
}

// Returns the main view first, then a free sub view, and null if everything is taken.
CharacterViewBase* HomeCharacterAction::FreeView() const {
    if (!_main_character->IsResistStyleId()) return _main_character.Get();
    std::vector<CharacterViewSub*> free;
    for (const auto& sub : _sub_character_list)
        if (!sub->IsResistStyleId()) free.push_back(sub.Get());
    if (free.empty()) return nullptr;
    // The first two places are on both sides of the talking character. If no place is taken yet, choose one
    // of these two at random.
    constexpr int sides = 2;
    const bool is_first = free.size() == _sub_character_list.size();
    // If the random draw takes place 1, the next characters get 0, 2 and 3, because later calls
    // take the first free place. The draw needs at least two sub places.
    return free.at(is_first ? size_t(Random::Below(sides)) : 0);
}

void HomeCharacterAction::CreateCharacterModel(int in_style_id,
                                               const ModelGenerator::CostumeDatas& in_costume_data_list,
                                               Callback<> in_on_loaded_action) {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(in_style_id);
    CharacterViewBase* view = FreeView();
    // In this case `in_on_loaded_action` isn't called, so a caller must not wait for it.
    if (!view) return;
    // Only the talking character is recorded in the system data as the one in the center.
    if (view == _main_character.Get())
        GameDataAccessor::instance()->system->home_center_another_character_id =
            style->another_character_id();
    view->Load(style, in_costume_data_list, std::move(in_on_loaded_action));
}

void HomeCharacterAction::ClearData() {
    for (CharacterViewBase* view : Views())
        view->ClearData();
}

void HomeCharacterAction::SetVisible(bool in_active) {
    for (CharacterViewBase* view : Views())
        view->SetVisible(in_active);
}

void HomeCharacterAction::Stop(bool in_is_force_stop) {
    _main_character->Stop(in_is_force_stop);
    // After a gentle stop the sub characters keep moving. Continue can still be called on all
    // views.
    if (!in_is_force_stop) return;
    for (const auto& sub : _sub_character_list)
        sub->Stop();
}

void HomeCharacterAction::Continue() {
    _main_character->Continue();
    for (const auto& sub : _sub_character_list)
        sub->Continue();
}

}
