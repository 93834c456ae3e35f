#include "engine/core/Routine.h"

#include "engine/core/ClassInfo.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "engine/core/RoutineRun.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

// ---- What waits, and for what

namespace {
struct Waiting {
    std::shared_ptr<RoutineRun> run;
    uint32_t number;
    RoutineWait::Kind kind;
    int64_t frame; // in which the wait began
    double until;
    RoutineWait* wait; // lives in the routine's frame as long as it waits

    bool IsOver(int64_t now, double game, double real) const
    {
        if (now <= frame) return false;
        // Written as "not before", so that a wait for not-a-number ends too.
        if (kind == RoutineWait::Kind::GameTime) return !(game < until);
        if (kind == RoutineWait::Kind::RealTime) return !(real < until);
        return true;
    }
};
using WaitingList = std::vector<Waiting>;

struct Woken {
    std::shared_ptr<RoutineRun> run;
    uint32_t number;
};
}

static WaitingList s_waiting; // for a frame, a time or a condition, in the order in which the waits began
static WaitingList s_endOfFrame;
static std::vector<Woken> s_woken;
static RoutineRun* s_current = nullptr;
static RoutineRun* s_newest = nullptr; // heads the list of all that has not ended

static void ResumeWoken()
{
    std::vector<Woken> woken;
    while (!s_woken.empty()) { // the end of one may wake the next
        woken.swap(s_woken);
        for (Woken& one : woken) one.run->StepAfter(one.number);
        woken.clear();
    }
}

static void ResumeRoutines()
{
    ResumeWoken();

    // First sort out, then resume: what runs may start, stop and wait again.
    static WaitingList over;
    int64_t frame = Clock::FrameCount();
    double game = Clock::Game(), real = Clock::Real();
    size_t kept = 0;
    for (Waiting& waiting : s_waiting) {
        if (!waiting.run->IsWaiting(waiting.number)) continue;
        if (waiting.IsOver(frame, game, real)) over.push_back(std::move(waiting));
        else if (Waiting& place = s_waiting[kept++]; &place != &waiting) place = std::move(waiting);
    }
    s_waiting.resize(kept);
    for (size_t i = 0; i < over.size(); i++) {
        Waiting waiting = std::move(over[i]);
        if (!waiting.run->IsWaiting(waiting.number)) continue;
        if (waiting.kind != RoutineWait::Kind::Condition || waiting.wait->isOver(*waiting.wait)) waiting.run->StepAfter(waiting.number);
        else s_waiting.push_back(std::move(waiting));
    }
    over.clear();

    ResumeWoken();
}

static void ResumeAtEndOfFrame()
{
    static WaitingList over;
    over.swap(s_endOfFrame); // who waits for it again means that of the next frame
    for (Waiting& waiting : over) waiting.run->StepAfter(waiting.number);
    over.clear();
    ResumeWoken();
}

static const bool s_hooked = OnStep(FrameStep::Routines, ResumeRoutines) && OnStep(FrameStep::EndOfFrame, ResumeAtEndOfFrame);

void RoutineWait::Begin(RoutineRun& run)
{
    if (run.NeverWaits()) return;
    Waiting waiting{run.shared_from_this(), run.Wait(), kind, Clock::FrameCount(), 0, this};
    // As a float, 0.1 s is a little more than six frames of 1/60 s.
    if (kind == Kind::GameTime) waiting.until = Clock::Game() + seconds - 1e-6;
    if (kind == Kind::RealTime) waiting.until = Clock::Real() + seconds - 1e-6;
    (kind == Kind::EndOfFrame ? s_endOfFrame : s_waiting).push_back(std::move(waiting));
}

void RoutineWaiters::Add(RoutineRun& run, PromiseState* promise) { m_waiters.push_back({run.shared_from_this(), run.Wait(promise)}); }

void RoutineWaiters::WakeAll()
{
    for (Waiter& waiter : std::exchange(m_waiters, {})) s_woken.push_back({std::move(waiter.run), waiter.wait});
}

// ---- Frames

void RoutineFrame::KeepObject(const Object& object)
{
    m_object = Share(object.GetLink());
    m_object->routines++;
}

RoutineFrame::~RoutineFrame()
{
    if (m_object) m_object->routines--;
    Drop(m_object);
}

void RoutineFrame::ThrowErrorOfAwaited()
{
    if (m_error) std::rethrow_exception(std::exchange(m_error, nullptr));
}

Routine::~Routine()
{
    if (m_frame) m_frame->m_frame.destroy();
}

void Routine::Awaiter::Begin(RoutineFrame& caller)
{
    m_caller = &caller;
    caller.Run().Call(*m_routine.Release());
}

// ---- Runs

RoutineRun::RoutineRun(RoutineFrame* first) : m_top(first), m_starter(s_current), m_previous(s_newest)
{
    first->m_run = this;
    if (s_newest) s_newest->m_next = this;
    s_newest = this;
    if (m_starter) m_starter->m_hasStarted = true;
}

