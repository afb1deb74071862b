#pragma once

#include "engine/core/Reflection.h"

// The player's settings. These records are also the format of the settings in the save file.
namespace solvane {

struct SoundParameter {
    static constexpr int CATEGORY_NUM = 4;
    static constexpr float DEFAULT_VOLUME = 10;
    // The volume, from 0 to 10.
    struct Volume {
        float volume_value = DEFAULT_VOLUME;
        bool is_mute = false;
        FIELDS(Volume, volume_value, is_mute)
    };
    // In the order BGM, SE, system SE, voice.
    std::vector<Volume> volume = std::vector<Volume>(CATEGORY_NUM);
    FIELDS(SoundParameter, volume)
};

struct GraphicsParameter {
    static constexpr int DEFAULT_FRAME_RATE = 30;
    static constexpr int QUALITY_NUM = 3;
    int quality = 1;
    int framerate = DEFAULT_FRAME_RATE;
    FIELDS(GraphicsParameter, quality, framerate)
};

struct BrightnessParameter {
    static constexpr int BRIGHTNESS_NUM = 3;
    int brightness = 1;
    FIELDS(BrightnessParameter, brightness)
};

struct OperationParameter {
    enum class Flag { None = 0, FirstBattleCheck = 1, Battle = 2, MultiCoop = 4 };
    static constexpr int DEVICE_NUM = 2;
    static constexpr int CAMERA_SHAKE_NUM = 3;
    static constexpr int CAMERA_ROTATION_NUM = 3;

    bool is_flip_vertical = false;
    bool is_flip_horizonal = false;
    int use_device = 0;
    std::vector<int> _button_index;
    int camera_shake_id = 2;
    int camera_rotaion_id = 0;

    void AddAutoFlag(Flag flag) { auto_flag |= int(flag); }
    void DelAutoFlag(Flag flag) { auto_flag &= ~int(flag); }
    void SetAutoFlag(Flag flag) { auto_flag = int(flag); }
    void SetAutoFlag(int flags) { auto_flag = flags; }
    bool IsAutoFlag(Flag flag) const { return (auto_flag & int(flag)) == int(flag); }

private:
    int auto_flag = 0;

public:
    FIELDS(OperationParameter, is_flip_vertical, is_flip_horizonal, use_device, _button_index, auto_flag,
           camera_shake_id, camera_rotaion_id)
};

struct DownloadParameter {
    bool is_voice_download = true;
    FIELDS(DownloadParameter, is_voice_download)
};

struct LanguageParameter {
    static constexpr int DEFAULT_LANGUAGE = 0;
    int lang_index = DEFAULT_LANGUAGE;
    std::string lang = "ja";
    FIELDS(LanguageParameter, lang_index, lang)
};

struct NoticeParameter {
    bool is_send_notice = true;
    bool is_alert_active = true;
    FIELDS(NoticeParameter, is_send_notice, is_alert_active)
};

struct MultiplayRoomSetting {
    bool recommend_combat_power_flag = false;
    int recommend_combat_power = 0;
    bool passward_flag = false;
    std::string passward_text;
    FIELDS(MultiplayRoomSetting, recommend_combat_power_flag, recommend_combat_power, passward_flag,
           passward_text)
};

struct EventMarathonParameter {
    int appearingEnemyCount = 3;
    FIELDS(EventMarathonParameter, appearingEnemyCount)
};

// Unused and always empty, but a part of the save file's format. The game uses ReviewInfoManager instead.
struct ReviewInfo {
    std::string server_api;
    std::string server_resource;
    FIELDS(ReviewInfo, server_api, server_resource)
};

// The version of the master data when a table was last read. If the server has a newer version, the table is
// downloaded again.
struct MasterLastUpdatedVersion {
    std::string name;
    int version = 0;
    FIELDS(MasterLastUpdatedVersion, name, version)
};

// A sub quest that the story offers, or has offered before.
struct SubQuestParameter {
    int sub_quest_id = 0;
    int status_type = 0;
    int order_count = 0;
    FIELDS(SubQuestParameter, sub_quest_id, status_type, order_count)
};

// How often the player did something, for the platform's achievements.
struct PlayLog {
    std::string name;
    int num = 0;
    FIELDS(PlayLog, name, num)
};

}
