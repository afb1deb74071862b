#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane::ClientAPI {

// The setting "api": how this build connects to the game server.
struct ApiSettings {
    std::string host;
    // The build's version number, which every request contains.
    int64_t romVersion = 14;
    std::string romSignature;
    std::string adAndroidAppID;
    std::string adIOSAppID;
    // The key (32 bytes) and the initialisation vector (16 bytes) that encrypt requests and replies, as
    // Base64 text.
    std::string cipherKey;
    std::string cipherVector;
    // The key (64 bytes) that signs requests, as Base64 text.
    std::string signatureKey;
    std::string storePage;
    FIELDS(ApiSettings, host, romVersion, romSignature, adAndroidAppID, adIOSAppID, cipherKey, cipherVector,
           signatureKey, storePage)

    static const ApiSettings& Get();
    // Replaces the host, for tests that start their own server.
    static void SetHost(std::string host);
};

// Encrypts and decrypts the bodies of requests and replies, and signs requests, for the game and for its
// local server.
class ApiCipher {
public:
    explicit ApiCipher(const ApiSettings& settings = {});
    // The instance with the keys from ApiSettings::Get().
    static const ApiCipher& Get();

    std::string Encrypt(std::string_view plain) const;
    std::string Decrypt(std::string_view body) const;
    std::string Sign(std::string_view plain) const;

private:
    std::string cipherKey_, cipherVector_, signatureKey_;
};

class APIUtility {
public:
    // The URL of the production server or, with `is_review`, of the server that the reply to
    // CheckAccessServerAPI has named. There is no "/" at the end.
    static std::string GetServerUrl(bool is_review = false);
    static std::string GetLanguageCode();
    static bool IsErrorResponce(const ApiResponseStructBase& reply) { return reply.code.empty(); }
    // Both functions return 32 random hexadecimal digits. NewGuid puts hyphens between them.
    static std::string NewNonce();
    static std::string NewGuid();
};

}
