/*
 * Turns ids, text keys and master rows into localized texts. For an item id, KeysOf reads the text
 * keys from the row that fits the item's type, and TablesOf picks the string tables to search with
 * them. Both choose by the same ItemType, so a new type with its own rows and tables needs a case
 * in each, or it is treated as a plain item. The localized lookups end in Text, which asks
 * LocalizeManager anew each time, as nothing is cached here.
 */
#include "game/platform/DisplayNames.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {
namespace {

// Missing rows and types without a table arrive here as empty strings and come out as an empty
// text, without a call to LocalizeManager. `table` must not be null, because its first character
// is read.
std::string Text(const char* table, const std::string& key, TextArguments arguments = {}) {
    if (!*table || key.empty()) return "";
    return LocalizeManager::instance()->GetLocalizedString(table, key, std::move(arguments));
}

// The string tables with the texts for an item type.
struct ItemTables {
    const char *name = "", *text = "", *mainObtain = "";
};

// A table left out of a case keeps its empty default, so Text returns nothing for it: a Title, for
// example, has a name and a text but no mainObtain. Costume has no case and uses the tables of
// plain items.
ItemTables TablesOf(ItemType type) {
    switch (type) {
    case ItemType::None:
        return {};
    case ItemType::Piece:
        return {"PieceName", "PieceText", "PieceMainObtain"};
    case ItemType::Title:
        return {"HonourName", "HonourText"};
    case ItemType::Style:
        return {"StyleName", "StyleExplanation"};
    case ItemType::Equip:
        return {"Equip_Name", "EquipExplanation"};
    default:
        return {"ItemName", "ItemExplanation", "ItemMainObtain"};
    }
}

struct ItemKeys {
    std::string name, text;
};

ItemKeys KeysOf(int id, ItemType type) {
    auto master = MasterDataAccessor::instance();
    // Works for each row type that has both `name_id` and `text_id`. Style and Equip rows call
    // their name key differently and therefore build their ItemKeys themselves.
    auto keys = [](const auto& row) { return row ? ItemKeys{row->name_id, row->text_id} : ItemKeys(); };
    switch (type) {
    case ItemType::None:
        return {};
    case ItemType::Costume:
        // The key is built from the id without reading a row: id 12 gives COSTUME_NAME_12, which
        // GetItemName then looks up in the table "ItemName".
        return {fmt::format("COSTUME_NAME_{}", id), ""};
    case ItemType::Piece:
        return keys(master->GetPieceMaster(id));
    case ItemType::Title:
        return keys(master->GetHonourMasterData(id));
    case ItemType::Style: {
        auto row = master->GetStyleMaster(id);
        return row ? ItemKeys{row->name, row->text_id} : ItemKeys();
    }
    case ItemType::Equip: {
        auto row = master->GetEquipMaster(id);
        return row ? ItemKeys{row->nameId, row->text_id} : ItemKeys();
    }
    default:
        return keys(master->GetItemMaster(id));
    }
}

struct StyleTypeWords {
    const char *key = "", *icon = "";
};

// A type without a case gets empty words, which the functions below pass on as an empty text or
// icon name.
StyleTypeWords WordsOf(StyleType type) {
    switch (type) {
    case StyleType::None:
        return {"STYLE_TYPE_COMMON", "MainIcon_Element_00"};
    case StyleType::Attack:
        return {"STYLE_TYPE_ATTACK", "MainIcon_Element_01"};
    case StyleType::Defense:
        return {"STYLE_TYPE_DEFENSE", "MainIcon_Element_02"};
    case StyleType::Support:
        return {"STYLE_TYPE_SUPPORT", "MainIcon_Element_03"};
    default:
        return {};
    }
}

}

std::string SystemUtility::GetItemName(const std::string& in_key, ItemType in_item_type) {
    return Text(TablesOf(in_item_type).name, in_key);
}

std::string SystemUtility::GetItemName(int in_item_id, ItemType in_item_type) {
    // By id, a style's name includes its character's name. The overload that takes a key can't do
    // this, as it has no row to find the character with, and returns the style's name alone.
    if (in_item_type == ItemType::Style)
        return GetStyleCharacterName(MasterDataAccessor::instance()->GetStyleMaster(in_item_id));
    return GetItemName(KeysOf(in_item_id, in_item_type).name, in_item_type);
}

std::string SystemUtility::GetItemNameOrKey(int in_item_id, ItemType in_item_type) {
    std::string name = GetItemName(in_item_id, in_item_type);
    // For a Style, the fallback is the key of the style's name only, without the character. If
    // there is no row, the key is empty too, and so is the result.
    return name.empty() ? KeysOf(in_item_id, in_item_type).name : name;
}

std::string SystemUtility::GetItemNameSceneShop(int in_item_id, ItemType in_item_type) {
    // Each Stone gets the text of this one key, whatever its id is.
    return in_item_type == ItemType::Stone ? Text("ItemName", "ITEM_NAME_5000000")
                                           : GetItemName(in_item_id, in_item_type);
}

std::string SystemUtility::GetItemText(const std::string& in_key, ItemType in_item_type) {
    return Text(TablesOf(in_item_type).text, in_key);
}

std::string SystemUtility::GetItemText(int in_item_id, ItemType in_item_type) {
    return GetItemText(KeysOf(in_item_id, in_item_type).text, in_item_type);
}

std::string SystemUtility::GetItemMainObtain(const std::string& in_key, ItemType in_item_type) {
    return Text(TablesOf(in_item_type).mainObtain, in_key);
}

