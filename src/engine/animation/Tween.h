#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"

#include <string>

enum class Axis { X, Y, Z };

// A change over time that code starts. An object is given as such or by any of its components.
//
//     Tween::AnchoredPosition(this, {0, -40}, 0.3f).With(Ease::CubicOut).After(0.25f).OnEnd(Bind(this, &Card::OnLanded));
//     co_await Tween::Alpha(m_shade, 0, 0.5f);
//
// It begins in the next frame, or after its delay, from the value that it finds then. One whose object is destroyed ends
// quietly. Nobody need keep the handle.
class Tween {
public:
    static Tween Number(float from, float to, float seconds, Callback<float> step);
    static Tween Position(const Ref<Object>& object, Vector3 to, float seconds); // in the world
    static Tween LocalPosition(const Ref<Object>& object, Vector3 to, float seconds);
    static Tween AnchoredPosition(const Ref<Object>& object, Vector2 to, float seconds);
    static Tween Size(const Ref<Object>& object, Vector2 to, float seconds);
    static Tween Scale(const Ref<Object>& object, Vector3 to, float seconds);
    static Tween Rotation(const Ref<Object>& object, Vector3 toDegrees, float seconds); // full turns are not shortened
    static Tween ToColor(const Ref<Object>& object, Color to, float seconds);
    static Tween Alpha(const Ref<Object>& object, float to, float seconds);
    static Tween Fill(const Ref<Object>& object, float to, float seconds);
    static Tween Slide(const Ref<Object>& object, float to, float seconds);
    static Tween Scroll(const Ref<Object>& object, Vector2 toNormalized, float seconds);
    static Tween CameraSize(const Ref<Object>& object, float to, float seconds);
    // Smoothly through points of the world.
    static Tween Path(const Ref<Object>& object, const List<Vector3>& points, float seconds);
    // In arcs of this height, in the world; below 0 they hang.
    static Tween Jump(const Ref<Object>& object, Vector3 to, float height, int jumps, float seconds);
    // Around its place, less and less, by so much at most on each axis.
    static Tween Shake(const Ref<Object>& object, Vector3 strength, float seconds);

    const Tween& With(Ease ease) const; // QuadOut unless said otherwise
    const Tween& With(const Curve& curve) const;
    const Tween& After(float seconds) const;
    const Tween& Only(Axis axis) const; // the others stay free
    const Tween& InRealTime() const;
    const Tween& Named(std::string id) const; // for Stop and Finish by id
    const Tween& OnStart(Callback<> call) const;
    const Tween& OnStep(Callback<> call) const;
    const Tween& OnEnd(Callback<> call) const;
    const Tween& OnOver(Callback<> call) const; // ended in any way: at its end, stopped, or its object gone

    Tween(std::nullptr_t = nullptr) {}
    explicit operator bool() const; // runs or waits for its beginning
    void Stop() const;              // where it is
    void Finish() const;            // at its end

    static void Stop(const Ref<Object>& object);
    static void Stop(std::string_view id);
    static void StopAll();
    static void Finish(const Ref<Object>& object);
    static void Finish(std::string_view id);

    struct State;
    class Awaiter {
    public:
        explicit Awaiter(std::shared_ptr<State> state) : m_state(std::move(state)) {}
        bool await_ready() const;
        template <class P>
        void await_suspend(std::coroutine_handle<P> frame) const
        {
            Begin(frame.promise().Run());
        }
        void await_resume() const noexcept {}

    private:
        void Begin(RoutineRun& run) const;
        std::shared_ptr<State> m_state;
    };
    Awaiter operator co_await() const { return Awaiter(m_state); }

private:
    explicit Tween(std::shared_ptr<State> state) : m_state(std::move(state)) {}
    static Tween Start(State state);
    static Tween Change(const Ref<Object>& object, std::string_view property, std::initializer_list<float> to, float seconds);
    std::shared_ptr<State> m_state;
};
