#include "engine/scene/Find.h"

#include "engine/scene/ComponentClass.h"
#include "engine/scene/ObjectName.h"
#include "engine/scene/Scene.h"

#include <algorithm>

static constexpr int32_t kUnknown = INT32_MIN, kNone = INT32_MIN + 1;

void* ComponentKind::In(Component& component)
{
    uint32_t number = component.GetComponentClass().number;
    if (number >= offsets.size()) offsets.resize(ComponentClass::All().size(), kUnknown);
    int32_t& offset = offsets[number];
    if (offset == kUnknown) {
        void* typed = cast(component);
        offset = typed ? int32_t(static_cast<char*>(typed) - reinterpret_cast<char*>(&component)) : kNone;
    }
    return offset == kNone ? nullptr : reinterpret_cast<char*>(&component) + offset;
}

// Walks over objects and components; what is marked for its end is not found any more.
class Finder {
public:
    // `found` answers whether the search goes on, and so do these.
    template <class F>
    static bool On(const SceneObject& object, ComponentKind& kind, F&& found)
    {
        for (Component* component : object.m_components) {
            void* typed = component->m_marked ? nullptr : kind.In(*component);
            if (typed && !found(FoundComponent{component, typed})) return false;
        }
        return true;
    }

    template <class F>
    static bool Objects(SceneObject& top, F&& found)
    {
        if (!found(top)) return false;
        for (SceneObject* child : top.m_children)
            if (!Objects(*child, found)) return false;
        return true;
    }

    template <class F>
    static bool Below(const SceneObject& top, ComponentKind& kind, Inactive inactive, F&& found)
    {
        if (inactive == Inactive::Skip && !top.m_activeHere) return true;
        if (!On(top, kind, found)) return false;
        for (SceneObject* child : top.m_children)
            if (!Below(*child, kind, inactive, found)) return false;
        return true;
    }

    template <class F>
    static void Search(Where where, const SceneObject* from, ComponentKind& kind, Inactive inactive, F&& found)
    {
        switch (where) {
        case Where::Here: On(*from, kind, found); break;
        case Where::Below: Below(*from, kind, inactive, found); break;
        case Where::Above:
            for (; from; from = from->m_parent)
                if ((inactive == Inactive::Include || from->m_activeHere) && !On(*from, kind, found)) break;
            break;
        case Where::Everywhere: Everywhere(kind, inactive, found); break;
        }
    }

    // Most searches are for a class of which few exist: sort those instead of walking through all objects.
    template <class F>
    static void Everywhere(ComponentKind& kind, Inactive inactive, F&& found)
    {
        static constexpr size_t kFew = 16;
        std::vector<FoundComponent> some;
        for (auto& type : ComponentClass::All()) {
            if (type->live.empty() || !kind.In(*type->live.front())) continue;
            for (Component* component : type->live) {
                const SceneObject& object = *component->m_object;
                if (component->m_marked || (inactive == Inactive::Skip && !object.m_activeHere) || object.IsMarked()) continue;
                if (some.size() == kFew) {
                    for (Scene* scene : SceneManager::Loaded())
                        for (SceneObject* root : scene->RootsInPlace())
                            if (!Below(*root, kind, inactive, found)) return;
                    return;
                }
                some.push_back({component, kind.In(*component)});
            }
        }
        std::sort(some.begin(), some.end(),
            [](const FoundComponent& a, const FoundComponent& b) { return IsBefore(*a.component, *b.component); });
        for (FoundComponent& one : some)
            if (!found(one)) return;
    }

    static Ref<SceneObject> ByName(std::string_view nameOrPath);
    static bool PathEndsAt(const SceneObject* object, std::string_view path);

private:
    static std::vector<int> PlaceOf(const SceneObject* object)
    {
        std::vector<int> place;
        for (; object; object = object->m_parent) {
            place.push_back(object->GetSiblingIndex());
            if (!object->m_parent)
                place.push_back(int(std::find(SceneManager::Loaded().begin(), SceneManager::Loaded().end(), object->m_scene) -
                                    SceneManager::Loaded().begin()));
        }
        std::reverse(place.begin(), place.end());
        return place;
    }

