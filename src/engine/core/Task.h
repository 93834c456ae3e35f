#pragma once
#include "engine/core/Promise.h"

// A task was cancelled or lost its owner. Whoever awaits it gets this; it is no fault and is not logged.
struct Cancelled : std::exception {
    const char* what() const noexcept override { return "cancelled"; }
};

// The parts of Task that do not depend on the type of its result; their bodies stand in Routine.cpp.
std::shared_ptr<RoutineRun> NewTask(RoutineFrame& frame, std::shared_ptr<PromiseState> state);
void StepTask(RoutineRun& run);
void CancelTask(RoutineRun& run);
void SetTaskOwner(RoutineRun& run, Object* owner);

// A function that runs over many frames, answers a value and belongs to no component: test the owner after every wait.
//
//     Task<bool> Connection::Open(std::string url)
//     {
//         co_await Seconds(0.3f);      // game time, as in a Routine
//         co_return co_await socket.Connect(url);
//     }
//
// It starts when it is called and goes on when nobody keeps the answer. A reload drops those without an owner.
template <class T = void>
class Task : public Promise<T> {
    using typename Promise<T>::State;

    struct Frame : RoutineFrame {
        using RoutineFrame::RoutineFrame;
        std::shared_ptr<State> state = std::make_shared<State>();
    };
    struct ValueFrame : Frame {
        using Frame::Frame;
        template <class V>
        void return_value(V&& value)
        {
            this->state->value.emplace(std::forward<V>(value));
        }
    };
    struct VoidFrame : Frame {
        using Frame::Frame;
        void return_void() { this->state->value.emplace(); }
    };
    struct Start {
        bool await_ready() const noexcept { return false; }
        template <class P>
        void await_suspend(std::coroutine_handle<P> frame) const
        {
            StepTask(frame.promise().Run());
        }
        void await_resume() const noexcept {}
    };

public:
    struct promise_type : std::conditional_t<std::is_void_v<T>, VoidFrame, ValueFrame> {
        using Base = std::conditional_t<std::is_void_v<T>, VoidFrame, ValueFrame>;
        using Base::Base;
        Task get_return_object()
        {
            this->m_frame = std::coroutine_handle<promise_type>::from_promise(*this);
            return Task(this->state, NewTask(*this, this->state));
        }
        Start initial_suspend() noexcept { return {}; }
    };

    // Ends it at its next wait. Its promise is rejected with Cancelled.
    void Cancel() const { CancelTask(*m_run); }
    // Lets it end when the owner is destroyed: Open(url).OwnedBy(this).
    const Task& OwnedBy(Object* owner) const
    {
        SetTaskOwner(*m_run, owner);
        return *this;
    }

private:
    Task(std::shared_ptr<State> state, std::shared_ptr<RoutineRun> run) : Promise<T>(std::move(state)), m_run(std::move(run)) {}
    std::shared_ptr<RoutineRun> m_run;
};
