/*
 * Declares the profile menu, which joins the labels and buttons of the scene with the values that
 * the player can change. The title and the favourite style are chosen on pages of their own, which
 * the scene holds and waits for.
 */
#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/OptimisticValue.h"

namespace solvane {

class CustomButton;
class ProfileMenuFavoriteStyleChange;
class ProfileMenuTitleChange;
class StylePreview;
class TitleIcon;

// The player's profile as others see it, with buttons to change it.
class ProfileMenuScene final : public MenuSceneBase {
public:
    Ref<Label> _name_label, _comment_label, _rank_label, _id_label;
    Ref<TitleIcon> _title_icon;
    Ref<CustomButton> _name_button, _comment_button, _title_button, _favorite_button;
    Ref<CustomButton> _id_button, _rank_button, _mastery_button;
    // Shows the favourite style.
    Ref<StylePreview> _preview;
    Ref<ProfileMenuFavoriteStyleChange> _favorite_style_change;
    Ref<ProfileMenuTitleChange> _title_change;

protected:
    Task<> Begin() override;

private:
    void MakeValues();
    void BindButtons();
    Task<> ChangeName();
    Task<> ChangeComment();
    Task<> ChangeTitle();
    Task<> ChangeFavorite();
    Task<> CopyId();
    Task<> CheckRank();
    Task<> CheckMastery();

    // These have no source, API or display until MakeValues assigns them, so nothing may read or
    // set them earlier.
    OptimisticValue<std::string> name_, comment_;
    OptimisticValue<int> title_, favorite_;
};

}
