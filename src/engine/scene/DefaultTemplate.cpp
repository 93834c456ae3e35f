#include "engine/scene/DefaultTemplate.h"

#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Map.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"

#include <algorithm>

static constexpr int kMostParts = 300; // of one template; further references stay empty
static constexpr size_t kAtFoot = 4;   // buttons that always stay in view; the others scroll with the content
static constexpr int kFitOnCard = 8;   // what has more parts becomes a screen that scrolls

// ---- Looks

namespace {

struct Look {
    std::string path;                   // of the file, none for classes without a look
    const ClassInfo* covered = nullptr; // this class and those above it need nothing beyond the file
    Value usage = ValueMap();

    std::string Slot(std::string_view name) const
    {
        const Value* slot = usage.Find(name);
        return slot ? slot->Text() : "";
    }
    bool Has(std::string_view name) const { return usage.Find(name) != nullptr; }
};

} // namespace

static Map<std::string, Look> s_looks;
static const OnReload s_reset([] { s_looks.clear(); });

static bool ReadLook(std::string_view widget, Look& look)
{
    std::string path = "Widgets/" + std::string(widget), text;
    if (!Content::Read(path, ".json", text)) return false;
    look.path = path;
    Value file = Json::Parse(text);
    if (const Value* usage = file.IsMap() ? file.Find("default") : nullptr) look.usage = *usage;
    return true;
}

static Look LookOf(const ClassInfo& type)
{
    if (const Look* known = s_looks.Find(type.Name())) return *known;
    Look look;
    for (const ClassInfo* one = &type; one && look.path.empty(); one = one->Base())
        if (ReadLook(one->Look().empty() ? one->Name() : one->Look(), look)) look.covered = one->Look().empty() ? one : one->Base();
    return s_looks.Set(type.Name(), look);
}

// All fields for sounds share one look, which knows the sound by the field's name.
static Value SoundFor(std::string_view field)
{
    const Look* sounds = s_looks.Find("AudioClip");
    if (!sounds) {
        Look look;
        ReadLook("AudioClip", look);
        sounds = &s_looks.Set("AudioClip", look);
    }
    const Value* sound = sounds->usage.Find(field);
    return sound ? *sound : Value();
}

// ---- Names

static bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }

// Without the words that only say what kind of thing is named.
static std::string_view CoreOfName(std::string_view name)
{
    constexpr std::string_view kBefore[] = {"m_", "_", "OnClick", "OnPress", "On", "obj", "btn", "txt", "lbl", "img"};
    constexpr std::string_view kAfter[] = {"Clicked", "Pressed", "Button", "Btn", "Text", "Label", "Image", "Img", "Icon", "GameObject",
        "Object", "GO", "Obj", "Root", "Script", "Controller", "Transform", "Container", "Parent", "Holder"};
    name = name.substr(name.rfind('/') + 1);
    for (std::string_view word : kBefore)
        if (name.starts_with(word) && name.size() > word.size() && (word.back() == '_' || IsUpper(name[word.size()])))
            name.remove_prefix(word.size());
    if (name.size() > 1 && name[0] == 'm' && IsUpper(name[1])) name.remove_prefix(1);
    for (std::string_view word : kAfter)
        if (name.ends_with(word) && name.size() > word.size() + 1) name.remove_suffix(word.size());
    return name;
}

std::string DefaultTemplate::TitleOf(std::string_view name)
{
    name = CoreOfName(name);
    std::string title;
    for (size_t i = 0; i < name.size(); ++i) {
        const char letter = name[i];
        const bool isLastOfWord = i + 1 == name.size() || name[i + 1] == '_';
        const bool staysCapital = isLastOfWord || IsUpper(name[i + 1]); // as in "PVP"
        const bool beginsWord = i > 0 && IsUpper(letter) && (!IsUpper(name[i - 1]) || !staysCapital);
        if ((letter == '_' || beginsWord) && !title.empty() && title.back() != ' ') title += ' ';
        if (letter == '_') continue;
        if (title.empty()) title += char(std::toupper(letter));
        else title += staysCapital ? letter : char(std::tolower(letter));
    }
    return title;
}

