#pragma once
#include "engine/core/Routine.h"

#include <string>

class PromiseState;

// The engine's side of a started Routine or Task. The routine and those that it awaits form a stack of frames, of which the top
// one runs. Step resumes them in a loop, so that routines may await each other to any depth without filling the thread's stack.
class RoutineRun : public std::enable_shared_from_this<RoutineRun> {
public:
    explicit RoutineRun(RoutineFrame* first);
    virtual ~RoutineRun();
    RoutineRun(const RoutineRun&) = delete;

    // For the scene, when a component's object was switched off, and when the component was destroyed.
    static void OnHostOff(Object& host)
    {
        if (host.GetLink()->hosted) EndAllOf(host, false);
    }
    static void OnHostDestroyed(Object& host)
    {
        if (host.GetLink()->hosted) EndAllOf(host, true);
    }
    static void StopNamed(Object& host, std::string_view name);
    // Everything, whoever owns it: between tests.
    static void StopAll();
    // Those without a host or an owner: at a reload.
    static void StopOwnerless();

    bool IsRunning() const { return !m_ended && !m_stopped && !m_paused; }
    void SetHost(Object* host);
    void SetName(std::string_view name) { m_name = name; }

    // The caller holds a counted pointer, for a routine may drop the handle that it was started with.
    void Step();      // to the next wait
    void StepToEnd(); // without waiting
    void Stop();
    void StopWithStarted();
    void Pause() { m_paused = true; } // until the next Step

    // For what is awaited. Each wait has a number, so that a late wake-up ends no other one.
    void Call(RoutineFrame& awaited);
    uint32_t Wait(PromiseState* promise = nullptr);
    void Wake(uint32_t wait);
    void StepAfter(uint32_t wait);
    bool IsWaiting(uint32_t wait) const { return m_wait == wait && IsRunning(); }
    bool NeverWaits() const { return m_toEnd; }
    RoutineWaiters& AtEnd() { return m_atEnd; }

protected:
    // Called once, after its frames were destroyed.
    virtual void OnEnded(std::exception_ptr error, bool stopped) = 0;
    virtual void OnHostOff() { Stop(); }
    std::string Origin() const; // for the log

private:
    void Pop();
    void Unwind();
    void End(bool stopped);
    static void EndAllOf(Object& host, bool destroyed);
    template <class F>
    static std::vector<std::shared_ptr<RoutineRun>> Find(F matches);

    RoutineFrame* m_top;
    Link* m_host = nullptr;
    RoutineRun* m_starter;  // the one that was running when this one was made
    RoutineRun* m_previous; // all that have not ended form a list
    RoutineRun* m_next = nullptr;
    PromiseState* m_promise = nullptr; // what it waits for, if that can be finished at once
    uint32_t m_wait = 0;
    bool m_stepping = false, m_waits = false, m_toEnd = false;
    bool m_stopped = false, m_paused = false, m_ended = false, m_hasStarted = false;
    std::exception_ptr m_error;
    std::string m_name;
    RoutineWaiters m_atEnd;
};
