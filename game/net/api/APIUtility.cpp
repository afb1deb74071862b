#include "game/net/api/APIUtility.h"

#include "engine/core/Global.h"
#include "engine/core/Phases.h"
#include "engine/files/Cipher.h"
#include "engine/files/Settings.h"
#include "engine/localisation/Localisation.h"
#include "game/data/ReviewInfoManager.h"

namespace solvane::ClientAPI {
namespace {

Global<ApiSettings> apiSettings;
const PhaseStep readApiSettings(Phase::Start, [] { *apiSettings = LoadSettings<ApiSettings>("api"); });

}

const ApiSettings& ApiSettings::Get() { return *apiSettings; }
void ApiSettings::SetHost(std::string host) { apiSettings->host = std::move(host); }

std::string APIUtility::GetServerUrl(bool is_review) {
    return "https://" + (is_review ? ReviewInfoManager::instance().server_api : apiSettings->host);
}

std::string APIUtility::GetLanguageCode() {
    const std::string& locale = Localisation::SelectedLocale();
    return locale.empty() ? "ja" : locale;
}

std::string APIUtility::NewNonce() { return ToHex(RandomBytes(16)); }

std::string APIUtility::NewGuid() {
    std::string digits = NewNonce();
    for (size_t place : {20, 16, 12, 8})
        digits.insert(place, "-");
    return digits;
}

}
