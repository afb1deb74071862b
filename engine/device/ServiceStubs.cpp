/*
 * Looks up the outcome of a simulated service in a table by name; the list of notes is separate.
 * The start step replaces the whole table with the "device" settings, dropping earlier outcomes.
 * Later calls of Set also reach an Answer that is still waiting.
 */
#include "engine/device/ServiceStubs.h"

#include "engine/async/Async.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Settings.h"

namespace engine {
namespace {

struct ServiceStubSettings {
    std::map<std::string, Outcome> answers;
    FIELDS(ServiceStubSettings, answers)
};

RunLocal<ServiceStubSettings> serviceStubs;
RunLocal<std::vector<std::string>> notes;

const PhaseStep readServiceStubs(Phase::Start,
                                 [] { *serviceStubs = LoadSettings<ServiceStubSettings>("device"); });

}

void ServiceStubs::Set(std::string service, Outcome outcome) {
    serviceStubs->answers[std::move(service)] = outcome;
}

Outcome ServiceStubs::Of(const std::string& service) {
    auto at = serviceStubs->answers.find(service);
    return at == serviceStubs->answers.end() ? Outcome::Succeed : at->second;
}

Task<Outcome> ServiceStubs::Answer(std::string service) {
    co_await NextFrame();
    // Only NeverAnswer holds the task here; Fail, Cancel and Defer are returned like Succeed.
    co_await Until([service] { return Of(service) != Outcome::NeverAnswer; });
    co_return Of(service);
}

void ServiceStubs::Note(std::string what) {
    log::Debug("device: {}", what);
    notes->push_back(std::move(what));
}

const std::vector<std::string>& ServiceStubs::Notes() { return *notes; }

}
