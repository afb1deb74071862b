#pragma once

namespace engine {

class GlobalBase {
public:
    GlobalBase(const GlobalBase&) = delete;
    virtual void Reset() = 0;

protected:
    GlobalBase();
    ~GlobalBase();
};

// Gives every Global its first value again, newest first. The engine does so when a run begins and ends.
void ResetGlobals();

// The only kind of mutable static there is: it starts afresh with every run and every test.
template <class T> class Global final : GlobalBase {
public:
    Global() : Global(&New) {}
    explicit Global(T (*make)()) : make_(make), value_(make()) {}

    T& operator*() { return value_; }
    T* operator->() { return &value_; }
    void Reset() override {
        // The old value goes only after the new one is in place: its destructor may look here.
        T other = make_();
        std::swap(value_, other);
    }

private:
    static T New() { return T(); }
    T (*make_)();
    T value_;
};

}