static bool HasWord(std::string_view field, std::initializer_list<std::string_view> words)
{
    const std::string lower = ToLower(field);
    return std::any_of(words.begin(), words.end(), [&](std::string_view word) { return lower.find(word) != lower.npos; });
}
static bool MeansTemplate(std::string_view field) { return HasWord(field, {"prefab", "template"}); }
// Objects that the game fills get a place of their own; the others are only switched on and off.
static bool MeansContainer(std::string_view field)
{
    return HasWord(field, {"parent", "root", "container", "holder", "content", "grid", "panel", "list", "tile", "slot", "anchor", "spawn",
                              "group", "section", "area", "layout"});
}

// ---- Parts

namespace {

// A list in an object's description, made when it is missing.
ValueList& ListOf(const Value& object, std::string_view key)
{
    if (!object.Find(key)) object.Set(key, ValueList());
    return object.Find(key)->List();
}

// The object at a path below another one, as described so far; made when it is missing.
Value Below(Value object, std::string_view path)
{
    while (!path.empty()) {
        size_t slash = std::min(path.find('/'), path.size());
        std::string_view name = path.substr(0, slash);
        path.remove_prefix(std::min(slash + 1, path.size()));
        ValueList& children = ListOf(object, "children");
        auto found = std::find_if(children.begin(), children.end(), [=](const Value& child) { return child.Find("name")->Text() == name; });
        if (found == children.end()) found = children.insert(children.end(), ValueMap{{"name", name}});
        object = *found;
    }
    return object;
}

std::string Join(std::string_view path, std::string_view more)
{
    if (path.empty() || more.empty()) return std::string(path.empty() ? more : path);
    return std::string(path) + "/" + std::string(more);
}

class PartMaker {
public:
    // Describes an object with a component of the class and all that it refers to. `place`: its path from the top.
    Value Make(const ClassInfo& type, std::string_view name, const std::string& place) { return Make(type, LookOf(type), name, place); }
    Value Make(const ClassInfo& type, const Look& look, std::string_view name, const std::string& place)
    {
        Value object = ValueMap{{"name", name}};
        if (!look.path.empty()) object.Set("template", look.path);
        if (!look.path.empty() && look.covered != &type) object.Set("class", type.Name());
        if (look.Has("title")) {
            Value title = Below(object, look.Slot("title"));
            if (m_inStrip) title.Set("active", false);
            else ComponentOf(title, "Text").Set("text", DefaultTemplate::TitleOf(m_way.empty() ? type.Name() : name));
        }
        if (look.covered == &type) return object;

        Value main = Below(object, look.Slot("main"));
        Owner owner{type, look, object, main, ComponentOf(main, type.Name()), place, Join(place, look.Slot("main"))};
        m_way.push_back(&type);
        std::vector<const ClassInfo*> described;
        for (const ClassInfo* one = &type; one && one != look.covered; one = one->Base()) described.insert(described.begin(), one);
        for (const ClassInfo* one : described)
            for (const FieldInfo& field : one->Fields())
                if (!field.optional)
                    SetUnlessNull(owner.component, field.name, Fill(owner, *field.type, std::string(field.name), field.length));
        for (const ClassInfo* one : described) AddOperations(owner, *one);
        m_way.pop_back();
        return object;
    }

    int CountParts() const { return m_count; }

private:
    struct Owner {
        const ClassInfo& type;
        const Look look;
        Value object, main, component; // the component stands on the main object, which may be the object itself
        std::string place, mainPlace;
        Map<std::string, Value> buttons = {}; // components that fields refer to, by title
    };

    static Value AddComponent(const Value& object, std::string_view className)
    {
        return ListOf(object, "components").emplace_back(ValueMap{{"class", className}});
    }
    static Value ComponentOf(const Value& object, std::string_view className)
    {
        for (const Value& component : ListOf(object, "components"))
            if (component["class"].Text() == className) return component;
        return AddComponent(object, className);
    }
    static void SetUnlessNull(const Value& map, std::string_view key, Value value)
    {
        if (value) map.Set(key, std::move(value));
    }

