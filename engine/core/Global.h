#pragma once

namespace engine {

// The part of Global that does not depend on its type.
class GlobalBase {
public:
    GlobalBase(const GlobalBase&) = delete;

protected:
    GlobalBase();
    ~GlobalBase();
    virtual std::shared_ptr<void> New() const = 0;
    std::shared_ptr<void> value_;

private:
    friend class GlobalValues;
    friend void ResetGlobals();
};

// Gives every Global its first value again, newest first. The engine does so when a run begins and ends.
void ResetGlobals();

// One value for every Global, first of all its first one.
class GlobalValues {
public:
    // Puts these values in place, and keeps those that stood there.
    void Exchange();

private:
    std::vector<std::shared_ptr<void>> values_;
};

// The only kind of mutable static there is: it starts afresh with every run and every test, and each of
// several runs has its own.
template <class T> class Global final : GlobalBase {
public:
    Global() : Global([] { return T(); }) {}
    explicit Global(T (*make)()) : make_(make) { value_ = New(); }

    T& operator*() const { return *static_cast<T*>(value_.get()); }
    T* operator->() const { return static_cast<T*>(value_.get()); }

private:
    static void Delete(void* value) { delete static_cast<T*>(value); }
    std::shared_ptr<void> New() const override { return {static_cast<void*>(new T(make_())), &Delete}; }
    T (*make_)();
};

}
