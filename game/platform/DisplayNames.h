#pragma once

#include "engine/localisation/Format.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct SkillMasterBase;
struct StyleMasterData;
struct UnionStruggleColorMasterData;
struct UnionStruggleThemeResourceMasterData;
enum class BonusType;
enum class ItemType : int;
enum class StyleType;

// Names and descriptions in the player's language, found by the text keys of master rows. If there is no row
// or key, the text is empty.
namespace SystemUtility {

std::string GetItemName(const std::string& in_key, ItemType in_item_type);
std::string GetItemName(int in_item_id, ItemType in_item_type);
// Returns the item's name, or the name's text key if there is no text for it yet.
std::string GetItemNameOrKey(int in_item_id, ItemType in_item_type);
// Returns the item's name for a shop, where free and paid gems have the same name.
std::string GetItemNameSceneShop(int in_item_id, ItemType in_item_type);
std::string GetItemText(const std::string& in_key, ItemType in_item_type);
std::string GetItemText(int in_item_id, ItemType in_item_type);
// Where an item is mostly found.
std::string GetItemMainObtain(const std::string& in_key, ItemType in_item_type);
std::string GetItemMainObtain(int in_item_id, ItemType in_item_type);
std::string GetStyleName(const MasterRow<StyleMasterData>& in_data);
std::string GetStyleCharacterName(const MasterRow<StyleMasterData>& in_data);
std::string GetCharacterName(const std::string& in_key);
std::string GetMenuName(const std::string& in_key);
std::string GetSkillName(const MasterRow<SkillMasterBase>& in_data);
std::string GetSkillDesc(const MasterRow<SkillMasterBase>& in_data, TextArguments arguments);
std::string GetAbilityName(const MasterRow<SkillMasterBase>& in_data);
std::string GetAbilityDesc(const MasterRow<SkillMasterBase>& in_data, TextArguments arguments);
std::string GetUnionThemeName(const MasterRow<UnionStruggleThemeResourceMasterData>& in_data);
std::string GetUnionThemeText(const std::string& in_key);
std::string GetUnionSystemText(const std::string& in_key);
std::string GetUnionDayOfWeek(DateTime inTime);
MasterRow<UnionStruggleColorMasterData> GetUnionColorData(int in_theme_id);
// `inIndex` is counted from 0.
std::string GetDefaultPartyName(int inIndex);
// Returns a text to show for players whose name can't be shown.
std::string GetUnkownPlayerName();
std::string GetStyleTypeName(StyleType inStyleType);
// The type's name with its icon as a markup tag. `inIconOption` is added to the tag, for example
// " color=#FF0000FF".
std::string GetStyleTypeNameWithIcon(StyleType inStyleType, const std::string& inIconOption);
std::string GetStyleTypeTextIconName(StyleType inStyleType);
std::string GetStyleLevelBonusTypeName(BonusType inType);

}

}
