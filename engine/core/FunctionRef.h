#pragma once

namespace engine {

// A parameter type for a callback that a function calls, but doesn't store. FunctionRef refers to the
// callback without copying it, and compiles to far less code than std::function.
template <class Signature> class FunctionRef;

template <class Result, class... Args> class FunctionRef<Result(Args...)> {
public:
    template <class Function>
        requires(!std::same_as<std::remove_cvref_t<Function>, FunctionRef>)
    FunctionRef(Function&& function)
        : function_((void*)std::addressof(function)), call_(&Call<std::remove_reference_t<Function>>) {}

    Result operator()(Args... args) const { return call_(function_, std::forward<Args>(args)...); }

private:
    template <class Function> static Result Call(void* function, Args... args) {
        return static_cast<Result>((*(Function*)function)(std::forward<Args>(args)...));
    }

    void* function_;
    Result (*call_)(void*, Args...);
};

}
