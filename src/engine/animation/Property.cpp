#include "engine/animation/Property.h"

#include "engine/core/Math.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

#include <cstring>
#include <optional>

using Numbers = Property::Numbers;

struct PropertyKind {
    std::string_view name;
    int count;
    Object* (*find)(SceneObject& object);
    void (*read)(const void* target, Numbers& numbers);
    void (*write)(void* target, const Numbers& numbers);
};

template <class V>
static void ToNumbers(const V& value, Numbers& numbers)
{
    if constexpr (std::is_arithmetic_v<V>) numbers[0] = float(value);
    else std::memcpy(numbers, &value, sizeof value); // vectors and colours are nothing but their numbers
}
template <class V>
static V FromNumbers(const Numbers& numbers)
{
    if constexpr (std::is_same_v<V, bool>) return numbers[0] > 0.5f;
    else if constexpr (std::is_integral_v<V>) return V(std::lround(numbers[0]));
    else if constexpr (std::is_arithmetic_v<V>) return numbers[0];
    else {
        V value;
        std::memcpy(&value, numbers, sizeof value);
        return value;
    }
}
template <class V>
constexpr int kCount = std::is_arithmetic_v<V> ? 1 : int(sizeof(V) / sizeof(float));

template <class C>
static Object* Find(SceneObject& object)
{
    if constexpr (std::is_same_v<C, SceneObject>) return &object;
    else return object.GetComponent<C>().get();
}

// A row for a getter and its setter; `get` and `set` may also be functions that take the component.
template <class C, auto get, auto set>
static PropertyKind Kind(std::string_view name)
{
    using V = std::remove_cvref_t<std::invoke_result_t<decltype(get), const C&>>;
    return {name, kCount<V>, &Find<C>,
        [](const void* target, Numbers& numbers) {
            ToNumbers<V>(std::invoke(get, *static_cast<const C*>(static_cast<const Object*>(target))), numbers);
        },
        [](void* target, const Numbers& numbers) {
            std::invoke(set, *static_cast<C*>(static_cast<Object*>(target)), FromNumbers<V>(numbers));
        }};
}

static float GetAlpha(const Graphic& graphic) { return graphic.GetColor().a; }
static void SetAlpha(Graphic& graphic, float alpha) { graphic.SetAlpha(alpha); }

// Of two rows with one name the first one counts that fits the object.
static const PropertyKind kKinds[] = {
    Kind<Transform, &Transform::GetLocalPosition, &Transform::SetLocalPosition>("position"),
    Kind<Transform, &Transform::GetPosition, &Transform::SetPosition>("worldPosition"),
    Kind<RectTransform, &RectTransform::GetAnchoredPosition, &RectTransform::SetAnchoredPosition>("anchoredPosition"),
    Kind<RectTransform, &RectTransform::GetSizeDelta, &RectTransform::SetSizeDelta>("size"),
    Kind<Transform, &Transform::GetLocalEulerAngles, &Transform::SetLocalEulerAngles>("rotation"),
    Kind<Transform, &Transform::GetLocalRotation, &Transform::SetLocalRotation>("quaternion"),
    Kind<Transform, &Transform::GetLocalScale, &Transform::SetLocalScale>("scale"),
    Kind<SceneObject, &SceneObject::IsActiveItself, &SceneObject::SetActive>("active"),
    Kind<Graphic, &Graphic::GetColor, &Graphic::SetColor>("color"),
    Kind<CanvasGroup, &CanvasGroup::GetAlpha, &CanvasGroup::SetAlpha>("alpha"),
    Kind<Graphic, &GetAlpha, &SetAlpha>("alpha"),
    Kind<Image, &Image::GetFillAmount, &Image::SetFillAmount>("fill"),
    Kind<Slider, &Slider::GetValue, &Slider::SetValue>("slider"),
    Kind<ScrollView, &ScrollView::GetNormalizedPosition, &ScrollView::SetNormalizedPosition>("scroll"),
    Kind<Camera, &Camera::GetOrthographicSize, &Camera::SetOrthographicSize>("cameraSize"),
};