RoutineRun::~RoutineRun() { SetHost(nullptr); }

void RoutineRun::SetHost(Object* host)
{
    if (m_host) m_host->hosted--;
    Drop(m_host);
    m_host = host ? Share(host->GetLink()) : nullptr;
    if (m_host) m_host->hosted++;
}

// The result holds the runs, since stopping one may end others.
template <class F>
std::vector<std::shared_ptr<RoutineRun>> RoutineRun::Find(F matches)
{
    std::vector<std::shared_ptr<RoutineRun>> found;
    for (RoutineRun* run = s_newest; run; run = run->m_previous)
        if (matches(*run)) found.push_back(run->shared_from_this());
    return found;
}

void RoutineRun::EndAllOf(Object& host, bool destroyed)
{
    for (auto& run : Find([&](RoutineRun& run) { return run.m_host == host.GetLink(); })) {
        if (destroyed) run->Stop();
        else run->OnHostOff();
    }
}

void RoutineRun::StopNamed(Object& host, std::string_view name)
{
    for (auto& run : Find([&](RoutineRun& run) { return run.m_host == host.GetLink() && run.m_name == name; })) run->Stop();
}

void RoutineRun::StopAll()
{
    for (auto& run : Find([](RoutineRun&) { return true; })) run->Stop();
}

void RoutineRun::StopOwnerless()
{
    for (auto& run : Find([](RoutineRun& run) { return !run.m_host; })) run->Stop();
}
static const OnReload s_reset(&RoutineRun::StopOwnerless);

std::string RoutineRun::Origin() const
{
    if (!m_host || !m_host->memory) return "routine";
    return "routine of " + std::string(m_host->memory->GetClass().Name()) + (m_name.empty() ? "" : ": " + m_name);
}

void RoutineRun::Call(RoutineFrame& awaited)
{
    awaited.m_run = this;
    awaited.m_caller = m_top;
    m_top = &awaited;
}

uint32_t RoutineRun::Wait(PromiseState* promise)
{
    m_waits = true;
    m_promise = promise;
    return m_wait;
}

void RoutineRun::Step()
{
    m_paused = false;
    if (m_stepping || m_ended || m_stopped) return;
    RoutineRun* outer = std::exchange(s_current, this);
    m_stepping = true;
    m_wait++;
    for (m_waits = false; m_top && !m_waits;) {
        m_top->m_frame.resume();
        // Otherwise it waits, or has put what it awaits on top.
        if (m_top->m_frame.done()) Pop();
    }
    m_stepping = false;
    s_current = outer;
    if (!m_top) End(false);
    else if (m_stopped) Unwind();
}

void RoutineRun::StepAfter(uint32_t wait)
{
    if (IsWaiting(wait)) Step();
}

void RoutineRun::StepToEnd()
{
    m_toEnd = true;
    while (!m_ended && !m_stepping) {
        if (m_promise) m_promise->FinishNow();
        Step();
    }
}

void RoutineRun::Stop()
{
    if (m_stopped || m_ended) return;
    m_stopped = true;
    if (!m_stepping) Unwind(); // else at its next wait
}

void RoutineRun::StopWithStarted()
{
    auto isBelow = [this](RoutineRun& run) {
        RoutineRun* starter = run.m_starter;
        while (starter && starter != this) starter = starter->m_starter;
        return starter == this;
    };
    auto started = Find(isBelow);
    Stop();
    for (auto& run : started) run->Stop();
}

void RoutineRun::Pop()
{
    RoutineFrame* done = m_top;
    m_top = done->m_caller;
    (m_top ? m_top->m_error : m_error) = std::move(done->m_error);
    done->m_frame.destroy();
}

// The innermost first, as if an error had left them.
void RoutineRun::Unwind()
{
    auto self = shared_from_this();
    m_stepping = true; // a guard that lets go may stop it once more
    while (m_top) Pop();
    m_stepping = false;
    m_error = nullptr;
    End(true);
}

void RoutineRun::End(bool stopped)
{
    m_ended = true;
    (m_next ? m_next->m_previous : s_newest) = m_previous;
    if (m_previous) m_previous->m_next = m_next;
    if (m_hasStarted)
        for (RoutineRun* run = s_newest; run; run = run->m_previous)
            if (run->m_starter == this) run->m_starter = m_starter;
    m_atEnd.WakeAll();
    OnEnded(std::move(m_error), stopped);
    SetHost(nullptr);
}

// ---- Routines of a host

// That an awaited task was cancelled is no fault, and is not logged.
static bool IsFault(const std::exception_ptr& error)
{
    try {
        if (error) std::rethrow_exception(error);
        return false;
    } catch (const Cancelled&) {
        return false;
    } catch (...) {
        return true;
    }
}

