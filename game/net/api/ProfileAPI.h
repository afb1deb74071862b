/*
 * Declares four requests that each change one part of the profile: name, comment, title or
 * favorite style. The caller fills a request with SetRequestParamData, and Success then copies the
 * accepted value into the local user data. The two texts are copied from the reply, the two ids
 * from the request.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"

// Requests that change the player's profile, which other players can see.
namespace solvane::ClientAPI {

struct RequestProfileNameData : ApiRequestStructBase {
    std::string userName;
    DERIVED_FIELDS(RequestProfileNameData, ApiRequestStructBase, userName)
};
// Has its own userName because the stored name can differ from the one that was sent.
struct ResponseProfileNameData : ApiResponseStructBase {
    std::string userName;
    DERIVED_FIELDS(ResponseProfileNameData, ApiResponseStructBase, userName)
};
class ProfileNameAPI final : public ClientAPIBase<RequestProfileNameData, ResponseProfileNameData> {
public:
    ProfileNameAPI() : ClientAPIBase("/profile/update/name") {}
    // Converts the name to full width before it goes into the request, so the text sent can differ
    // from what the player typed.
    void SetRequestParamData(const std::string& name);

private:
    void Success(const ResponseProfileNameData& reply) override;
};

struct RequestProfileCommentData : ApiRequestStructBase {
    std::string comment;
    DERIVED_FIELDS(RequestProfileCommentData, ApiRequestStructBase, comment)
};
struct ResponseProfileCommentData : ApiResponseStructBase {
    std::string comment;
    DERIVED_FIELDS(ResponseProfileCommentData, ApiResponseStructBase, comment)
};
class ProfileCommentAPI final : public ClientAPIBase<RequestProfileCommentData, ResponseProfileCommentData> {
public:
    ProfileCommentAPI() : ClientAPIBase("/profile/update/comment") {}
    // Unlike the name, the comment is sent just as it was passed in.
    void SetRequestParamData(std::string comment) { SetRequestParam().comment = std::move(comment); }

private:
    void Success(const ResponseProfileCommentData& reply) override;
};

struct RequestProfileTitleData : ApiRequestStructBase {
    int titleId = 0;
    DERIVED_FIELDS(RequestProfileTitleData, ApiRequestStructBase, titleId)
};
using ResponseProfileTitleData = ApiResponseStructBase;
// The reply type is the plain base and brings no title back. Success therefore reads titleId from
// the request, which must still hold the id that was sent.
class ProfileTitleAPI final : public ClientAPIBase<RequestProfileTitleData, ResponseProfileTitleData> {
public:
    ProfileTitleAPI() : ClientAPIBase("/profile/update/title") {}
    void SetRequestParamData(int titleId) { _requestParam.titleId = titleId; }

private:
    void Success(const ResponseProfileTitleData& reply) override;
};

struct RequestProfileFavoriteStyleData : ApiRequestStructBase {
    int styleId = 0;
    DERIVED_FIELDS(RequestProfileFavoriteStyleData, ApiRequestStructBase, styleId)
};
using ResponseProfileFavoriteStyleData = ApiResponseStructBase;
// Works like ProfileTitleAPI: styleId in the request is the only source for the new favorite.
class ProfileFavoriteStyleAPI final
    : public ClientAPIBase<RequestProfileFavoriteStyleData, ResponseProfileFavoriteStyleData> {
public:
    ProfileFavoriteStyleAPI() : ClientAPIBase("/profile/update/favoriteStyle") {}
    void SetRequestParamData(int styleId) { _requestParam.styleId = styleId; }

private:
    void Success(const ResponseProfileFavoriteStyleData& reply) override;
};

}
