#include "game/net/api/ClientAPIBase.h"

#include "engine/files/Json.h"
#include "game/data/ReviewInfoManager.h"
#include "game/net/api/APIUtility.h"

namespace solvane::ClientAPI {

Endpoint::Endpoint(const char* path, EndpointTraits traits)
    : path_(path), traits_(traits),
      baseUrl(APIUtility::GetServerUrl(!ReviewInfoManager::instance().server_api.empty())) {
    InitRequest();
}

void Endpoint::InitRequest() {
    successCallbacks_.clear();
    errorCalback.clear();
    _retryKey = APIUtility::NewGuid();
}

void Endpoint::FillCommonParam(ApiRequestStructBase& request) {
    request.platform = "2";
    request.romVersion = ApiSettings::Get().romVersion;
    request.nonce = APIUtility::NewNonce();
    request.languageCode = APIUtility::GetLanguageCode();
}

std::string ToRequestJson(const FieldType& type, const void* request) { return WriteJson(type, request); }
void ReadReplyJson(std::string_view json, const FieldType& type, void* reply) { ReadJson(json, type, reply); }

}
