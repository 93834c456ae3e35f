#include "engine/scene/FieldReader.h"

#include "engine/assets/Content.h"
#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/WholeField.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

#include <charconv>
#include <cmath>
#include <cstring>

void FieldReader::Report(std::string_view problem) { Log(Severity::Error, m_place + ": " + std::string(problem), m_file); }

// ---- Plain values

static double Number(const Value& from)
{
    if (!from.IsNumber()) throw TemplateError("a number is wanted");
    return from.To<double>();
}

template <class Whole>
static void PutWhole(Whole* field, double number)
{
    // The limits of 64 bits round up as a double, hence below the upper one.
    if (number < double(std::numeric_limits<Whole>::min()) || number >= double(std::numeric_limits<Whole>::max()) + 1)
        throw TemplateError("the number is too large");
    Whole whole = Whole(number);
    std::memcpy(field, &whole, sizeof whole);
}

static void ReadWhole(const FieldType& type, void* field, const Value& from)
{
    double number = Number(from);
    if (number != std::floor(number)) throw TemplateError("a whole number is wanted");
    WithWholeField(type, field, [=](auto* whole) { PutWhole(whole, number); });
}

static void ReadEnum(const FieldType& type, void* field, const Value& from)
{
    if (!from.IsText()) return ReadWhole(type, field, from);
    std::optional<int> value = type.enumeration ? ParseEnum(*type.enumeration(), from.Text(), EnumText::Exact) : std::nullopt;
    if (!value) throw TemplateError("'" + from.Text() + "' is no " + std::string(type.name));
    ReadWhole(type, field, *value);
}

// A list of numbers; some may be left out at the end, where the field keeps what it has.
static size_t ReadNumbers(const Value& from, float* numbers, size_t least, size_t most)
{
    if (!from.IsList() || from.size() < least || from.size() > most)
        throw TemplateError("a list of " + std::to_string(most) + " numbers is wanted");
    for (size_t i = 0; i < from.size(); ++i) numbers[i] = float(Number(from[int(i)]));
    return from.size();
}

static void ReadRotation(Quaternion& rotation, const Value& from)
{
    float n[4] = {};
    if (from.IsNumber()) rotation = Quaternion::FromEuler({0, 0, float(Number(from))});
    else if (ReadNumbers(from, n, 3, 4) == 3) rotation = Quaternion::FromEuler({n[0], n[1], n[2]});
    else rotation = {n[0], n[1], n[2], n[3]};
}

static void ReadColor(Color& color, const Value& from)
{
    if (!from.IsText()) ReadNumbers(from, &color.r, 3, 4);
    else if (!Color::TryParse(from.Text(), color)) throw TemplateError("'" + from.Text() + "' is no color");
}

// ---- Fields

static void ReadReference(FieldReader& reader, const FieldType& type, void* field, const Value& from)
{
    if (from.IsNull()) return type.setRef(field, nullptr, nullptr);
    if (!from.IsText()) throw TemplateError("the path of an object is wanted");
    const Ref<Object> object = reader.FindObject(from.Text(), type.name);

    // A path may name a class of its own, and templates are also downloaded.
    const ClassInfo* wanted = ClassInfo::Find(type.name);
    const bool fits = wanted ? object->GetClass().Is(*wanted) : type.name != "SceneObject" || As<SceneObject>(object);
    if (!fits) throw TemplateError("'" + from.Text() + "' is no " + std::string(type.name));
    type.setRef(field, object->GetLink(), wanted ? wanted->Cast(object.get()) : object.get());
}

static void ReadAsset(FieldReader& reader, const FieldType& type, void* field, const std::string& path)
{
    Ptr<Asset> asset = Content::Find(type.name, path);
    if (!asset) {
        reader.Report("no " + std::string(type.name) + " '" + path + "'");
        asset = Content::FindStandIn(type.name);
    }
    if (asset) type.setPtr(field, asset.Counted());
}

// An asset by its path, or a record that is written out in place.
static void ReadPointer(FieldReader& reader, const FieldType& type, void* field, const Value& from)
{
    if (from.IsNull()) return type.setPtr(field, nullptr);
    if (from.IsText()) return ReadAsset(reader, type, field, from.Text());
    const ClassInfo* record = ClassInfo::Find(type.name);
    if (!record || !record->IsRecord() || !from.IsMap()) throw TemplateError("the path of a " + std::string(type.name) + " is wanted");
    std::shared_ptr<void> made = record->MakeRecord();
    reader.ReadFields(*record, made.get(), from);
    type.setPtr(field, std::move(made));
}

