#pragma once
#include "engine/scene/Component.h"
#include <climits>

class RectTransform;
struct Quaternion;
struct Vector3;
class Scene;
struct ObjectName;

enum class Keep { World, Local }; // the placement that a new parent leaves as it is

// A thing in a scene: a name, a place among its parent's children, and components.
class SceneObject final : public Object {
public:
    // A new active object with a Transform; a root of the active scene unless it gets a parent.
    static SceneObject& Make(std::string_view name, const Ref<SceneObject>& parent = nullptr);
    // The same with a RectTransform, as everything on a canvas has.
    static SceneObject& MakeUI(std::string_view name, const Ref<SceneObject>& parent = nullptr);
    ~SceneObject() override;

    const std::string& GetName() const;
    void SetName(std::string_view name);
    int GetUniqueId() const { return m_id; } // never used again
    const std::string& GetTag() const { return m_tag; }
    void SetTag(std::string_view tag) { m_tag = tag; }
    int GetLayer() const { return m_layer; }
    void SetLayer(int layer);                    // 0 to 31
    static int FindLayer(std::string_view name); // "UI", "GachaCam"; -1 for unknown ones
    std::string GetPath() const;                 // "/Root/Child/This"

    void SetActive(bool active);
    bool IsActiveItself() const { return m_active; }
    bool IsActive() const { return m_activeHere; } // in the hierarchy: itself and all above

    Transform& GetTransform() const { return *m_transform; }
    RectTransform& GetRectTransform() const; // throws MissingReference when it has none
    bool HasRectTransform() const { return m_isRect; }

    Ref<SceneObject> GetParent() const;
    SceneObject* ParentInPlace() const { return m_parent; } // "InPlace": cheap, but valid only while the hierarchy stays as it is
    SceneObject& GetRoot() const;
    void SetParent(const Ref<SceneObject>& parent, Keep keep = Keep::World);
    bool IsBelow(const SceneObject& other) const; // also true of the object itself
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index); // beyond the end means last
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(INT_MAX); }
    int ChildCount() const { return int(m_children.size()); }
    SceneObject& GetChild(int index) const;  // throws NotInside
    List<Ref<SceneObject>> Children() const; // a copy, safe to walk while destroying
    const std::vector<SceneObject*>& ChildrenInPlace() const { return m_children; }
    Ref<Scene> GetScene() const;

    // By class, base class or interface; the first one, or all. None found gives none.
    // Above: the nearest ancestor. Below: depth first. Both begin with the object itself and skip inactive objects.
    template <class T>
    Ref<T> GetComponent() const;
    template <class T>
    Ref<T> GetComponentAbove(Inactive inactive = Inactive::Skip) const;
    template <class T>
    Ref<T> GetComponentBelow(Inactive inactive = Inactive::Skip) const;
    template <class T>
    List<Ref<T>> GetComponents() const;
    template <class T>
    List<Ref<T>> GetComponentsAbove(Inactive inactive = Inactive::Skip) const;
    template <class T>
    List<Ref<T>> GetComponentsBelow(Inactive inactive = Inactive::Skip) const;
    const std::vector<Component*>& ComponentsInPlace() const { return m_components; }

    // Created and enabled hooks have run when this returns. A RectTransform takes the place of the plain Transform.
    template <class T>
    T& AddComponent()
    {
        return static_cast<T&>(AddComponent(ClassOf<T>()));
    }
    Component& AddComponent(const ClassInfo& type);
    template <class T>
    T& GetOrAddComponent();

    bool IsTemplate() const { return m_template; } // there to be copied; never alive itself
    bool IsMarked() const;                         // about to be destroyed, alone or with something above it

    // Drawing and layout keep what has not changed. A change stamps the object and all above it with the number of
    // the current picture, so `GetLastChange() < mine` says that nothing here or below has changed since.
    void MarkChanged();
    uint32_t GetLastChange() const { return m_changed; }
    static uint32_t BeginPicture(); // later changes get a higher number than the one answered

private:
    friend class Copier;
    friend class Life;
    friend class Finder;
    friend class SceneManager;
    friend class TreeReader;
    friend Ref<SceneObject> Instantiate(const Ref<SceneObject>&, const Ref<SceneObject>&);
    friend Ref<SceneObject> Instantiate(const Ref<SceneObject>&, Vector3, Quaternion, const Ref<SceneObject>&);
    friend Component& InstantiateObjectOf(Component&, const Ref<SceneObject>&);

    SceneObject(ObjectName& name, bool isTemplate);
    // An object is made or copied "asleep", outside the hierarchy and with no hook run. EnterHierarchy puts it into its place and
    // Begin wakes it, so that its fields can be filled before its first hook. `place` is the class of its transform.
    static SceneObject& MakeAsleep(const ClassInfo& place, std::string_view name, bool asTemplate);
    static SceneObject& MakeBelow(SceneObject* parent, const ClassInfo& place, std::string_view name);
    SceneObject& CopyAsleep(bool asTemplate, Component** part = nullptr); // `part`: a component of this tree; gets its copy
    SceneObject& CopyBelow(SceneObject* parent, Component** part = nullptr);
    void EnterHierarchy(SceneObject* parent);
    void Begin();
    void Attach(Component& component);
    Component& ReplaceTransform(const ClassInfo& type);
    void Enlist(); // in the index by name
    void Unlist();
    std::vector<SceneObject*>& Siblings() const;
    void LeaveSiblings();
    void TellParentOfChange();

    ObjectName* m_name; // shared by all objects of that name; it lists those in scenes
    SceneObject* m_sameNameBefore = nullptr;
    SceneObject* m_sameNameAfter = nullptr;
    SceneObject* m_parent = nullptr;
    Scene* m_scene = nullptr; // of a root
    Transform* m_transform = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<Component*> m_components;
    std::string m_tag;
    int m_id;
    uint32_t m_changed = 0;
    int8_t m_layer = 0;
    bool m_active = true;
    bool m_activeHere = false; // in the hierarchy
    bool m_isRect = false;
    bool m_template = false;
    bool m_marked = false;
    bool m_destroyed = false;
};

// Defines GetComponent and its kin.
#include "engine/scene/Find.h"
