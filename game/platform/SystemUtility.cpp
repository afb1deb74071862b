/*
 * Formats sizes and texts, packs and unpacks bits, reads the app's version, and applies settings
 * for quality and notices. The conversions depend only on their arguments. The setting functions
 * work on shared managers and allow for a manager that doesn't exist.
 */
#include "game/platform/SystemUtility.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/files/Csv.h"
#include "engine/render/GraphicsDevice.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PushNotificationManager.h"

namespace solvane {

// Uses the largest unit, in steps of 1024, that gives at least 1: 512 becomes "512B" and 1536
// becomes "1.50KB".
std::string SystemUtility::GetDataSizeString(int64_t bytes) {
    double kilobytes = double(float(bytes) / 1024), megabytes = kilobytes / 1024,
           gigabytes = megabytes / 1024;
    if (gigabytes >= 1) return fmt::format("{:.2f}GB", gigabytes);
    if (megabytes >= 1) return fmt::format("{:.2f}MB", megabytes);
    return kilobytes >= 1 ? fmt::format("{:.2f}KB", kilobytes) : fmt::format("{}B", bytes);
}

std::vector<std::string> SystemUtility::ParserCSV(std::string_view line) {
    std::vector<std::string_view> cells;
    SplitCsvLine(line, cells);
    // The cells are only views, so they are copied into strings that the caller can keep.
    return {cells.begin(), cells.end()};
}

std::string SystemUtility::ConvertToFullWidth(std::string_view inputText) {
    std::u32string text = Decode(inputText);
    // The full-width forms of '!' to '~' lie 0xFEE0 higher: 'A' (0x41) becomes 0xFF21. The space
    // doesn't follow this pattern and needs its own case.
    for (char32_t& c : text)
        if (c == U' ')
            c = U'\u3000';
        else if (c > U' ' && c <= U'~')
            c += 0xFEE0;
    return Encode(text);
}

std::vector<bool> SystemUtility::BytesToBitArray(const std::vector<uint8_t>& bytes) {
    std::vector<bool> bits;
    for (uint8_t byte : bytes)
        for (int i = 0; i < 8; ++i)
            bits.push_back(byte >> i & 1);
    return bits;
}

std::vector<uint8_t> SystemUtility::BitArrayToBytes(const std::vector<bool>& in_bit_array) {
    // Rounds up, so 10 bits take 2 bytes. The 6 spare bits stay 0, and BytesToBitArray would
    // return them as well, 16 bits in all.
    std::vector<uint8_t> bytes((in_bit_array.size() + 7) / 8);
    for (size_t i = 0; i < in_bit_array.size(); ++i)
        bytes[i / 8] |= uint8_t(in_bit_array[i] << i % 8);
    return bytes;
}

int SystemUtility::GetAppVersion() {
    std::vector<std::string> parts = Split(GameDefine::APP_VERSION, '.');
    int major = 0, minor = 0;
    // Returns 0 if there are fewer than two parts or if one of the first two isn't a number.
    if (parts.size() < 2 || !ReadNumber(parts[0], major) || !ReadNumber(parts[1], minor)) return 0;
    return major * 1000 + minor;
}

void SystemUtility::SetQuality(int level) {
    GraphicsParameter& graphics = GameDataAccessor::instance()->system->graphics_data;
    // Stored before Save is called. The new quality also takes effect if there is no save manager.
    graphics.quality = level;
    if (auto save = SaveDataManager::instance())
        save->Save();
    else
        log::Info("SetQuality SaveDataManager.instance == null");
    GraphicsDevice::SetQuality(level);
    // Limits only the rate that is applied; the stored setting keeps its value.
    GraphicsDevice::SetFrameRate(std::clamp(graphics.framerate, 30, 120));
}

static Task<> ChangeSystemTopic(bool active, std::string language) {
    auto push = PushNotificationManager::instance();
    co_await (active ? push->SetTopic(language, NotificationTopicType::System)
                     : push->RemoveTopic(language, NotificationTopicType::System));
}

void SystemUtility::SetSystemNotice(bool active, const std::string& language) {
    // ChangeSystemTopic uses the manager without a check, so the check must be made here. The
    // caller doesn't wait for the result.
    if (PushNotificationManager::instance()) ChangeSystemTopic(active, language).Forget();
}

}
