#include "engine/render/Particles.h"

#include "engine/core/Random.h"
#include "engine/render/Atlas.h"
#include "engine/render/Sprite.h"
#include "engine/render/WorldMesh.h"
#include "engine/system/Clock.h"

DESCRIBE(Particles)
{
    FIELDS(playsOnEnable, loops, emits, duration, lifetime, rate, burst, maxParticles, startSpeed, gravity, shapeRadius, speed, startSize,
        startColor, startColorTo)
}

template <class F>
void Particles::ForEach(Reach reach, F call)
{
    call(*this);
    if (reach == Reach::Alone) return;
    for (const Ref<Particles>& other : GetComponentsBelow<Particles>(Inactive::Include))
        if (other && other != this) call(*other);
}

void Particles::Play(Reach reach)
{
    ForEach(reach, [](Particles& p) {
        if (p.m_state == State::Stopped) {
            p.m_time = 0;
            p.m_due = float(p.burst);
        }
        p.m_state = State::Playing;
    });
}

void Particles::Pause(Reach reach)
{
    ForEach(reach, [](Particles& p) {
        if (p.m_state == State::Playing) p.m_state = State::Paused;
    });
}

void Particles::Stop(Reach reach, Ending ending)
{
    ForEach(reach, [](Particles& p) { p.m_state = State::Stopped; });
    if (ending == Ending::Clear) Clear(reach);
}

void Particles::Clear(Reach reach)
{
    ForEach(reach, [](Particles& p) {
        p.m_particles.clear();
        p.MarkChanged();
    });
}

bool Particles::IsAlive(Reach reach) const
{
    bool alive = false;
    const_cast<Particles*>(this)->ForEach(reach, [&](Particles& p) { alive |= p.m_state != State::Stopped || !p.m_particles.empty(); });
    return alive;
}

void Particles::OnEnabled()
{
    Renderer::OnEnabled();
    if (playsOnEnable) Play(Reach::Alone);
}

void Particles::OnDisabled()
{
    m_particles.clear();
    m_state = State::Stopped;
    Renderer::OnDisabled();
}

void Particles::OnAfterAnimation()
{
    if (m_state == State::Paused || (m_state == State::Stopped && m_particles.empty())) return;
    Advance(Clock::GameDelta());
}

void Particles::Advance(float seconds)
{
    seconds *= speed;
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.way.y -= 9.81f * gravity * seconds;
        particle.place += particle.way * seconds;
    }
    m_particles.RemoveIf([](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (m_state == State::Playing) {
        m_time += seconds;
        if (emits) m_due += rate * seconds;
        for (; m_due >= 1; m_due--)
            if (m_particles.Count() < maxParticles) Emit();
        if (m_time >= duration) {
            if (loops) m_time = std::fmod(m_time, std::max(duration, 0.01f));
            else m_state = State::Stopped;
        }
    }
    MarkChanged();
}

void Particles::Emit()
{
    Vector3 way = Vector3(Random::Between(-1.0f, 1.0f), Random::Between(-1.0f, 1.0f), Random::Between(-1.0f, 1.0f)).Normalized();
    float size = Random::Between(0.7f, 1.0f);
    m_particles.push_back({.place = way * (shapeRadius * Random::Value()),
        .way = way * startSpeed,
        .size = {startSize.x * size, startSize.y * size},
        .color = Lerp(startColor, startColorTo, Random::Value()),
        .age = 0,
        .lifetime = lifetime * Random::Between(0.7f, 1.0f),
        .turn = Random::Between(0.0f, 360.0f)});
}

Bounds Particles::GetLocalBounds() const
{
    Bounds bounds;
    for (const Particle& particle : m_particles) bounds.Enclose(particle.place);
    return bounds;
}

void Particles::Draw(WorldMesh& mesh) const
{
    if (m_particles.empty()) return;
    Ptr<Texture> texture = GetSharedMaterial() ? GetSharedMaterial()->GetTexture() : nullptr;
    CardArea picture = texture ? Atlas::Place(*texture) : Atlas::Place(*Sprite::FindShape("Glow"));
    const Matrix& place = GetTransform().GetMatrix();
    float scale = std::cbrt(place.x.Length() * place.y.Length() * place.z.Length());
    Color tint = GetTint();
    for (const Particle& particle : m_particles) {
        float left = 1 - particle.age / particle.lifetime;
        Color color = (particle.color * tint).WithAlpha(particle.color.a * tint.a * std::min(left * 2, 1.0f));
        mesh.AddPicture(picture, place * particle.place, particle.size * scale, particle.turn, color, Blend::Add);
    }
}

void Particles::ResizeParticles(Vector2 size)
{
    for (Particle& particle : m_particles) particle.size = size;
    MarkChanged();
}
