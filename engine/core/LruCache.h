#pragma once

namespace engine {

// A cache for values that take long to compute and depend only on their key. It keeps the most recently used
// values, up to `most` bytes in total, even after a run of the engine has ended. Any thread may use it.
template <class T> class LruCache {
public:
    LruCache(size_t most, size_t (*sizeOf)(const T&)) : most_(most), sizeOf_(sizeOf) {}

    template <class Make> std::shared_ptr<const T> Get(const std::string& key, Make make) {
        {
            std::lock_guard lock(mutex_);
            const auto at = std::ranges::find(all_, key, &Item::first);
            if (at != all_.end()) {
                all_.splice(all_.begin(), all_, at);
                return at->second;
            }
        }
        const auto made = std::make_shared<const T>(make());
        std::lock_guard lock(mutex_);
        size_ += sizeOf_(*made);
        all_.emplace_front(key, made);
        for (; size_ > most_; all_.pop_back())
            size_ -= sizeOf_(*all_.back().second);
        return made;
    }

private:
    using Item = std::pair<std::string, std::shared_ptr<const T>>;
    const size_t most_;
    size_t (*const sizeOf_)(const T&);
    std::mutex mutex_;
    // The most recently used first.
    std::list<Item> all_;
    size_t size_ = 0;
};

}
