/*
 * Measures GPU time with pairs of timestamp queries. Measured issues one query when it is created
 * and one when it is destroyed, then queues the pair in its timer's Record. The same destructor
 * collects the pairs that have finished, so a result may only appear when a later measurement of
 * that timer ends.
 */
#include "engine/render/GpuTimer.h"

#include "engine/core/RunLocal.h"
#include "engine/render/GraphicsDevice.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

struct Record {
    bool recording = false;
    int samples = 0;
    double milliseconds = 0;
    // The device's queries for the start and end of measurements whose results aren't available yet, oldest
    // first.
    std::deque<std::array<unsigned, 2>> pending;
};

// The measurements of each timer, by GpuTimer::index_.
RunLocal<std::map<size_t, Record>> records;
RunLocal<DrawStats> drawStats;

// A static inside a function exists as soon as it is first used, so global timers in any source
// file can register during startup.
std::vector<const GpuTimer*>& Known() {
    static std::vector<const GpuTimer*> timers;
    return timers;
}

unsigned TakeTime() {
    unsigned query = 0;
    glGenQueries(1, &query);
    glQueryCounter(query, GL_TIMESTAMP);
    return query;
}

}

DrawStats& DrawStats::Get() { return *drawStats; }

// The index is the list's size before the insertion, so the first timer gets 0. Nothing is removed
// from the list, so timers must live as long as it is used.
GpuTimer::GpuTimer(const char* name) : name(name), index_(Known().size()) { Known().push_back(this); }

const std::vector<const GpuTimer*>& GpuTimer::All() { return Known(); }

bool GpuTimer::CanRecord() {
    if (!GraphicsDevice::IsOpen()) return false;
    int bits = 0;
    // A device may report 0 bits, which means that it has no usable timestamps.
    glGetQueryiv(GL_TIMESTAMP, GL_QUERY_COUNTER_BITS, &bits);
    return bits > 0;
}

void GpuTimer::SetRecording(bool recording) const { (*records)[index_].recording = recording; }
bool GpuTimer::IsRecording() const { return (*records)[index_].recording; }
int GpuTimer::SampleCount() const { return (*records)[index_].samples; }
double GpuTimer::Milliseconds() const { return (*records)[index_].milliseconds; }

GpuTimer::Measured::Measured(const GpuTimer* timer) : timer_(timer) {
    if (timer_) begin_ = TakeTime();
}

GpuTimer::Measured::~Measured() {
    if (!timer_) return;
    Record& record = (*records)[timer_->index_];
    record.pending.push_back({begin_, TakeTime()});
    // Read only the results that are available, rather than wait for the device.
    while (!record.pending.empty()) {
        const auto& queries = record.pending.front();
        int is_there = 0;
        glGetQueryObjectiv(queries[1], GL_QUERY_RESULT_AVAILABLE, &is_there);
        // The end was queried after the start, so once it is available, the start is too.
        if (!is_there) break;
        std::array<uint64_t, 2> times = {};
        for (size_t i = 0; i < times.size(); ++i)
            glGetQueryObjectui64v(queries[i], GL_QUERY_RESULT, &times[i]);
        // `queries` refers into the queue, so use it before pop_front.
        glDeleteQueries(2, queries.data());
        record.pending.pop_front();
        // Timestamps are in nanoseconds: a difference of 2500000 gives 2.5. If several pairs are
        // ready, the newest result remains.
        record.milliseconds = double(times[1] - times[0]) / 1e6;
        ++record.samples;
    }
}

}