std::string SystemUtility::GetItemMainObtain(int in_item_id, ItemType in_item_type) {
    const auto master = MasterDataAccessor::instance();
    // Pieces have their own master table. The ids of all other types are looked up among the plain
    // items, but types without a mainObtain table still get an empty text, even if an item has the
    // same id.
    if (in_item_type == ItemType::Piece) {
        const auto piece = master->GetPieceMaster(in_item_id);
        return piece ? GetItemMainObtain(piece->main_obtain_id, in_item_type) : "";
    }
    const auto item = master->GetItemMaster(in_item_id);
    return item ? GetItemMainObtain(item->main_obtain_id, in_item_type) : "";
}

std::string SystemUtility::GetStyleName(const MasterRow<StyleMasterData>& in_data) {
    return in_data ? Text("StyleName", in_data->name) : "";
}

std::string SystemUtility::GetStyleCharacterName(const MasterRow<StyleMasterData>& in_data) {
    auto character = MasterDataAccessor::instance()->GetCharacterMaster(in_data);
    // The names are joined without a space or other separator. If one of the rows is missing, the
    // other name stands alone.
    return GetStyleName(in_data) + (character ? GetCharacterName(character->name) : "");
}

std::string SystemUtility::GetCharacterName(const std::string& in_key) {
    return Text("CharacterName", in_key);
}

std::string SystemUtility::GetMenuName(const std::string& in_key) { return Text("Menu", in_key); }

std::string SystemUtility::GetSkillName(const MasterRow<SkillMasterBase>& in_data) {
    return in_data ? Text("SkillName", in_data->name) : "";
}

std::string SystemUtility::GetSkillDesc(const MasterRow<SkillMasterBase>& in_data, TextArguments arguments) {
    return in_data ? Text("SkillText", in_data->text, std::move(arguments)) : "";
}

std::string SystemUtility::GetAbilityName(const MasterRow<SkillMasterBase>& in_data) {
    return in_data ? Text("AbilitySkillName", in_data->name) : "";
}

std::string SystemUtility::GetAbilityDesc(const MasterRow<SkillMasterBase>& in_data,
                                          TextArguments arguments) {
    return in_data ? Text("AbilitySkillText", in_data->text, std::move(arguments)) : "";
}

std::string SystemUtility::GetUnionThemeName(const MasterRow<UnionStruggleThemeResourceMasterData>& in_data) {
    return in_data ? Text("UnionStruggleThemeName", in_data->themeName) : "";
}

std::string SystemUtility::GetUnionThemeText(const std::string& in_key) {
    return Text("UnionStruggleThemeText", in_key);
}

std::string SystemUtility::GetUnionSystemText(const std::string& in_key) {
    return Text("UnionStruggleThemeSystem", in_key);
}

std::string SystemUtility::GetUnionDayOfWeek(DateTime inTime) {
    static constexpr const char* days[] = {"SUNDAY",   "MONDAY", "TUESDAY", "WEDNESDAY",
                                           "THURSDAY", "FRIDAY", "SATURDAY"};
    // The day is used as an index, so the array has to start with the day that DayOfWeek counts as
    // 0 and keep its order.
    return GetUnionSystemText(days[inTime.DayOfWeek()]);
}

MasterRow<UnionStruggleColorMasterData> SystemUtility::GetUnionColorData(int in_theme_id) {
    auto master = MasterDataAccessor::instance();
    auto theme = master->GetUnionStruggleThemeResourceMasterData(in_theme_id);
    // The colour is found in two steps, from the theme to its `unionColorId` and from there to the
    // colour's row. An unknown theme gives null, so callers have to check the result.
    return theme ? master->GetUnionStruggleColorMasterData(theme->unionColorId) : nullptr;
}

std::string SystemUtility::GetDefaultPartyName(int inIndex) {
    // Index 0 is shown as party 1. The index is widened to 64 bits before 1 is added, so even the
    // largest int can't overflow.
    return Text("Menu", "DEFAULT_PARTY_NAME", {int64_t(inIndex) + 1});
}

std::string SystemUtility::GetUnkownPlayerName() { return GetMenuName("UNKOWN_PLAYER_NAME"); }

std::string SystemUtility::GetStyleTypeName(StyleType inStyleType) {
    return GetMenuName(WordsOf(inStyleType).key);
}

std::string SystemUtility::GetStyleTypeNameWithIcon(StyleType inStyleType, const std::string& inIconOption) {
    StyleTypeWords words = WordsOf(inStyleType);
    // Without this check, an unknown type would make the key "_WITH_ICON", which isn't empty and
    // would pass the check in Text.
    if (!*words.key) return "";
    // Attack, for example, uses the key STYLE_TYPE_ATTACK_WITH_ICON with the arguments
    // "MainIcon_Element_01" and `inIconOption`, in this order. The text decides where they go.
    return Text("Menu", std::string(words.key) + "_WITH_ICON", {std::string(words.icon), inIconOption});
}

std::string SystemUtility::GetStyleTypeTextIconName(StyleType inStyleType) {
    return WordsOf(inStyleType).icon;
}

std::string SystemUtility::GetStyleLevelBonusTypeName(BonusType inType) {
    switch (inType) {
    case BonusType::Hp:
        return "体力";
    case BonusType::Attack:
        return "攻撃";
    case BonusType::Defense:
        return "防御";
    default:
        return "";
    }
}

}
