#include "engine/animation/Tween.h"

#include "engine/animation/Property.h"
#include "engine/core/Guard.h"
#include "engine/core/Random.h"
#include "engine/core/Reset.h"
#include "engine/core/RoutineRun.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include <algorithm>
#include <array>

using Numbers = Property::Numbers;

static const double kRounding = 1e-6; // 0.1 s as a float is a little more than six frames of 1/60 s

namespace {
enum class Ending { Reached, Stopped };
}

struct Tween::State {
    Ref<SceneObject> object; // none for a bare number
    Property property;
    Numbers from = {}, to = {};
    float seconds = 0;

    // What the value is on its way from `from` to `to`; a straight line unless it is set.
    void (*shape)(const State& state, float progress, Numbers& value) = nullptr;
    List<Vector3> points;
    float height = 0;
    int jumps = 0;

    Ease ease = Ease::QuadOut;
    Curve curve;
    float delay = 0;
    int onlyAxis = -1;
    bool realTime = false;
    std::string id;
    Callback<float> number;
    Callback<> onStart, onStep, onEnd, onOver;

    double made = 0;
    int64_t frame = 0;
    bool begun = false, over = false;
    RoutineWaiters waiters;

    double Now() const { return realTime ? Clock::Unscaled() : Clock::Game(); }
    bool HasLostItsObject() const { return object.GetLink() && !object; }
    void Advance();
    void Begin();
    void Apply(float progress);
    void End(Ending ending);
    void Finish();
};

static List<std::shared_ptr<Tween::State>> s_tweens; // in the order of their start

void Tween::State::Advance()
{
    if (over || frame == Clock::FrameCount()) return;
    if (HasLostItsObject()) return End(Ending::Stopped);
    double passed = Now() - made - delay;
    if (passed < -kRounding) return;
    if (!begun) Begin();
    if (over) return;
    float progress = passed < seconds - kRounding ? std::max(float(passed / seconds), 0.0f) : 1;
    Apply(progress);
    if (progress == 1 && !over) End(Ending::Reached);
}

void Tween::State::Begin()
{
    begun = true;
    if (object) property.Read(from);
    Guarded("tween", onStart);
}

void Tween::State::Apply(float progress)
{
    float eased = curve.IsEmpty() ? ::At(ease, progress) : curve.At(progress);
    if (object) {
        Numbers value = {}, now = {};
        if (shape) shape(*this, eased, value);
        else
            for (int i = 0; i < property.Count(); i++) value[i] = from[i] * (1 - eased) + to[i] * eased;
        if (onlyAxis >= 0) {
            property.Read(now);
            for (int i = 0; i < property.Count(); i++)
                if (i != onlyAxis) value[i] = now[i];
        }
        property.Write(value);
    } else {
        Guarded("tween", [&] { number(from[0] * (1 - eased) + to[0] * eased); });
    }
    Guarded("tween", onStep);
}

void Tween::State::End(Ending ending)
{
    if (over) return;
    over = true;
    waiters.WakeAll();
    if (ending == Ending::Reached) Guarded("tween", onEnd);
    Guarded("tween", onOver);
}

void Tween::State::Finish()
{
    if (over) return;
    if (HasLostItsObject()) return End(Ending::Stopped);
    if (!begun) Begin();
    if (!over) Apply(1);
    End(Ending::Reached);
}

static void AdvanceTweens()
{
    for (size_t i = 0; i < s_tweens.size(); i++) { // callbacks may start others
        auto tween = s_tweens[i];
        tween->Advance();
    }
    std::erase_if(s_tweens, [](const auto& tween) { return tween->over; });
}
static const bool s_hooked = OnStep(FrameStep::Tweens, AdvanceTweens);
static const OnReload s_reset([] { Tween::StopAll(); });

// ---- What is changed

static SceneObject* ObjectOf(const Ref<Object>& object)
{
    if (auto* component = dynamic_cast<Component*>(object.get())) return &component->GetObject();
    return dynamic_cast<SceneObject*>(object.get());
}

