#include "engine/scene/TreeReader.h"

#include "engine/scene/FieldReader.h"
#include "engine/scene/NamedValues.h"
#include "engine/scene/Template.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

// ---- Places

template <class Place>
struct PlaceKey {
    std::string_view key;
    void (*read)(Place& place, const Value& from, FieldReader& reader);
};

template <class T>
static T ReadAs(const Value& from, FieldReader& reader)
{
    T value;
    reader.Read(value, from);
    return value;
}

static void ReadScale(Transform& place, const Value& from, FieldReader& reader)
{
    if (from.IsNumber()) place.SetLocalScale(Vector3(1, 1, 1) * ReadAs<float>(from, reader));
    else place.SetLocalScale(ReadAs<Vector3>(from, reader));
}

static const PlaceKey<Transform> kPlaceKeys[] = {
    {"position", [](Transform& place, const Value& from, FieldReader& reader) { place.SetLocalPosition(ReadAs<Vector3>(from, reader)); }},
    {"rotation",
        [](Transform& place, const Value& from, FieldReader& reader) { place.SetLocalRotation(ReadAs<Quaternion>(from, reader)); }},
    {"scale", ReadScale},
};

// In the order in which they build on each other, whatever the order in the file.
static const PlaceKey<RectTransform> kRectKeys[] = {
    {"anchors",
        [](RectTransform& place, const Value& from, FieldReader& reader) {
            if (from.size() == 2) return place.SetAnchors(ReadAs<Vector2>(from, reader), ReadAs<Vector2>(from, reader));
            Rect both = ReadAs<Rect>(from, reader);
            place.SetAnchors({both.x, both.y}, {both.width, both.height});
        }},
    {"pivot", [](RectTransform& place, const Value& from, FieldReader& reader) { place.SetPivot(ReadAs<Vector2>(from, reader)); }},
    {"size", [](RectTransform& place, const Value& from, FieldReader& reader) { place.SetSizeDelta(ReadAs<Vector2>(from, reader)); }},
    {"position",
        [](RectTransform& place, const Value& from, FieldReader& reader) {
            Vector3 position = ReadAs<Vector3>(from, reader);
            if (position.z != 0) place.SetLocalPosition({0, 0, position.z});
            place.SetAnchoredPosition(position);
        }},
    {"margins",
        [](RectTransform& place, const Value& from, FieldReader& reader) {
            Rect margins = ReadAs<Rect>(from, reader); // left, bottom, right, top
            if (place.GetAnchorMin() == place.GetAnchorMax()) place.SetAnchors({0, 0}, {1, 1});
            place.SetOffsets({margins.x, margins.y}, {-margins.width, -margins.height});
        }},
    {"rotation",
        [](RectTransform& place, const Value& from, FieldReader& reader) { place.SetLocalRotation(ReadAs<Quaternion>(from, reader)); }},
    {"scale", [](RectTransform& place, const Value& from, FieldReader& reader) { ReadScale(place, from, reader); }},
};

template <class Place, size_t count>
static void ReadPlace(const PlaceKey<Place> (&keys)[count], Place& place, const Value& from, FieldReader& reader)
{
    for (const PlaceKey<Place>& one : keys)
        if (const Value* value = from.Find(one.key)) reader.Within("." + std::string(one.key), [&] { one.read(place, *value, reader); });
    for (const auto& [key, value] : from.Map())
        if (std::none_of(std::begin(keys), std::end(keys), [&](auto& one) { return one.key == key; }))
            reader.Report("." + key + " is unknown");
}

// ---- Objects

SceneObject& TreeReader::ReadRoot(const Value& from)
{
    m_root = nullptr;
    NamedValues::Fill(from, m_file);
    return ReadObject(from, nullptr);
}

SceneObject& TreeReader::ReadObject(const Value& from, SceneObject* parent)
{
    SceneObject& object = MakeObject(from, parent);
    ReadPlaceAndFlags(from, object);
    ReadComponents(from, object);
    ReadChildren(from, object);
    return object;
}