// Registered fields are read and written in place.
template <class V>
static PropertyKind FieldOf()
{
    return {"", kCount<V>, nullptr, [](const void* field, Numbers& numbers) { ToNumbers(*static_cast<const V*>(field), numbers); },
        [](void* field, const Numbers& numbers) { *static_cast<V*>(field) = FromNumbers<V>(numbers); }};
}
static const PropertyKind* KindOf(const FieldType& type)
{
    static const PropertyKind flag = FieldOf<bool>(), whole = FieldOf<int>(), number = FieldOf<float>(), vector2 = FieldOf<Vector2>(),
                              vector3 = FieldOf<Vector3>(), color = FieldOf<Color>();
    switch (type.kind) {
    case FieldKind::Bool: return &flag;
    case FieldKind::Int: return type.size == sizeof(int) ? &whole : nullptr;
    case FieldKind::Float: return type.size == sizeof(float) ? &number : nullptr;
    case FieldKind::Vector2: return &vector2;
    case FieldKind::Vector3: return &vector3;
    case FieldKind::Color: return &color;
    default: return nullptr;
    }
}

// "position.y" is "position" and the number 1. A name without such an ending stays as it is, and has no number.
static std::optional<int> TakePart(std::string_view& name)
{
    if (name.size() < 2 || name[name.size() - 2] != '.') return std::nullopt;
    for (std::string_view letters : {"xyzw", "rgba"}) {
        const size_t part = letters.find(name.back());
        if (part == letters.npos) continue;
        name.remove_suffix(2);
        return int(part);
    }
    return std::nullopt;
}

Property::Property(SceneObject& object, std::string_view name)
{
    const std::optional<int> part = TakePart(name);
    if (!FindKnown(object, name) && !FindField(object, name)) return;
    m_part = part.value_or(0);
    m_count = part ? 1 : m_kind->count;
    if (m_part >= m_kind->count) *this = {};
}

bool Property::FindKnown(SceneObject& object, std::string_view name)
{
    for (const PropertyKind& kind : kKinds) {
        Object* target = kind.name == name ? kind.find(object) : nullptr;
        if (!target) continue;
        m_target = target;
        m_kind = &kind;
        return true;
    }
    return false;
}

// "Glow.strength"
bool Property::FindField(SceneObject& object, std::string_view name)
{
    const size_t dot = name.find('.');
    const ClassInfo* type = dot == name.npos ? nullptr : ClassInfo::Find(name.substr(0, dot));
    if (!type) return false;
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->GetClass().Is(*type)) continue;
        const ClassInfo* owner = nullptr;
        const FieldInfo* field = component->GetClass().FindField(name.substr(dot + 1), &owner);
        m_kind = field ? KindOf(*field->type) : nullptr;
        if (!m_kind) continue;
        m_offset = static_cast<char*>(owner->Cast(component)) + field->offset - reinterpret_cast<char*>(static_cast<Object*>(component));
        m_target = component;
        return true;
    }
    return false;
}

void Property::ReadAll(Numbers& numbers) const { m_kind->read(reinterpret_cast<const char*>(m_target.get()) + m_offset, numbers); }

void Property::Read(Numbers& numbers) const
{
    Numbers all = {};
    if (m_target) ReadAll(all);
    std::copy_n(all + m_part, m_count, numbers);
}

void Property::Write(const Numbers& numbers) const
{
    if (!m_target) return;
    Numbers all = {};
    ReadAll(all);
    if (std::equal(numbers, numbers + m_count, all + m_part)) return;
    std::copy_n(numbers, m_count, all + m_part);
    m_kind->write(reinterpret_cast<char*>(m_target.get()) + m_offset, all);
    if (!m_kind->find) static_cast<Component&>(*m_target).GetObject().MarkChanged(); // setters do so themselves
}