void FieldReader::Read(const FieldType& type, void* field, const Value& from)
{
    switch (type.kind) {
    case FieldKind::Bool:
        if (from.GetKind() != Value::Kind::Bool) throw TemplateError("true or false is wanted");
        *static_cast<bool*>(field) = from.Bool();
        break;
    case FieldKind::Int: ReadWhole(type, field, from); break;
    case FieldKind::Float:
        if (type.size == sizeof(float)) *static_cast<float*>(field) = float(Number(from));
        else *static_cast<double*>(field) = Number(from);
        break;
    case FieldKind::Text:
        if (!from.IsText()) throw TemplateError("a text is wanted");
        *static_cast<std::string*>(field) = from.Text();
        break;
    case FieldKind::Enum: ReadEnum(type, field, from); break;
    case FieldKind::Vector2: ReadNumbers(from, static_cast<float*>(field), 2, 2); break;
    case FieldKind::Vector3: ReadNumbers(from, static_cast<float*>(field), 2, 3); break;
    case FieldKind::Rect: ReadNumbers(from, static_cast<float*>(field), 4, 4); break;
    case FieldKind::Quaternion: ReadRotation(*static_cast<Quaternion*>(field), from); break;
    case FieldKind::Color: ReadColor(*static_cast<Color*>(field), from); break;
    case FieldKind::Ref: ReadReference(*this, type, field, from); break;
    case FieldKind::Ptr: ReadPointer(*this, type, field, from); break;
    case FieldKind::Record: {
        const ClassInfo* record = ClassInfo::Find(type.name);
        if (!record || !record->IsRecord()) throw TemplateError(std::string(type.name) + " is not described");
        ReadFields(*record, field, from);
        break;
    }
    case FieldKind::List: {
        if (!from.IsList()) throw TemplateError("a list is wanted");
        char* element = static_cast<char*>(type.resize(field, from.size()));
        for (size_t i = 0; i < from.size(); ++i, element += type.element->size)
            Within("[" + std::to_string(i) + "]", [&] { Read(*type.element, element, from[int(i)]); });
        break;
    }
    case FieldKind::Map:
        if (!from.IsMap()) throw TemplateError("entries in braces are wanted");
        for (const auto& [key, value] : from.Map()) Within("." + key, [&] { Read(*type.element, type.makeEntry(field, key), value); });
        break;
    case FieldKind::Custom: type.custom(field, from, *this); break;
    }
}

void FieldReader::ReadFields(const ClassInfo& type, void* object, const Value& from)
{
    if (!from.IsMap()) throw TemplateError("fields in braces are wanted");
    for (const auto& [key, value] : from.Map()) {
        if (!type.IsRecord() && (key == "class" || key == "enabled")) continue;
        Within("." + key, [&] {
            const ClassInfo* owner = &type;
            const FieldInfo* field = type.FindField(key, &owner);
            if (!field) field = type.FindField("m_" + key, &owner);
            if (!field) throw TemplateError(std::string(type.Name()) + " has no such field");
            void* start = type.IsRecord() ? object : owner->Cast(static_cast<Component*>(object));
            Read(*field->type, static_cast<char*>(start) + field->offset, value);
        });
    }
}

void FieldReader::ReadComponent(Component& component, const Value& from)
{
    Within(component.GetObject().GetPath() + " " + std::string(component.GetClass().Name()),
        [&] { ReadFields(component.GetClass(), &component, from); });
}

// ---- References

static Ref<SceneObject> FindFrom(SceneObject* top, std::string_view path)
{
    if (!top || path.empty()) return top;
    if (path.front() != '/') return FindChild(*top, path);
    path.remove_prefix(1);
    size_t slash = path.find('/');
    std::string_view rootName = path.substr(0, slash), rest = slash == path.npos ? std::string_view() : path.substr(slash + 1);
    auto look = [&](SceneObject& root) { return root.GetName() == rootName ? FindFrom(&root, rest) : nullptr; };
    if (Ref<SceneObject> found = look(top->GetRoot())) return found;
    for (Scene* scene : SceneManager::Loaded())
        for (SceneObject* root : scene->RootsInPlace())
            if (Ref<SceneObject> found = look(*root)) return found;
    return nullptr;
}

Ref<Object> FieldReader::FindObject(std::string_view text, std::string_view className)
{
    constexpr std::string_view kTemplate = "template:";
    std::string_view path = text, part;
    bool isTemplate = path.starts_with(kTemplate);
    if (isTemplate) path.remove_prefix(kTemplate.size());
    if (size_t colon = path.rfind(':'); colon != path.npos) {
        part = path.substr(colon + 1);
        path = path.substr(0, colon);
    }
    Ref<SceneObject> object = isTemplate ? Template::Load(path) : FindFrom(m_top, path);
    if (!object) throw TemplateError("there is no '" + std::string(path) + "'");

    int number = 0;
    if (size_t bracket = part.find('['); bracket != part.npos) {
        std::from_chars(part.data() + bracket + 1, part.data() + part.size(), number);
        part = part.substr(0, bracket);
    }
    if (part.empty()) part = className.substr(className.rfind(':') + 1);
    if (part == "SceneObject" || part == "Object") return object;
    const ClassInfo* wanted = ClassInfo::Find(part);
    if (!wanted) throw TemplateError("there is no class " + std::string(part));
    for (Component* component : object->ComponentsInPlace())
        if (component->GetClass().Is(*wanted) && number-- == 0) return component;
    throw TemplateError("'" + std::string(path) + "' has no " + std::string(part));
}