namespace {
class HostedRoutine : public RoutineRun {
public:
    using RoutineRun::RoutineRun;

private:
    void OnEnded(std::exception_ptr error, bool) override
    {
        if (IsFault(error)) Guarded(Origin(), [&] { std::rethrow_exception(error); });
    }
};

class PausableRoutine : public HostedRoutine {
public:
    using HostedRoutine::HostedRoutine;

private:
    void OnHostOff() override { Pause(); }
};

class RoutineToEnd : public RoutineRun {
public:
    using RoutineRun::RoutineRun;
    std::exception_ptr error;

private:
    void OnEnded(std::exception_ptr why, bool) override { error = std::move(why); }
};
}

RoutineHandle StartRoutineOn(Object& host, Routine routine, std::string_view name)
{
    RoutineFrame* frame = routine.Release();
    if (!frame) return nullptr;
    auto run = std::make_shared<HostedRoutine>(frame);
    run->SetHost(&host);
    run->SetName(name);
    run->Step();
    return RoutineHandle(std::move(run));
}

void RunToEnd(Routine routine)
{
    RoutineFrame* frame = routine.Release();
    if (!frame) return;
    auto run = std::make_shared<RoutineToEnd>(frame);
    run->StepToEnd();
    if (run->error) std::rethrow_exception(run->error);
}

RoutineHandle::operator bool() const { return m_run && m_run->IsRunning(); }
void RoutineHandle::Stop() const
{
    if (m_run) m_run->Stop();
}
void RoutineHandle::StopWithStarted() const
{
    if (m_run) m_run->StopWithStarted();
}

bool RoutineHandle::Awaiter::await_ready() const { return !m_run || !m_run->IsRunning(); }
void RoutineHandle::Awaiter::Begin(RoutineRun& waiting)
{
    if (waiting.NeverWaits()) m_run->StepToEnd();
    else m_run->AtEnd().Add(waiting);
}

HeldRoutine::HeldRoutine(Routine routine)
{
    if (RoutineFrame* frame = routine.Release()) m_run = std::make_shared<PausableRoutine>(frame);
    if (m_run) m_run->Pause();
}

HeldRoutine::~HeldRoutine()
{
    if (m_run) m_run->Stop();
}
bool HeldRoutine::IsRunning() const { return m_run && m_run->IsRunning(); }
void HeldRoutine::Stop()
{
    if (m_run) m_run->Pause();
}

// ---- Routines of components

static bool CanHost(const Component& component) { return component.GetLink()->alive && component.GetObject().IsActive(); }

RoutineHandle Component::StartRoutine(Routine routine) { return CanHost(*this) ? StartRoutineOn(*this, std::move(routine)) : nullptr; }

// While StartRoutine calls an operation by name: that name, and the routine that the operation has answered.
namespace {
struct NamedStart {
    static inline NamedStart* s_open = nullptr;
    std::string_view name;
    RoutineHandle started;

    explicit NamedStart(std::string_view operation) : name(operation) { s_open = this; }
    ~NamedStart() { s_open = nullptr; }
};
}

void StartCalled(Component& host, Routine routine)
{
    NamedStart* start = std::exchange(NamedStart::s_open, nullptr);
    if (!CanHost(host)) return;
    RoutineHandle started = StartRoutineOn(host, std::move(routine), start ? start->name : "");
    if (start) start->started = std::move(started);
}

RoutineHandle Component::StartRoutine(const std::string& operation)
{
    NamedStart start(operation);
    if (!GetClass().Call(*this, operation)) LogError(std::string(GetClass().Name()) + " has no operation " + operation);
    return start.started;
}

void Component::StopRoutine(const std::string& operation) { RoutineRun::StopNamed(*this, operation); }
void Component::StopRoutines() { RoutineRun::OnHostOff(*this); }

void HeldRoutine::Start(Component& host)
{
    if (!m_run || m_run->IsRunning() || !CanHost(host)) return;
    const std::shared_ptr<RoutineRun> run = m_run; // the routine may empty this very field
    run->SetHost(&host);
    run->Step();
}

// ---- Tasks

namespace {
class TaskRun : public RoutineRun {
public:
    TaskRun(RoutineFrame* frame, std::shared_ptr<PromiseState> state) : RoutineRun(frame), m_state(std::move(state)) {}

private:
    void OnHostOff() override {}
    void OnEnded(std::exception_ptr error, bool stopped) override
    {
        if (stopped) error = std::make_exception_ptr(Cancelled());
        m_state->logsUnseenError = IsFault(error);
        m_state->Settle(std::move(error));
    }
    std::shared_ptr<PromiseState> m_state;
};
}

std::shared_ptr<RoutineRun> NewTask(RoutineFrame& frame, std::shared_ptr<PromiseState> state)
{
    auto run = std::make_shared<TaskRun>(&frame, state);
    state->finish = [run = std::weak_ptr<RoutineRun>(run)] {
        if (auto task = run.lock()) task->StepToEnd();
    };
    return run;
}

void StepTask(RoutineRun& run) { run.Step(); }
void CancelTask(RoutineRun& run) { run.Stop(); }
void SetTaskOwner(RoutineRun& run, Object* owner) { run.SetHost(owner); }
