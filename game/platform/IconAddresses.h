#pragma once

namespace engine {
class Picture;
}

namespace solvane {

struct StatusEffectData;
enum class ItemType : int;
enum class QuestTypes;
enum class SkillType : int;
enum class StatusEffectType : int;
enum class StyleType;

// Addresses of the icons for items, skills and effects.
namespace SystemUtility {

// Returns an empty address for ItemType::Title, as titles are shown by a TitleIcon.
std::string GetItemIconAddressName(int in_item_id, ItemType in_item_type);
std::string GetStyleTypeIconAddressName(StyleType in_style_type);
// Null if the type has no icon.
Task<std::shared_ptr<const Picture>> GetStyleTypeIcon(StyleType in_style_type);
// Returns an empty address if skills of this type have no icon.
std::string GetSkillIconAddressName(SkillType in_skill_type);
std::string GetEventSpecialEffectIconName(StatusEffectType in_status_effect_type);
std::string GetEventPointBounusIconPath(int inQuestId, QuestTypes inQuestType);
std::string GetEventBounusIconPath(const StatusEffectData* inStatusEffectData,
                                   StatusEffectType inStatusEffectType, int inQuestId,
                                   QuestTypes inQuestType);
// Always empty, as all platforms use the same pictures for the gamepad's buttons.
inline std::string GetPlatformResourceName() { return ""; }

}

}
