#pragma once
#include "engine/render/Renderer.h"

// A burst or a stream of small pictures. It ends by itself unless it loops: others wait until it is no longer alive.
// Operations say whether they also reach the particles of objects below.
class Particles : public Renderer {
    COMPONENT(Particles, Renderer)
public:
    enum class Reach { Alone, WithChildren };
    enum class Ending { LetFade, Clear };

    void Play(Reach reach = Reach::WithChildren);
    void Pause(Reach reach = Reach::WithChildren);
    void Stop(Reach reach = Reach::WithChildren, Ending ending = Ending::LetFade);
    void Clear(Reach reach = Reach::WithChildren);

    bool IsPlaying() const { return m_state == State::Playing; }
    bool IsPaused() const { return m_state == State::Paused; }
    bool IsAlive(Reach reach = Reach::WithChildren) const; // still makes particles, or some are left
    float GetTime() const { return m_time; }

    // Settings; particles that have left keep theirs.
    bool playsOnEnable = true, loops = false, emits = true;
    float duration = 1, lifetime = 0.7f; // seconds
    float rate = 25;                     // particles a second
    int burst = 0;                       // at the start
    int maxParticles = 1000;
    float startSpeed = 1, gravity = 0, shapeRadius = 0.2f, speed = 1; // `speed` of time
    Vector3 startSize{0.2f, 0.2f, 0.2f};                              // per axis
    Color startColor, startColorTo;                                   // each particle gets one between
    void SetStartColor(const Color& color) { startColor = startColorTo = color; }
    void SetStartColor(const Color& from, const Color& to)
    {
        startColor = from;
        startColorTo = to;
    }
    void SetStartSize(float size) { startSize = {size, size, size}; }
    void ResizeParticles(Vector2 size); // those that have left

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterAnimation() override;
    Bounds GetLocalBounds() const override;

protected:
    void Draw(WorldMesh& mesh) const override;

private:
    enum class State { Stopped, Playing, Paused };
    struct Particle {
        Vector3 place, way; // seen from the object
        Vector2 size;
        Color color;
        float age, lifetime, turn;
    };
    template <class F>
    void ForEach(Reach reach, F call);
    void Advance(float seconds);
    void Emit();

    State m_state = State::Stopped;
    List<Particle> m_particles;
    float m_time = 0, m_due = 0; // `m_due`: particles, also a part of one
};