Tween Tween::Start(State state)
{
    state.made = Clock::Game();
    state.frame = Clock::FrameCount();
    auto shared = std::make_shared<State>(std::move(state));
    s_tweens.push_back(shared);
    return Tween(std::move(shared));
}

Tween Tween::Change(const Ref<Object>& target, std::string_view property, std::initializer_list<float> to, float seconds)
{
    SceneObject* object = ObjectOf(target);
    if (!object) ThrowMissing<SceneObject>();
    State state;
    state.object = object;
    state.property = Property(*object, property);
    state.seconds = seconds;
    std::copy(to.begin(), to.end(), state.to);
    if (!state.property) throw std::invalid_argument(object->GetPath() + " has no " + std::string(property));
    return Start(std::move(state));
}

Tween Tween::Number(float from, float to, float seconds, Callback<float> step)
{
    State state;
    state.from[0] = from;
    state.to[0] = to;
    state.seconds = seconds;
    state.number = std::move(step);
    return Start(std::move(state));
}

Tween Tween::Position(const Ref<Object>& object, Vector3 to, float seconds)
{
    return Change(object, "worldPosition", {to.x, to.y, to.z}, seconds);
}
Tween Tween::LocalPosition(const Ref<Object>& object, Vector3 to, float seconds)
{
    return Change(object, "position", {to.x, to.y, to.z}, seconds);
}
Tween Tween::AnchoredPosition(const Ref<Object>& object, Vector2 to, float seconds)
{
    return Change(object, "anchoredPosition", {to.x, to.y}, seconds);
}
Tween Tween::Size(const Ref<Object>& object, Vector2 to, float seconds) { return Change(object, "size", {to.x, to.y}, seconds); }
Tween Tween::Scale(const Ref<Object>& object, Vector3 to, float seconds) { return Change(object, "scale", {to.x, to.y, to.z}, seconds); }
Tween Tween::Rotation(const Ref<Object>& object, Vector3 to, float seconds)
{
    return Change(object, "rotation", {to.x, to.y, to.z}, seconds);
}
Tween Tween::ToColor(const Ref<Object>& object, Color to, float seconds)
{
    return Change(object, "color", {to.r, to.g, to.b, to.a}, seconds);
}
Tween Tween::Alpha(const Ref<Object>& object, float to, float seconds) { return Change(object, "alpha", {to}, seconds); }
Tween Tween::Fill(const Ref<Object>& object, float to, float seconds) { return Change(object, "fill", {to}, seconds); }
Tween Tween::Slide(const Ref<Object>& object, float to, float seconds) { return Change(object, "slider", {to}, seconds); }
Tween Tween::Scroll(const Ref<Object>& object, Vector2 to, float seconds) { return Change(object, "scroll", {to.x, to.y}, seconds); }
Tween Tween::CameraSize(const Ref<Object>& object, float to, float seconds) { return Change(object, "cameraSize", {to}, seconds); }

static void Put(Vector3 v, Numbers& value) { std::ranges::copy(std::array{v.x, v.y, v.z}, value); }
static Vector3 Vector(const Numbers& value) { return {value[0], value[1], value[2]}; }

