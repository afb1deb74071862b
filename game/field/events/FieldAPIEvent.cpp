/*
 * Runs one server exchange as a task that Proc polls in each frame, so the event leaves the queue
 * whether or not an answer came.
 */
#include "game/field/events/FieldAPIEvent.h"

#include "game/field/events/EventManager.h"
#include "game/net/api/ClientAPIManager.h"

namespace solvane {

static Task<bool> Exchange(ClientAPI::EndpointPtr api) {
    log::Info("バトル終了時の通信");
    const bool is_answered = bool(co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true));
    if (!is_answered) log::Warning("バトル終了時の通信でエラー");
    co_return is_answered;
}

Task<bool> FieldAPIEvent::Request(ClientAPI::EndpointPtr in_api) {
    // The task is stored as well as returned: the caller awaits the result, and Proc watches for
    // the end.
    return request_task = Exchange(std::move(in_api));
}

MainStateEvent FieldAPIEvent::Proc() {
    if (request_task.IsDone()) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
