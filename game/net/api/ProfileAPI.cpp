#include "game/net/api/ProfileAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/SystemUtility.h"

namespace solvane::ClientAPI {

void ProfileNameAPI::SetRequestParamData(const std::string& name) {
    _requestParam.userName = SystemUtility::ConvertToFullWidth(name);
}

// The server may change a name or a comment before storing it, so this function and the next one take the
// text from the reply.
void ProfileNameAPI::Success(const ResponseProfileNameData& reply) {
    GameDataAccessor::instance()->system->user.user_name = reply.userName;
}

void ProfileCommentAPI::Success(const ResponseProfileCommentData& reply) {
    GameDataAccessor::instance()->system->user.comment = reply.comment;
}

void ProfileTitleAPI::Success(const ResponseProfileTitleData&) {
    GameDataAccessor::instance()->system->user.title_id = requestParam().titleId;
}

void ProfileFavoriteStyleAPI::Success(const ResponseProfileFavoriteStyleData&) {
    GameDataAccessor::instance()->system->user.favorite_style_id = requestParam().styleId;
}

}
