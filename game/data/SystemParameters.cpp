/*
 * Copies server replies and master rows into the player's data and runs the game's clock. The
 * clock is the server's time at login plus the time that `UpTime` has counted since then.
 */
#include "game/data/SystemParameters.h"

#include "engine/core/Text.h"
#include "engine/device/UpTime.h"
#include "game/data/master/CharacterRows.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

void VersionParameter::SetDownloadedVersion(int version) {
    resource_version = version;
    downloaded_resouce_rom_version = GameDefine::APP_VERSION;
}

// A null row means that there is no bonus, so old values are replaced by 0.
void StyleLevelBonusParameter::SetData(const MasteryBonusMasterData* data) {
    hp = data ? data->hpBonus : 0;
    atk = data ? data->atkBonus : 0;
    def = data ? data->defBonus : 0;
}

void PlayerRankBonusParameter::SetData(const PlayerRankMasterData* data) {
    hp = data ? data->hp_bonus : 0;
    atk = data ? data->atk_bonus : 0;
    def = data ? data->def_bonus : 0;
}

void EquipParameter::SetEquipData(const ClientAPI::UserInfo::EquipData& data) {
    instance_id = data.equipInsId;
    exp = data.exp;
    equip_id = data.equipId;
    level_release_num = uint8_t(data.levelReleaseNum);
    extra_ability_release_num = uint8_t(data.extraAbilityReleaseNum);
    locked = data.locked != 0;
    partyUseStatus = Split(data.partyUseStatus, ',');
    // An empty list means that no party uses the piece, so empty parts must go: "1,,2" becomes "1"
    // and "2".
    std::erase(partyUseStatus, "");
    acquisition_date = data.acquisitionDate;
    // Must stay last, because it works on the fields filled above. `level` is the only field not
    // copied from `data`.
    SystemUtility::CalcEquipmentLevel(*this);
}

void SystemParameters::SetResLoginUtcTime(int64_t time) {
    // The highest valid time is the end of the year 9999, in milliseconds. DateTime supports no later dates.
    if (time <= 0 || time > 253402300799999) return log::Warning("the server sent the invalid time {}", time);
    res_login_utc_time = time;
    res_login_app_real_time = UpTime();
}

// `UpTime` counts seconds, the result is in milliseconds: 90.5 seconds after the login, 90500 is
// added.
int64_t SystemParameters::GetNowTime() const {
    return res_login_utc_time + int64_t((UpTime() - res_login_app_real_time) * 1000);
}

}