    // What a field holds: the path of a part that is made for it, or nothing.
    Value Fill(Owner& owner, const FieldType& type, const std::string& name, int length)
    {
        switch (type.kind) {
        case FieldKind::Ref: return Refer(owner, type.name, name, owner.look.Slot("content"));
        case FieldKind::List: return length > 0 ? FillList(owner, *type.element, name, length) : Value();
        case FieldKind::Record: {
            const ClassInfo* record = ClassInfo::Find(type.name);
            Value map = ValueMap();
            if (record && record->IsRecord())
                for (const FieldInfo& field : record->Fields())
                    if (!field.optional)
                        SetUnlessNull(map, field.name, Fill(owner, *field.type, name + " " + std::string(field.name), field.length));
            return map.size() ? map : Value();
        }
        case FieldKind::Ptr: return type.name == "AudioClip" ? SoundFor(name) : Value();
        default: return {};
        }
    }

    Value FillList(Owner& owner, const FieldType& element, const std::string& name, int length)
    {
        // Pictures stand side by side below one title, in an object of their own.
        const ClassInfo* type = element.kind == FieldKind::Ref ? ClassInfo::Find(element.name) : nullptr;
        std::string strip = type && type->Is(Component::TheClass()) ? LookOf(*type).Slot("strip") : "";
        std::string slot = owner.look.Slot("content");
        if (!strip.empty()) {
            Value object = ValueMap{{"name", name}, {"template", strip}};
            ComponentOf(Below(object, "Caption"), "Text").Set("text", DefaultTemplate::TitleOf(name));
            ListOf(Below(owner.object, slot), "children").push_back(object);
            slot = Join(slot, name + "/Content");
        }
        ValueList list;
        for (int i = 1; i <= length; ++i) {
            m_inStrip = !strip.empty();
            list.push_back(element.kind == FieldKind::Ref ? Refer(owner, element.name, name + " " + std::to_string(i), slot)
                                                          : Fill(owner, element, name + " " + std::to_string(i), -1));
        }
        m_inStrip = false;
        return list;
    }

    // `slot`: where the part goes, as seen from the owner's object.
    Value Refer(Owner& owner, std::string_view className, const std::string& name, std::string slot)
    {
        className = className.substr(className.rfind(':') + 1);
        bool isObject = className == "SceneObject" || className == "Object";
        const ClassInfo* type = ClassInfo::Find(isObject ? "Transform" : className);
        if (!type || !type->Is(Component::TheClass()) || type->IsPartOfScenes() || m_count >= kMostParts) return {};
        if (std::find(m_way.begin(), m_way.end(), type) != m_way.end()) return {};
        const Look look = LookOf(*type);
        if (type->IsAbstract()) type = look.Has("as") ? ClassInfo::Find(look.Slot("as")) : nullptr;
        if (!type || look.path.empty() || look.Has("none")) return {};
        if (MeansTemplate(name)) return "template:" + (isObject ? "Widgets/Transform" : std::string(type->Name()));

        ++m_count;
        bool isPlace = isObject || type->Is(Transform::TheClass());
        if (isPlace && !MeansContainer(name) && slot == owner.look.Slot("content")) return AddFlag(owner, name);
        std::string suffix = isObject ? "" : ":" + std::string(className);
        if (look.Has("beside")) {
            int number = 0;
            for (const Value& component : ListOf(owner.main, "components")) number += component["class"].Text() == className;
            AddComponent(owner.main, className);
            return owner.mainPlace + suffix + "[" + std::to_string(number) + "]";
        }
        bool isButton = type->FindField("onClick");
        if (isButton) slot = ButtonSlot(owner);
        std::string place = Join(Join(owner.place, slot), name);
        Value part = Make(*type, name, place);
        ListOf(Below(owner.object, slot), "children").push_back(part);
        if (isButton) owner.buttons.Set(DefaultTemplate::TitleOf(name), ComponentOf(Below(part, look.Slot("main")), className));
        return Join(place, look.Slot("main")) + suffix;
    }

    // Small signs side by side, which come and go as the game switches them.
    static Value AddFlag(Owner& owner, const std::string& name)
    {
        std::string flags = Join(owner.look.Slot("content"), "Flags");
        Value all = Below(owner.object, flags);
        all.Set("template", "Widgets/Flags");
        Value flag = ValueMap{{"name", name}, {"template", "Widgets/Flag"}};
        ComponentOf(Below(flag, "Label"), "Text").Set("text", DefaultTemplate::TitleOf(name));
        ListOf(all, "children").push_back(flag);
        return Join(Join(owner.place, flags), name);
    }

