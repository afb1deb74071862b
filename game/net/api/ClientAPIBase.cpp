/*
 * Turns an endpoint's request record into JSON, and a JSON reply back into a record. Both work
 * from type descriptions, so this code needs no templates. It also supplies the retry key and the
 * common request fields.
 */
#include "game/net/api/ClientAPIBase.h"

#include "engine/core/Values.h"
#include "engine/files/Json.h"
#include "game/data/ReviewInfoManager.h"
#include "game/net/api/APIUtility.h"

namespace solvane::ClientAPI {

// The request record belongs to the derived class and doesn't exist yet, so ClientAPIBase's
// constructor has to fill it in.
Endpoint::Endpoint(const char* path, EndpointTraits traits, const TypeInfo& request, const ReplyKind& reply)
    : path_(path), traits_(traits), requestType_(request), replyKind_(reply),
      baseUrl(APIUtility::GetServerUrl(!ReviewInfoManager::instance().server_api.empty())) {
    InitRequest();
}

void Endpoint::InitRequest() { _retryKey = APIUtility::NewGuid(); }

void Endpoint::FillCommonParam(ApiRequestStructBase& request) {
    request.platform = "2";
    request.romVersion = ApiSettings::Get().romVersion;
    request.nonce = APIUtility::NewNonce();
    request.languageCode = APIUtility::GetLanguageCode();
}

std::string Endpoint::GetSendParam() const { return WriteJson(requestType_, RequestRecord()); }

std::shared_ptr<ApiResponseStructBase> Endpoint::GetResponceParam(std::string_view json) const {
    std::shared_ptr<void> reply = replyKind_.create();
    ReadJson(json, replyKind_.type, reply.get());
    LimitNumbers(replyKind_.type, reply.get());
    // The returned pointer shares ownership of the whole record but points to its common part, so
    // the full reply stays alive.
    return {reply, replyKind_.common(reply.get())};
}

}
