#include "engine/scene/TreeReader.h"

#include "engine/scene/FieldReader.h"
#include "engine/scene/Template.h"
#include "engine/ui/RectTransform.h"

// ---- Places

template <class Place> struct PlaceKey {
    std::string_view key;
    void (*read)(Place& place, const Value& from, FieldReader& reader);
};

template <class T> static T ReadAs(const Value& from, FieldReader& reader)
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
    {"rotation", [](Transform& place, const Value& from, FieldReader& reader) { place.SetLocalRotation(ReadAs<Quaternion>(from, reader)); }},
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
    {"rotation", [](RectTransform& place, const Value& from, FieldReader& reader) { place.SetLocalRotation(ReadAs<Quaternion>(from, reader)); }},
    {"scale", [](RectTransform& place, const Value& from, FieldReader& reader) { ReadScale(place, from, reader); }},
};

template <class Place, size_t count>
static void ReadPlace(const PlaceKey<Place> (&keys)[count], Place& place, const Value& from, FieldReader& reader)
{
    for (const PlaceKey<Place>& one : keys)
        if (const Value* value = from.Find(one.key)) reader.Within("." + std::string(one.key), [&] { one.read(place, *value, reader); });
    for (const auto& [key, value] : from.Map())
        if (std::none_of(std::begin(keys), std::end(keys), [&key = key](auto& one) { return one.key == key; }))
            reader.Report("." + key + " is unknown");
}

// ---- Objects

SceneObject& TreeReader::ReadRoot(const Value& from)
{
    m_root = nullptr;
    return ReadObject(from, nullptr);
}

SceneObject& TreeReader::MakeObject(const Value& from, SceneObject* parent)
{
    FieldReader reader(m_file, parent);
    std::string name = "Object";
    reader.Within("name", [&] { if (const Value* given = from.Find("name")) reader.Read(name, *given); });
    const Value* rect = from.Find("rect");

    SceneObject* object = nullptr;
    if (const Value* other = from.Find("template"))
        reader.Within("/" + name + " template", [&] {
            Ref<SceneObject> source = Template::Load(ReadAs<std::string>(*other, reader));
            if (!source) throw TemplateError("there is no '" + other->Text() + "'");
            object = &source->CopyAsleep(m_asTemplates);
            object->SetName(from.Find("name") ? name : source->GetName());
        });
    if (!object) {
        bool isRect = rect || (!from.Find("place") && parent && parent->HasRectTransform());
        object = &SceneObject::MakeAsleep(isRect ? RectTransform::TheClass() : Transform::TheClass(), name, m_asTemplates);
        if (isRect && !rect) object->GetRectTransform().Stretch();
        if (parent) object->m_layer = parent->m_layer;
    }
    if (!m_root) m_root = object;
    if (parent) object->EnterHierarchy(parent);
    reader.Within(object->GetPath(), [&] {
        if (const Value* place = from.Find("place")) ReadPlace(kPlaceKeys, object->GetTransform(), *place, reader);
        if (rect) ReadPlace(kRectKeys, object->GetRectTransform(), *rect, reader);
        for (const auto& [key, value] : from.Map()) {
            if (key == "tag") object->SetTag(ReadAs<std::string>(value, reader));
            else if (key == "layer") object->SetLayer(ReadAs<int>(value, reader));
            else if (key == "active") object->m_active = ReadAs<bool>(value, reader);
            else if (key != "name" && key != "place" && key != "rect" && key != "template" && key != "components" && key != "children")
                reader.Report(key + " is unknown");
        }
    });
    return *object;
}

SceneObject& TreeReader::ReadObject(const Value& from, SceneObject* parent)
{
    SceneObject& object = MakeObject(from, parent);
    FieldReader reader(m_file, &object);
    reader.Within(object.GetPath(), [&] { ReadComponents(from, object); });
    reader.Within(object.GetPath(), [&] {
        if (const Value* children = from.Find("children"))
            for (const Value& child : children->List()) {
                if (child.IsMap()) ReadObject(child, &object);
                else reader.Report(" has a child that is no object");
            }
    });
    return object;
}

void TreeReader::ReadComponents(const Value& from, SceneObject& object)
{
    const Value* components = from.Find("components");
    if (!components) return;
    size_t inherited = object.m_components.size();
    for (const Value& one : components->List()) {
        FieldReader reader(m_file, &object);
        reader.Within(object.GetPath(), [&] {
            const std::string& name = one["class"].Text();
            const ClassInfo* type = ClassInfo::Find(name);
            if (!type || type->IsRecord() || type->IsAbstract() || !type->Is(Component::TheClass()))
                throw TemplateError("there is no component class " + name);
            // What came with another template gets other fields; the rest is new.
            Component* component = nullptr;
            for (size_t i = 1; i < inherited && !component; ++i)
                if (&object.m_components[i]->GetClass() == type) component = object.m_components[i];
            if (!component) component = &object.AddComponent(*type);
            if (const Value* enabled = one.Find("enabled")) component->SetComponentEnabled(ReadAs<bool>(*enabled, reader));
            m_components.push_back({m_root, component, one});
        });
    }
}

void TreeReader::FillFields()
{
    for (Filled& one : m_components) FieldReader(m_file, one.root).ReadComponent(*one.component, one.from);
}
