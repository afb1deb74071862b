#pragma once

#include "game/data/NetworkPlayerObject.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class EventBonusBadge;
class StylePreview;
enum class StatusEffectType : int;

// Somebody who goes into a co-op battle: he stands there in the style that he brings. Without anybody there
// is a free place.
class MultiCoopStyleView final : public Behaviour {
public:
    using Member = NetworkPlayerObject::NetworkCharacterParameter;

    Ref<StylePreview> model_root;
    // All of him, and what is there instead.
    Ref<SceneObject> visible_root, recruitment_image;
    Ref<Image> type_icon, rarity_image;
    Ref<Label> style_name_text, chara_name_text, level_text, power_text;
    // These belong to a room's member.
    Ref<Label> user_name_text;
    Ref<SceneObject> preparation_root, preparation_ok, preparation_ng;
    // What the event adds to his points and to his blows.
    Ref<EventBonusBadge> bonus_badge1, bonus_badge2;
    Ref<CustomButton> change_button, expulsion_button, user_detail_button;

    const std::string& UserID() const { return user_id; }
    int GetPower() const { return power; }
    // Seconds since the room's member in this place has changed.
    double SecondsSinceChange() const;
    // The player's own choice.
    void SetStyle(const ClientAPI::ResponseCoopQuestList::StyleDetailData& in_style);
    // May be asked in every frame.
    void SetUserStyle(const Member& in_member);
    void SetPreparationState(bool in_state);
    void ReleaseModel();

private:
    static int GetSpEffectParam(const Member& member, StatusEffectType effect);
    void Show(int style_id, int level, int in_power, std::vector<ClientAPI::UserInfo::CostumeData> costumes);

    std::string user_id;
    int power = 0;
    double changed_at = 0;
    // The member as he was shown.
    std::vector<uint32_t> member;
};

}
