#include "engine/animation/AnimationClip.h"

#include "engine/assets/Content.h"
#include "engine/assets/ContentRecord.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/scene/FieldReader.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ClipCurve) { FIELDS(path, field, keys) }
DESCRIBE(ClipEvent) { FIELDS(time, operation, whole, number, text, object) }
DESCRIBE(AnimationClip) { FIELDS(m_name, m_length, m_loop, m_curves, m_events) }

static const bool s_known = Content::AddKind("AnimationClip", [](std::string_view path) { return ReadContent<AnimationClip>(path); });

static Any ArgumentFor(const FieldType& type, const ClipEvent& event)
{
    switch (type.kind) {
    case FieldKind::Float: return event.number;
    case FieldKind::Text: return event.text;
    case FieldKind::Ref: return event.object;
    case FieldKind::Record: return event;
    default: return event.whole;
    }
}

void ClipEvent::CallOn(SceneObject& object) const
{
    Ref<SceneObject> alive = &object;
    for (const Ref<Component>& component : object.GetComponents<Component>()) {
        if (!alive) return;
        const OperationInfo* wanted = component ? component->GetClass().FindOperation(operation) : nullptr;
        if (!wanted) continue;
        Guarded("clip event " + operation,
            [&] { component->GetClass().Call(*component, operation, wanted->argument ? ArgumentFor(*wanted->argument, *this) : Any()); });
    }
}

float AnimationClip::Advance(float normalized, float step)
{
    const float next = normalized + step;
    return next == 1 && step > 0 ? std::nextafter(next, 2.0f) : next;
}

float AnimationClip::TimeAt(float normalized) const
{
    return (m_loop ? normalized - std::floor(normalized) : std::clamp(normalized, 0.0f, 1.0f)) * m_length;
}

void AnimationClip::CallEvents(SceneObject& object, float from, float to) const
{
    if (m_events.empty()) return;
    Ref<SceneObject> alive = &object;
    float rounds = m_loop ? std::floor(to) : 0;
    for (float round = m_loop ? std::floor(from) : 0; round <= rounds; round++) {
        for (const ClipEvent& event : m_events) {
            float time = round + (m_length > 0 ? std::min(event.time / m_length, 1.0f) : 0);
            const bool isDue = time >= from && time < to;
            if (isDue && alive) event.CallOn(object);
        }
    }
}