SceneObject& TreeReader::MakeObject(const Value& from, SceneObject* parent)
{
    FieldReader reader(m_file, parent);
    std::string name = "Object";
    reader.Within("name", [&] {
        if (const Value* given = from.Find("name")) reader.Read(name, *given);
    });

    SceneObject* object = nullptr;
    if (const Value* other = from.Find("template"))
        reader.Within("/" + name + " template", [&] {
            const Value* className = from.Find("class");
            const ClassInfo* mainClass = className ? ClassInfo::Find(ReadAs<std::string>(*className, reader)) : nullptr;
            if (className && !mainClass) throw TemplateError("there is no class " + className->Text());
            Ref<SceneObject> source = Template::Load(ReadAs<std::string>(*other, reader), mainClass);
            if (!source) throw TemplateError("there is no '" + other->Text() + "'");
            object = &source->CopyAsleep(m_asTemplates);
            object->SetName(from.Find("name") ? name : source->GetName());
        });
    if (!object) {
        // The top of a template cannot know where it will stand; most belong on a canvas.
        bool isBelowRect = parent ? parent->HasRectTransform() : m_asTemplates;
        bool isRect = from.Find("rect") || (!from.Find("place") && isBelowRect);
        object = &SceneObject::MakeAsleep(isRect ? RectTransform::TheClass() : Transform::TheClass(), name, m_asTemplates);
        if (parent) object->m_layer = parent->m_layer;
    }
    if (!m_root) m_root = object;
    if (parent) object->EnterHierarchy(parent);
    if (object->HasRectTransform() && !from.Find("rect") && !from.Find("template")) object->GetRectTransform().Stretch();
    return *object;
}

void TreeReader::ReadPlaceAndFlags(const Value& from, SceneObject& object)
{
    static constexpr std::string_view kOthers[] = {"name", "place", "rect", "template", "class", "components", "children", "default"};
    FieldReader reader(m_file, &object);
    reader.Within(object.GetPath(), [&] {
        if (const Value* place = from.Find("place")) ReadPlace(kPlaceKeys, object.GetTransform(), *place, reader);
        if (const Value* rect = from.Find("rect")) ReadPlace(kRectKeys, object.GetRectTransform(), *rect, reader);
        for (const auto& [key, value] : from.Map()) {
            if (key == "tag") object.SetTag(ReadAs<std::string>(value, reader));
            else if (key == "layer") object.SetLayer(value.IsText() ? SceneObject::FindLayer(value.Text()) : ReadAs<int>(value, reader));
            else if (key == "active") object.m_active = ReadAs<bool>(value, reader);
            else if (std::find(std::begin(kOthers), std::end(kOthers), key) == std::end(kOthers)) reader.Report(": " + key + " is unknown");
        }
    });
}

void TreeReader::ReadComponents(const Value& from, SceneObject& object)
{
    const Value* components = from.Find("components");
    if (!components) return;
    // What came with another template gets other fields; the rest is new.
    std::vector<Component*> inherited(object.m_components.begin() + 1, object.m_components.end());
    FieldReader reader(m_file, &object);
    reader.Within(object.GetPath(), [&] {
        for (const Value& one : components->List())
            reader.Within("", [&] {
                const std::string& name = one["class"].Text();
                const ClassInfo* type = ClassInfo::Find(name);
                if (type && m_mainClass && m_mainClass->Is(*type)) type = std::exchange(m_mainClass, nullptr);
                if (!type || type->IsRecord() || type->IsAbstract() || !type->Is(Component::TheClass()))
                    throw TemplateError("there is no component class " + name);
                auto known = std::find_if(inherited.begin(), inherited.end(), [=](Component* c) { return c && &c->GetClass() == type; });
                Component* component = known == inherited.end() ? &object.AddComponent(*type) : std::exchange(*known, nullptr);
                if (const Value* enabled = one.Find("enabled")) component->SetComponentEnabled(ReadAs<bool>(*enabled, reader));
                m_components.push_back({m_root, component, one});
            });
    });
}

void TreeReader::ReadChildren(const Value& from, SceneObject& object)
{
    const Value* children = from.Find("children");
    if (!children) return;
    std::vector<SceneObject*> inherited = object.m_children;
    FieldReader reader(m_file, &object);
    reader.Within(object.GetPath(), [&] {
        for (const Value& child : children->List()) {
            if (!child.IsMap()) {
                reader.Report(" has a child that is no object");
                continue;
            }
            const Value* name = child.Find("name");
            auto known = std::find_if(inherited.begin(), inherited.end(),
                [=](SceneObject* c) { return c && name && name->IsText() && c->GetName() == name->Text(); });
            if (known == inherited.end() || child.Find("template")) {
                ReadObject(child, &object);
                continue;
            }
            SceneObject& changed = *std::exchange(*known, nullptr);
            ReadPlaceAndFlags(child, changed);
            ReadComponents(child, changed);
            ReadChildren(child, changed);
        }
    });
}

void TreeReader::FillFields()
{
    for (Filled& one : m_components) FieldReader(m_file, one.root).ReadComponent(*one.component, one.from);
}