Tween Tween::Path(const Ref<Object>& object, const List<Vector3>& points, float seconds)
{
    Tween tween = Position(object, {}, seconds);
    tween.m_state->points = points;
    tween.m_state->shape = [](const State& state, float progress, Numbers& value) {
        // Each piece bends by its neighbours, so that the way has no corners.
        auto point = [&](int i) { // 0 is where it began
            i = std::min(i, state.points.Count());
            return i <= 0 ? Vector(state.from) : state.points[size_t(i - 1)];
        };
        float way = progress * float(state.points.size());
        int i = std::clamp(int(way), 0, std::max(state.points.Count() - 1, 0));
        float t = way - float(i);
        Vector3 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        Put((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f, value);
    };
    return tween;
}

Tween Tween::Jump(const Ref<Object>& object, Vector3 to, float height, int jumps, float seconds)
{
    Tween tween = Position(object, to, seconds);
    tween.m_state->height = height;
    tween.m_state->jumps = std::max(jumps, 1);
    tween.m_state->shape = [](const State& state, float progress, Numbers& value) {
        Vector3 from = Vector(state.from), to = Vector(state.to);
        float t = std::fmod(progress * float(state.jumps), 1.0f);
        Put(from + (to - from) * progress + Vector3(0, state.height * 4 * t * (1 - t)), value);
    };
    return tween;
}

Tween Tween::Shake(const Ref<Object>& object, Vector3 strength, float seconds)
{
    Tween tween = LocalPosition(object, strength, seconds);
    tween.m_state->shape = [](const State& state, float progress, Numbers& value) {
        for (int i = 0; i < 3; i++) value[i] = state.from[i] + Random::Between(-state.to[i], state.to[i]) * (1 - progress);
    };
    tween.With(Ease::Linear);
    return tween;
}

// ---- How

const Tween& Tween::With(Ease ease) const
{
    m_state->ease = ease;
    return *this;
}

const Tween& Tween::With(const Curve& curve) const
{
    m_state->curve = curve;
    return *this;
}

const Tween& Tween::After(float seconds) const
{
    m_state->delay = seconds;
    return *this;
}

const Tween& Tween::Only(Axis axis) const
{
    m_state->onlyAxis = int(axis);
    return *this;
}

const Tween& Tween::Named(std::string id) const
{
    m_state->id = std::move(id);
    return *this;
}

const Tween& Tween::OnStart(Callback<> call) const
{
    m_state->onStart = std::move(call);
    return *this;
}

const Tween& Tween::OnStep(Callback<> call) const
{
    m_state->onStep = std::move(call);
    return *this;
}

const Tween& Tween::OnEnd(Callback<> call) const
{
    m_state->onEnd = std::move(call);
    return *this;
}

const Tween& Tween::OnOver(Callback<> call) const
{
    m_state->onOver = std::move(call);
    return *this;
}

const Tween& Tween::InRealTime() const
{
    m_state->realTime = true;
    m_state->made = m_state->Now();
    return *this;
}

// ---- By handle, object, id, or all

Tween::operator bool() const { return m_state && !m_state->over; }
void Tween::Stop() const
{
    if (m_state) m_state->End(Ending::Stopped);
}
void Tween::Finish() const
{
    if (m_state) m_state->Finish();
}

template <class Matches, class Act>
static void ForEach(Matches matches, Act act)
{
    List<std::shared_ptr<Tween::State>> found;
    for (auto& tween : s_tweens)
        if (matches(*tween)) found.push_back(tween);
    for (auto& tween : found) act(*tween);
}
static void StopOne(Tween::State& tween) { tween.End(Ending::Stopped); }
static void FinishOne(Tween::State& tween) { tween.Finish(); }
static auto IsOf(const Ref<Object>& object)
{
    return [object = ObjectOf(object)](Tween::State& tween) { return object && tween.object.get() == object; };
}
static auto IsNamed(std::string_view id)
{
    return [id](Tween::State& tween) { return !id.empty() && tween.id == id; };
}
static bool IsAny(Tween::State&) { return true; }

void Tween::Stop(const Ref<Object>& object) { ForEach(IsOf(object), StopOne); }
void Tween::Stop(std::string_view id) { ForEach(IsNamed(id), StopOne); }
void Tween::StopAll() { ForEach(IsAny, StopOne); }
void Tween::Finish(const Ref<Object>& object) { ForEach(IsOf(object), FinishOne); }
void Tween::Finish(std::string_view id) { ForEach(IsNamed(id), FinishOne); }

bool Tween::Awaiter::await_ready() const { return !m_state || m_state->over; }
void Tween::Awaiter::Begin(RoutineRun& run) const
{
    if (run.NeverWaits()) m_state->Finish();
    else m_state->waiters.Add(run);
}
