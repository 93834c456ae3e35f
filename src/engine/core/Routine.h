#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

#include <coroutine>
#include <exception>
#include <string_view>
#include <vector>

class RoutineRun;

// The state of one call of a coroutine, be it a Routine or a Task: the base of their promise_type.
class RoutineFrame {
public:
    RoutineFrame() = default;
    // A member function keeps the memory of its object for as long as it runs.
    template <class C, class... Parameters>
    explicit RoutineFrame(C& self, const Parameters&...)
    {
        if constexpr (std::is_base_of_v<Object, C>) KeepObject(self);
        else if constexpr (std::is_base_of_v<Shared, C>) m_data = const_cast<std::remove_const_t<C>&>(self).weak_from_this().lock();
    }
    RoutineFrame(const RoutineFrame&) = delete;
    ~RoutineFrame();

    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception() { m_error = std::current_exception(); }

    RoutineRun& Run() const { return *m_run; }
    void ThrowErrorOfAwaited();

protected:
    friend class Routine;
    friend class RoutineRun;
    void KeepObject(const Object& object);

    std::coroutine_handle<> m_frame;
    RoutineFrame* m_caller = nullptr; // which awaits this one
    RoutineRun* m_run = nullptr;
    std::exception_ptr m_error; // what ended this call, or what an awaited one threw and is yet to be thrown here
    Link* m_object = nullptr;
    std::shared_ptr<Shared> m_data;
};

// A function that runs over many frames:
//
//     Routine PinBanner::Show(float seconds)
//     {
//         InputLock::Hold lock;               // released however this ends
//         co_await Seconds(seconds);
//         co_await banner->WaitFor("Out");    // becomes part of this one: both stop together, its errors arrive here
//     }
//     m_show = StartRoutine(Show(1.5f));      // runs to its first wait here and now
//
// Calling one without starting or awaiting it does nothing. Parameters are values, or they are gone after the first wait.
class [[nodiscard]] Routine {
public:
    struct promise_type : RoutineFrame {
        using RoutineFrame::RoutineFrame;
        Routine get_return_object()
        {
            m_frame = std::coroutine_handle<promise_type>::from_promise(*this);
            return Routine(this);
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        void return_void() {}
    };

    Routine(std::nullptr_t = nullptr) : m_frame(nullptr) {} // has nothing to do
    Routine(Routine&& other) noexcept : m_frame(other.Release()) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(m_frame, other.m_frame);
        return *this;
    }
    ~Routine();
    RoutineFrame* Release() { return std::exchange(m_frame, nullptr); }

    class Awaiter;
    Awaiter operator co_await() &&;

private:
    explicit Routine(RoutineFrame* frame) : m_frame(frame) {}
    RoutineFrame* m_frame;
};

// Says whether a started routine still runs; reads as none once it has ended, was stopped or lost its host.
// Awaiting one only waits: it goes on also when that routine fails or is stopped.
class RoutineHandle {
public:
    RoutineHandle(std::nullptr_t = nullptr) {}
    explicit RoutineHandle(std::shared_ptr<RoutineRun> run) : m_run(std::move(run)) {}

    explicit operator bool() const;
    bool operator==(const RoutineHandle& other) const { return m_run == other.m_run; }

    // Lets go what the routine holds. One that is running just now goes on to its next wait.
    void Stop() const;
    // Stops also what it has started meanwhile, and what that has started.
    void StopWithStarted() const;

    class Awaiter;
    Awaiter operator co_await() const;

private:
    std::shared_ptr<RoutineRun> m_run;
};

// Game code calls Component::StartRoutine, which first checks that the component can host one.
RoutineHandle StartRoutineOn(Object& host, Routine routine, std::string_view name = {});
// Starts the routine that an operation has answered when it was called by name.
void StartCalled(Component& host, Routine routine);

// Steps a routine to its end here and now: times and conditions count as over, loads are finished at once.
// Its error leaves this call.
void RunToEnd(Routine routine);

