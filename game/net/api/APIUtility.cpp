/*
 * Holds the connection settings and the cipher made from them, and builds server URLs, language
 * codes and random ids. Both objects are filled in the Start phase, so code that needs the keys
 * must run after that step.
 */
#include "game/net/api/APIUtility.h"

#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Cipher.h"
#include "engine/files/Settings.h"
#include "engine/localisation/Localisation.h"
#include "game/data/ReviewInfoManager.h"

namespace solvane::ClientAPI {
namespace {

RunLocal<ApiSettings> apiSettings;
RunLocal<ApiCipher> apiCipher;
const PhaseStep readApiSettings(Phase::Start, [] {
    *apiSettings = LoadSettings<ApiSettings>("api");
    *apiCipher = ApiCipher(*apiSettings);
});

}

const ApiSettings& ApiSettings::Get() { return *apiSettings; }
// Changes only the host. GetServerUrl reads it at each call, so later URLs use the new one, while
// the cipher keeps its keys.
void ApiSettings::SetHost(std::string host) { apiSettings->host = std::move(host); }

ApiCipher::ApiCipher(const ApiSettings& settings)
    : cipherKey_(FromBase64(settings.cipherKey)), cipherVector_(FromBase64(settings.cipherVector)),
      signatureKey_(FromBase64(settings.signatureKey)) {}

const ApiCipher& ApiCipher::Get() { return *apiCipher; }

std::string ApiCipher::Encrypt(std::string_view plain) const {
    return ToBase64(Encipher(plain, cipherKey_, cipherVector_));
}

std::string ApiCipher::Decrypt(std::string_view body) const {
    return Decipher(FromBase64(body), cipherKey_, cipherVector_);
}

std::string ApiCipher::Sign(std::string_view plain) const {
    return ToBase64(HmacSha256(plain, signatureKey_));
}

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
    // Goes from back to front, so that an inserted hyphen doesn't shift the places still to come.
    // The 32 digits become groups of 8, 4, 4, 4 and 12.
    for (size_t place : {20, 16, 12, 8})
        digits.insert(place, "-");
    return digits;
}

}
