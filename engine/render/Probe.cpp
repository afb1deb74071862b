/*
 * Measures the graphics device's time for a part of the drawing with a timestamp query at its
 * start and one at its end. Measure starts a measurement only while the probe records, and the
 * destructor of Measured ends it. Results arrive later, so each destructor collects those of
 * earlier measurements that are ready, and the newest one counts.
 */
#include "engine/render/Probe.h"

#include "engine/core/RunLocal.h"
#include "engine/render/GraphicsDevice.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

struct Record {
    bool recording = false;
    int samples = 0;
    double milliseconds = 0;
    // Queries for the begin and end of measurements that the device has not reached yet, oldest first.
    std::deque<std::array<unsigned, 2>> pending;
};

// By Probe::index_.
RunLocal<std::map<size_t, Record>> records;
RunLocal<DrawingCount> drawingCount;

// A static variable in a function exists from the first call on, so global probes in other files
// can register whatever the order of their construction.
std::vector<const Probe*>& Known() {
    static std::vector<const Probe*> probes;
    return probes;
}

unsigned TakeTime() {
    unsigned query = 0;
    glGenQueries(1, &query);
    glQueryCounter(query, GL_TIMESTAMP);
    return query;
}

}

DrawingCount& DrawingCount::Get() { return *drawingCount; }

// The index is the list's size before the probe is added. Probes are never removed from the list,
// so they have to live as long as it is used.
Probe::Probe(const char* name) : name(name), index_(Known().size()) { Known().push_back(this); }

const std::vector<const Probe*>& Probe::All() { return Known(); }

bool Probe::CanRecord() {
    if (!GraphicsDevice::IsOpen()) return false;
    int bits = 0;
    glGetQueryiv(GL_TIMESTAMP, GL_QUERY_COUNTER_BITS, &bits);
    return bits > 0;
}

void Probe::SetRecording(bool recording) const { (*records)[index_].recording = recording; }
bool Probe::IsRecording() const { return (*records)[index_].recording; }
int Probe::SampleCount() const { return (*records)[index_].samples; }
double Probe::Milliseconds() const { return (*records)[index_].milliseconds; }

Probe::Measured::Measured(const Probe* probe) : probe_(probe) {
    if (probe_) begin_ = TakeTime();
}

Probe::Measured::~Measured() {
    if (!probe_) return;
    Record& record = (*records)[probe_->index_];
    record.pending.push_back({begin_, TakeTime()});
    // Read only the results that are available, rather than wait for the device.
    while (!record.pending.empty()) {
        // This refers into the queue, so the queries have to be deleted before pop_front.
        const auto& queries = record.pending.front();
        int is_there = 0;
        glGetQueryObjectiv(queries[1], GL_QUERY_RESULT_AVAILABLE, &is_there);
        if (!is_there) break;
        std::array<uint64_t, 2> times = {};
        for (size_t i = 0; i < times.size(); ++i)
            glGetQueryObjectui64v(queries[i], GL_QUERY_RESULT, &times[i]);
        glDeleteQueries(2, queries.data());
        record.pending.pop_front();
        // The device counts nanoseconds: a difference of 2,500,000 is 2.5 ms.
        record.milliseconds = double(times[1] - times[0]) / 1e6;
        ++record.samples;
    }
}

}
