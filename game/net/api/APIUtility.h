#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane::ClientAPI {

// What the build and the game server agree on: the setting "api". Keys are Base64 text.
struct ApiSettings {
    std::string host;
    // The build as the server knows it.
    int64_t romVersion = 14;
    std::string romSignature;
    std::string adAndroidAppID;
    std::string adIOSAppID;
    // Of the bodies' cipher: 32 and 16 bytes.
    std::string cipherKey;
    std::string cipherVector;
    // 64 bytes.
    std::string signatureKey;
    std::string storePage;
    FIELDS(ApiSettings, host, romVersion, romSignature, adAndroidAppID, adIOSAppID, cipherKey, cipherVector,
           signatureKey, storePage)

    static const ApiSettings& Get();
    // For the program that starts a server of its own, and for tests.
    static void SetHost(std::string host);
};

// The cipher and the signature of the wire, at both of its ends.
class ApiCipher {
public:
    explicit ApiCipher(const ApiSettings& settings = {});
    // The game's own.
    static const ApiCipher& Get();

    // A body, and what it says.
    std::string Close(std::string_view plain) const;
    std::string Open(std::string_view body) const;
    std::string Sign(std::string_view plain) const;

private:
    std::string cipherKey_, cipherVector_, signatureKey_;
};

class APIUtility {
public:
    // The production server, or the one that the access check has chosen; without a "/" at the end.
    static std::string GetServerUrl(bool is_review = false);
    static std::string GetLanguageCode();
    static bool IsErrorResponce(const ApiResponseStructBase& reply) { return reply.code.empty(); }
    // Random digits and letters: 32 of them, or in the form with hyphens.
    static std::string NewNonce();
    static std::string NewGuid();
};

}