    void AddOperations(Owner& owner, const ClassInfo& described)
    {
        bool waitsForAnimator = false;
        for (const OperationInfo& operation : described.Operations()) {
            waitsForAnimator |= !operation.after.empty();
            if (!operation.button) continue;
            Value call = ValueMap{{"target", owner.mainPlace + ":" + std::string(owner.type.Name())}, {"operation", operation.name}};
            if (operation.argument) SetUnlessNull(call, "argument", DefaultArgument(*operation.argument));
            // A field may refer to the button that the player presses for it.
            const Value* known = owner.buttons.Find(DefaultTemplate::TitleOf(operation.name));
            Value button = known ? *known : MakeButton(owner, operation.name);
            button.Set("onClick", ValueList{call});
        }
        if (waitsForAnimator && ClassInfo::Find("Animator")) ComponentOf(owner.main, "Animator");
    }

    // Where the next button goes.
    static std::string ButtonSlot(const Owner& owner)
    {
        if (!owner.look.Has("buttons")) return owner.look.Slot("content");
        std::string foot = owner.look.Slot("buttons");
        if (ListOf(Below(owner.object, foot), "children").size() < kAtFoot) return foot;
        std::string more = Join(owner.look.Slot("content"), "More");
        Below(owner.object, more).Set("template", "Widgets/More");
        return more;
    }

    Value MakeButton(Owner& owner, std::string_view name)
    {
        const ClassInfo& type = *ClassInfo::Find("Button");
        std::string slot = ButtonSlot(owner);
        Look look = LookOf(type);
        if (!ListOf(Below(owner.object, slot), "children").empty()) ReadLook("PlainButton", look); // only the first one stands out
        Value button = Make(type, look, name, "");
        ListOf(Below(owner.object, slot), "children").push_back(button);
        return ComponentOf(Below(button, look.Slot("main")), "Button");
    }

    static Value DefaultArgument(const FieldType& type)
    {
        switch (type.kind) {
        case FieldKind::Bool: return false;
        case FieldKind::Int:
        case FieldKind::Float: return 0;
        case FieldKind::Text: return "";
        case FieldKind::Enum: return type.enumeration ? Value(type.enumeration()->Members().front().name) : Value(0);
        default: return {};
        }
    }

    std::vector<const ClassInfo*> m_way; // the classes whose parts are being made
    int m_count = 0;
    bool m_inStrip = false;
};

} // namespace

Value DefaultTemplate::Describe(const ClassInfo& type, std::string_view name)
{
    Look look = LookOf(type);
    PartMaker maker;
    Value made = maker.Make(type, look, name, "");
    if (look.covered != &Component::TheClass() || maker.CountParts() <= kFitOnCard || !ReadLook("Screen", look)) return made;
    return PartMaker().Make(type, look, name, "");
}

Value DefaultTemplate::DescribeForScene(const ClassInfo& type)
{
    for (std::string_view path : type.Templates())
        if (Content::Exists(path, ".json")) return ValueMap{{"name", type.Name()}, {"template", path}};
    Look look;
    ReadLook("InScene", look);
    look.covered = &Component::TheClass();
    const Value made = PartMaker().Make(type, look, type.Name(), "");
    // The look's disabled canvas hides made-up parts. Without any it would only hide what the class brings later, a loader's panel say.
    if (!made.Find("children")) return ValueMap{{"name", type.Name()}, {"components", ValueList{ValueMap{{"class", type.Name()}}}}};
    return made;
}

const ClassInfo* DefaultTemplate::ClassFor(std::string_view path)
{
    static const auto byPath = [] {
        Map<std::string, const ClassInfo*> classes;
        for (const ClassInfo* type : ClassInfo::All())
            for (std::string_view one : type->Templates()) classes.Set(one, type);
        return classes;
    }();
    if (const ClassInfo* const* found = byPath.Find(path)) return *found;
    const ClassInfo* type = ClassInfo::Find(path.substr(path.rfind('/') + 1));
    return type && !type->IsRecord() && !type->IsAbstract() && type->Is(Component::TheClass()) ? type : nullptr;
}
