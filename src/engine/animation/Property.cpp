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

Property::Property(SceneObject& object, std::string_view name)
{
    std::string_view whole = name, part;
    static constexpr std::string_view kParts[] = {"xyzw", "rgba"};
    if (size_t dot = name.rfind('.'); dot != name.npos && dot + 2 == name.size()) {
        whole = name.substr(0, dot);
        part = name.substr(dot + 1);
    }
    for (const PropertyKind& kind : kKinds) {
        if (kind.name != whole) continue;
        m_target = kind.find(object);
        m_kind = &kind;
        if (m_target) break;
    }
    if (size_t dot = whole.find('.'); !m_target && dot != whole.npos) {
        for (Component* component : object.ComponentsInPlace()) {
            const ClassInfo* type = ClassInfo::Find(whole.substr(0, dot));
            if (!type || !component->GetClass().Is(*type)) continue;
            const ClassInfo* owner = nullptr;
            const FieldInfo* field = component->GetClass().FindField(whole.substr(dot + 1), &owner);
            m_kind = field ? KindOf(*field->type) : nullptr;
            if (!m_kind) continue;
            m_offset =
                static_cast<char*>(owner->Cast(component)) + field->offset - reinterpret_cast<char*>(static_cast<Object*>(component));
            m_target = component;
            break;
        }
    }
    if (!m_target) return;
    m_count = m_kind->count;
    if (part.empty()) return;
    for (std::string_view parts : kParts)
        if (size_t i = parts.find(part); i != parts.npos) m_part = int(i);
    if (m_part < m_count) m_count = 1;
    else m_target = nullptr;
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