// Kept in a field: stopping pauses it, starting again goes on from there. Once at its end, it stays there.
class HeldRoutine {
public:
    HeldRoutine() = default;
    explicit HeldRoutine(Routine routine);
    HeldRoutine(HeldRoutine&&) = default;
    HeldRoutine& operator=(HeldRoutine&& other) noexcept
    {
        std::swap(m_run, other.m_run);
        return *this;
    }
    ~HeldRoutine();

    explicit operator bool() const { return m_run != nullptr; } // there is one, whether it runs or not
    bool IsRunning() const;
    void Start(Component& host); // nothing if its object is inactive
    void Stop();

private:
    std::shared_ptr<RoutineRun> m_run;
};

// What to wait for: co_await Seconds(0.5f). Every wait ends in a later frame, that of 0 s too.
struct RoutineWait {
    enum class Kind : uint8_t { Frame, GameTime, RealTime, Condition, EndOfFrame };
    Kind kind;
    double seconds = 0;
    bool (*isOver)(RoutineWait& wait) = nullptr; // of a condition

    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame)
    {
        Begin(frame.promise().Run());
    }
    void await_resume() const noexcept {}

private:
    void Begin(RoutineRun& run);
};

inline RoutineWait NextFrame() { return {RoutineWait::Kind::Frame}; }
inline RoutineWait Seconds(double gameTime) { return {RoutineWait::Kind::GameTime, gameTime}; }
inline RoutineWait RealSeconds(double realTime) { return {RoutineWait::Kind::RealTime, realTime}; }
inline RoutineWait EndOfFrame() { return {RoutineWait::Kind::EndOfFrame}; } // all sizes are final there

// Asked once per frame: co_await Until([this] { return m_ready; }). Here the lambda may hold anything, it lives within the wait.
template <class Condition>
class Until : public RoutineWait {
public:
    explicit Until(Condition isOver) : RoutineWait{Kind::Condition, 0, &Ask}, m_condition(std::move(isOver)) {}
    void await_resume() const
    {
        if (m_error) std::rethrow_exception(m_error);
    }

private:
    static bool Ask(RoutineWait& wait)
    {
        auto& until = static_cast<Until&>(wait);
        try {
            return until.m_condition();
        } catch (...) {
            until.m_error = std::current_exception(); // appears at the wait
            return true;
        }
    }
    Condition m_condition;
    std::exception_ptr m_error;
};

// The routines that wait for one thing: the end of a routine, a task, a request, a load. Once woken, they go on in
// FrameStep::Routines.
class RoutineWaiters {
public:
    void Add(RoutineRun& run, class PromiseState* promise = nullptr);
    void WakeAll();

private:
    struct Waiter {
        std::shared_ptr<RoutineRun> run;
        uint32_t wait;
    };
    std::vector<Waiter> m_waiters;
};

class Routine::Awaiter {
public:
    explicit Awaiter(Routine routine) : m_routine(std::move(routine)) {}
    bool await_ready() const noexcept { return !m_routine.m_frame; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame)
    {
        Begin(frame.promise());
    }
    void await_resume() const
    {
        if (m_caller) m_caller->ThrowErrorOfAwaited();
    }

private:
    void Begin(RoutineFrame& caller);
    Routine m_routine;
    RoutineFrame* m_caller = nullptr;
};
inline Routine::Awaiter Routine::operator co_await() && { return Awaiter(std::move(*this)); }

class RoutineHandle::Awaiter {
public:
    explicit Awaiter(std::shared_ptr<RoutineRun> run) : m_run(std::move(run)) {}
    bool await_ready() const;
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame)
    {
        Begin(frame.promise().Run());
    }
    void await_resume() const noexcept {}

private:
    void Begin(RoutineRun& waiting);
    std::shared_ptr<RoutineRun> m_run;
};
inline RoutineHandle::Awaiter RoutineHandle::operator co_await() const { return Awaiter(m_run); }
