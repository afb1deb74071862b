/*
 * Decides how a service responds, from a map that the start step fills with the "device" settings
 * and that Set can change afterwards. Of reads the map afresh on each call, which is how a task
 * waiting in Answer notices a change. Note and Notes work on a separate list.
 */
#include "engine/device/Steering.h"

#include "engine/async/Async.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Settings.h"

namespace engine {
namespace {

struct SteeringSettings {
    std::map<std::string, Outcome> answers;
    FIELDS(SteeringSettings, answers)
};

RunLocal<SteeringSettings> steering;
RunLocal<std::vector<std::string>> notes;

const PhaseStep readSteering(Phase::Start, [] { *steering = LoadSettings<SteeringSettings>("device"); });

}

void Steering::Set(std::string service, Outcome outcome) { steering->answers[std::move(service)] = outcome; }

Outcome Steering::Of(const std::string& service) {
    auto at = steering->answers.find(service);
    // Looking up with find adds no entry for an unknown name, as operator[] would.
    return at == steering->answers.end() ? Outcome::Succeed : at->second;
}

Task<Outcome> Steering::Answer(std::string service) {
    co_await NextFrame();
    co_await Until([service] { return Of(service) != Outcome::NeverAnswer; });
    co_return Of(service);
}

void Steering::Note(std::string what) {
    log::Debug("device: {}", what);
    notes->push_back(std::move(what));
}

const std::vector<std::string>& Steering::Notes() { return *notes; }

}
