#pragma once
#include <any>
#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace Engine {

// What a routine may hand out besides other routines. They hold no state: many routines share one.
struct NextFrameT {};
inline constexpr NextFrameT NextFrame;
struct EndOfFrameT {};
inline constexpr EndOfFrameT EndOfFrame;
struct Seconds {  // of game time; at least one frame
    float value;
};
struct RealSeconds {
    float value;
};
// Waits while the condition says so.
struct KeepWaiting {
    virtual ~KeepWaiting() = default;
    virtual bool Waiting() const = 0;
};
using Waitable = std::shared_ptr<const KeepWaiting>;

// Work spread over frames: a coroutine that hands out what it waits for.
//
//     Routine Blink(Ref<Lamp> lamp) {
//         while (lamp) {
//             lamp->Toggle();
//             co_yield Seconds{0.5f};
//         }
//     }
//
// Parameters by value, no capturing lambdas. Yield a name or std::move(name), never a temporary that owns something:
// g++ 12 destroys those twice. A Routine is a shared handle; the coroutine's locals go when the last one lets go.
class Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine() = default;
    explicit Routine(Frame frame) : _frame(frame) { Hold(); }
    Routine(const Routine& other) : _frame(other._frame) { Hold(); }
    Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Routine() { LetGo(); }

    // Runs to the next hand-out; false once it has ended. Any thread, but one at a time. Throws what the routine
    // throws.
    bool Step() const;
    // What it handed out last; empty for "next frame".
    const std::any& Current() const;
    bool Done() const;
    explicit operator bool() const { return _frame != nullptr; }
    bool operator==(const Routine& other) const { return _frame == other._frame; }

private:
    friend class RoutineRunner;
    friend struct promise_type;
    void Hold() const;
    void LetGo();
    Frame _frame = nullptr;
};

struct Routine::promise_type {
    promise_type() = default;  // an aggregate would be filled with the routine's parameters
    std::atomic<int> holders{0};
    std::any current;
    std::exception_ptr error;
    bool running = false;  // by the engine, on its own

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    std::suspend_always yield_value(NextFrameT) {
        current.reset();
        return {};
    }
    template <class T>
    std::suspend_always yield_value(T&& value) {
        // A number for whoever steps the routine by hand is wrapped in std::any.
        static_assert(!std::is_arithmetic_v<std::remove_cvref_t<T>>, "To wait, yield Seconds{...} or NextFrame");
        if constexpr (std::is_convertible_v<T, Waitable>) {
            current = Waitable(std::forward<T>(value));
        } else {
            current = std::forward<T>(value);
        }
        return {};
    }
};

// Starts on a permanent object with the first step one frame later, and survives the view it works on.
Routine StartDetached(Routine routine);
void StopDetached(const Routine& routine);

}  // namespace Engine
