#pragma once

namespace engine {

// The part of RunLocal that doesn't depend on the type of the value.
class RunLocalBase {
public:
    RunLocalBase(const RunLocalBase&) = delete;

protected:
    RunLocalBase();
    ~RunLocalBase();
    virtual std::shared_ptr<void> New() const = 0;
    std::shared_ptr<void> value_;

private:
    friend class RunLocalValues;
    friend void ResetRunLocals();
};

// Resets every RunLocal to its initial value, the newest first. The engine does so when a run begins and
// ends.
void ResetRunLocals();

// Holds a value for every RunLocal. Each value starts as the initial value of its RunLocal.
class RunLocalValues {
public:
    // Swaps the values in this object with the current values of all RunLocals.
    void Exchange();

private:
    std::vector<std::shared_ptr<void>> values_;
};

// The type for mutable static variables. Every run of the engine has its own value of the variable, and
// starts with the initial one. So tests always start with fresh values, too.
template <class T> class RunLocal final : RunLocalBase {
public:
    RunLocal() : RunLocal([] { return T(); }) {}
    explicit RunLocal(T (*make)()) : make_(make) { value_ = New(); }

    T& operator*() const { return *static_cast<T*>(value_.get()); }
    T* operator->() const { return static_cast<T*>(value_.get()); }

private:
    static void Delete(void* value) { delete static_cast<T*>(value); }
    std::shared_ptr<void> New() const override { return {static_cast<void*>(new T(make_())), &Delete}; }
    T (*make_)();
};

}
