#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

namespace solvane {

struct EquipParameter;
enum class SoulType;

// Small services that many screens share.
class SystemUtility {
public:
    // Texts and data.
    static std::string GetDataSizeString(int64_t bytes);
    static std::vector<std::string> ParserCSV(std::string_view line);
    // Bit n is bit n mod 8 of byte n / 8.
    static std::vector<bool> BytesToBitArray(const std::vector<uint8_t>& bytes);

    // Time.
    static DateTime ConvertUnixTimeToDateTime(int64_t milliseconds) {
        return DateTime::FromUnixMilliseconds(milliseconds);
    }
    // The device's own clock.
    static int64_t GetUnixTime();

    // What the player holds.
    static int GetItemNum(int itemId);
    static int GetItemNumSceneShop(int itemId, int itemType);

    // Levels.
    static int GetStyleMaxLevel(uint8_t rarity);
    static int GetStyleMaxLevel(uint8_t rarity, int awakening);
    static SoulType GetSoulType(int equipId);
    static int GetEquipMaxLevel(uint8_t levelReleaseNum, uint8_t rarity, SoulType type);
    // From its experience.
    static void CalcEquipmentLevel(EquipParameter& equipment);

    // Settings and scenes.
    static void SetQuality(int level);
    static void SetSystemNotice(bool active, const std::string& language);
    static void SetObjectToMenuLightingLayer(SceneObject& object);
};

}
