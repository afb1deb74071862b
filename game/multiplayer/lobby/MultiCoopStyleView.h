#pragma once

#include "game/data/NetworkPlayerObject.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class EventBonusBadge;
class StylePreview;
enum class StatusEffectType : int;

// A place in a co-op team. Shows a model of the style that the member brings, or a sign that the place is
// free.
class MultiCoopStyleView final : public Behaviour {
public:
    using Member = NetworkPlayerObject::NetworkCharacterParameter;

    Ref<StylePreview> model_root;
    // `visible_root` is shown if there is a member, `recruitment_image` if the place in the team is free.
    Ref<SceneObject> visible_root, recruitment_image;
    Ref<Image> type_icon, rarity_image;
    Ref<Label> style_name_text, chara_name_text, level_text, power_text;
    // Only used if the view shows a member of a room.
    Ref<Label> user_name_text;
    Ref<SceneObject> preparation_root, preparation_ok, preparation_ng;
    // The member's bonuses in the event: more points, and more damage.
    Ref<EventBonusBadge> bonus_badge1, bonus_badge2;
    Ref<CustomButton> change_button, expulsion_button, user_detail_button;

    const std::string& UserID() const { return user_id; }
    int GetPower() const { return power; }
    // Seconds since this view began to show the current member of the room.
    double SecondsSinceChange() const;
    // Shows the style that the player has chosen.
    void SetStyle(const ClientAPI::ResponseCoopQuestList::StyleDetailData& in_style);
    // Shows the name and the character style of a room's member. Can be called in every frame: does nothing
    // if the member's data hasn't changed.
    void SetUserStyle(const Member& in_member);
    void SetPreparationState(bool in_state);
    void ReleaseModel();

private:
    static int GetSpEffectParam(const Member& member, StatusEffectType effect);
    void Show(int style_id, int level, int in_power, std::vector<ClientAPI::UserInfo::CostumeData> costumes);

    std::string user_id;
    int power = 0;
    double changed_at = 0;
    // The serialised data of the member that is shown.
    std::vector<uint32_t> member;
};

}