    static bool IsBefore(const Component& a, const Component& b)
    {
        if (a.m_object != b.m_object) return PlaceOf(a.m_object) < PlaceOf(b.m_object);
        auto& components = a.m_object->m_components;
        return std::find(components.begin(), components.end(), &a) < std::find(components.begin(), components.end(), &b);
    }
};

FoundComponent FindComponent(Where where, const SceneObject* from, ComponentKind& kind, Inactive inactive)
{
    FoundComponent first;
    Finder::Search(where, from, kind, inactive, [&first](const FoundComponent& found) {
        first = found;
        return false;
    });
    return first;
}

std::vector<FoundComponent> FindComponents(Where where, const SceneObject* from, ComponentKind& kind, Inactive inactive)
{
    std::vector<FoundComponent> all;
    Finder::Search(where, from, kind, inactive, [&all](const FoundComponent& found) {
        all.push_back(found);
        return true;
    });
    return all;
}

// ---- Objects by name

static std::string_view CutLast(std::string_view& path)
{
    size_t slash = path.rfind('/');
    std::string_view last = slash == path.npos ? path : path.substr(slash + 1);
    path = slash == path.npos ? std::string_view() : path.substr(0, slash);
    return last;
}

// Whether the parents of an object are those of the path, the nearest last. An absolute path ends at a root.
bool Finder::PathEndsAt(const SceneObject* object, std::string_view path)
{
    bool absolute = path.starts_with('/');
    if (absolute) path.remove_prefix(1);
    while (!path.empty()) {
        std::string_view name = CutLast(path);
        if (!object || object->GetName() != name) return false;
        object = object->m_parent;
    }
    return !absolute || !object;
}

Ref<SceneObject> Finder::ByName(std::string_view nameOrPath)
{
    const bool isRoot = nameOrPath.rfind('/') == 0;
    std::string_view above = nameOrPath;
    ObjectName* name = ObjectName::Find(CutLast(above));
    for (SceneObject* object = name ? name->first : nullptr; object; object = object->m_sameNameAfter)
        if (object->m_activeHere && (isRoot ? !object->m_parent : PathEndsAt(object->m_parent, above)) && !object->IsMarked())
            return object;
    return nullptr;
}

Ref<SceneObject> FindObject(std::string_view nameOrPath) { return Finder::ByName(nameOrPath); }

Ref<SceneObject> FindChild(const SceneObject& parent, std::string_view path)
{
    size_t slash = path.find('/');
    std::string_view name = path.substr(0, slash);
    for (SceneObject* child : parent.ChildrenInPlace()) {
        if (child->GetName() != name) continue;
        if (slash == path.npos) return child;
        if (Ref<SceneObject> found = FindChild(*child, path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// ---- Objects that match

template <class F>
static List<Ref<SceneObject>> FindAllBelow(SceneObject& top, F&& matches)
{
    List<Ref<SceneObject>> all;
    Finder::Objects(top, [&](SceneObject& object) {
        if (matches(object)) all.emplace_back(&object);
        return true;
    });
    return all;
}

template <class F>
static List<Ref<SceneObject>> FindAllInScenes(F&& matches)
{
    List<Ref<SceneObject>> all;
    for (Scene* scene : SceneManager::Loaded())
        for (SceneObject* root : scene->RootsInPlace()) all.AddAll(FindAllBelow(*root, matches));
    return all;
}

Ref<SceneObject> FindBelow(SceneObject& top, std::string_view name)
{
    SceneObject* first = nullptr;
    Finder::Objects(top, [&](SceneObject& object) {
        if (object.GetName() == name) first = &object;
        return !first;
    });
    return first;
}

List<Ref<SceneObject>> FindNamesBelow(SceneObject& top, std::string_view partOfName)
{
    return FindAllBelow(top, [=](SceneObject& object) { return object.GetName().find(partOfName) != std::string::npos; });
}

List<Ref<SceneObject>> FindTagsBelow(SceneObject& top, std::string_view tag)
{
    return FindAllBelow(top, [=](SceneObject& object) { return object.GetTag() == tag; });
}

List<Ref<SceneObject>> FindObjectsWithTag(std::string_view tag)
{
    return FindAllInScenes([=](SceneObject& object) { return object.IsActive() && object.GetTag() == tag; });
}

List<Ref<SceneObject>> FindEveryObject()
{
    return FindAllInScenes([](SceneObject&) { return true; });
}
