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

// What stands for a thing on screens.
namespace SystemUtility {

// Titles have an icon of their own kind.
std::string GetItemIconAddressName(int in_item_id, ItemType in_item_type);
std::string GetStyleTypeIconAddressName(StyleType in_style_type);
// None when the type has no icon.
Task<std::shared_ptr<const Picture>> GetStyleTypeIcon(StyleType in_style_type);
// Of an active skill; empty for those that have none.
std::string GetSkillIconAddressName(SkillType in_skill_type);
std::string GetEventSpecialEffectIconName(StatusEffectType in_status_effect_type);
std::string GetEventPointBounusIconPath(int inQuestId, QuestTypes inQuestType);
std::string GetEventBounusIconPath(const StatusEffectData* inStatusEffectData,
                                   StatusEffectType inStatusEffectType, int inQuestId,
                                   QuestTypes inQuestType);
// Names the set of controller pictures.
inline std::string GetPlatformResourceName() { return ""; }

}

}
