#include "engine/scene/SceneObject.h"

#include "engine/core/Log.h"
#include "engine/scene/Life.h"
#include "engine/scene/ObjectName.h"
#include "engine/scene/Scene.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

static uint32_t s_picture = 1;

SceneObject::SceneObject(ObjectName& name, bool isTemplate) : m_name(&name), m_template(isTemplate)
{
    static int lastId = 0;
    m_id = ++lastId;
    if (!isTemplate) Enlist();
}

SceneObject::~SceneObject() { m_name->Drop(); }

SceneObject& SceneObject::MakeAsleep(const ClassInfo& place, std::string_view name, bool asTemplate)
{
    auto& object = *new SceneObject(ObjectName::Use(name), asTemplate);
    object.Attach(ComponentClass::Of(place).Make());
    return object;
}

SceneObject& SceneObject::Make(std::string_view name, const Ref<SceneObject>& parent)
{
    return MakeBelow(parent.get(), Transform::TheClass(), name);
}

SceneObject& SceneObject::MakeUI(std::string_view name, const Ref<SceneObject>& parent)
{
    return MakeBelow(parent.get(), RectTransform::TheClass(), name);
}

SceneObject& SceneObject::MakeBelow(SceneObject* parent, const ClassInfo& place, std::string_view name)
{
    SceneObject& object = MakeAsleep(place, name, parent && parent->m_template);
    object.EnterHierarchy(parent);
    object.Begin();
    return object;
}

// Below its parent, or among the roots. A template may stand alone.
void SceneObject::EnterHierarchy(SceneObject* parent)
{
    m_parent = parent;
    if (!parent && !m_template) m_scene = &SceneManager::GetActive();
    if (parent || m_scene) Siblings().push_back(this);
}

void SceneObject::Begin()
{
    if (!m_template && m_active && (!m_parent || m_parent->m_activeHere)) Life::SwitchOn(*this);
    MarkChanged();
    TellParentOfChange();
}

void SceneObject::Attach(Component& component)
{
    component.m_object = this;
    if (component.m_class->info.Is(Transform::TheClass())) {
        m_transform = static_cast<Transform*>(&component);
        m_isRect = component.m_class->info.Is(RectTransform::TheClass());
        m_components.insert(m_components.begin(), &component);
    } else {
        m_components.push_back(&component);
    }
    if (!m_template) component.m_class->Enlist(component);
}

// ---- Names

const std::string& SceneObject::GetName() const { return m_name->text; }

void SceneObject::SetName(std::string_view name)
{
    if (m_name->text == name) return;
    ObjectName& given = ObjectName::Use(name);
    bool listed = !m_template && !m_destroyed;
    if (listed) Unlist();
    m_name->Drop();
    m_name = &given;
    if (listed) Enlist();
}

void SceneObject::Enlist()
{
    m_sameNameBefore = m_name->last;
    m_sameNameAfter = nullptr;
    (m_name->last ? m_name->last->m_sameNameAfter : m_name->first) = this;
    m_name->last = this;
}

void SceneObject::Unlist()
{
    (m_sameNameBefore ? m_sameNameBefore->m_sameNameAfter : m_name->first) = m_sameNameAfter;
    (m_sameNameAfter ? m_sameNameAfter->m_sameNameBefore : m_name->last) = m_sameNameBefore;
}

std::string SceneObject::GetPath() const { return (m_parent ? m_parent->GetPath() : std::string()) + "/" + GetName(); }

int SceneObject::FindLayer(std::string_view name)
{
    static constexpr std::pair<std::string_view, int> kLayers[] = {
        {"Default", 0},
        {"UI", 5},
        {"UI Particle", 8},
        {"UI ServerLoadingCam", 9},
        {"UI_Tutorial_Cam", 10},
        {"Entrance 1", 13},
        {"Entrance 2", 14},
        {"Recruit", 19},
        {"GachaCam", 22},
        {"FrontEndCylinderMap", 24},
    };
    for (auto& [known, number] : kLayers)
        if (known == name) return number;
    return -1;
}

void SceneObject::SetLayer(int layer)
{
    if (layer < 0 || layer > 31) return LogError("no layer " + std::to_string(layer) + " for " + GetPath());
    m_layer = int8_t(layer);
    MarkChanged();
}

// ---- Active

void SceneObject::SetActive(bool active)
{
    if (m_active == active) return;
    m_active = active;
    if (m_template) return;
    if (active && !m_marked && (!m_parent || m_parent->m_activeHere)) Life::SwitchOn(*this);
    else if (!active && m_activeHere) Life::SwitchOff(*this);
    MarkChanged();
    TellParentOfChange();
}

// ---- Parent and children

RectTransform& SceneObject::GetRectTransform() const
{
    if (!m_isRect) ThrowMissing<RectTransform>();
    return static_cast<RectTransform&>(*m_transform);
}

Ref<SceneObject> SceneObject::GetParent() const { return m_parent; }

SceneObject& SceneObject::GetRoot() const
{
    const SceneObject* root = this;
    while (root->m_parent) root = root->m_parent;
    return const_cast<SceneObject&>(*root);
}

bool SceneObject::IsBelow(const SceneObject& other) const
{
    const SceneObject* object = this;
    while (object && object != &other) object = object->m_parent;
    return object != nullptr;
}

bool SceneObject::IsMarked() const
{
    const SceneObject* object = this;
    while (object && !object->m_marked) object = object->m_parent;
    return object != nullptr;
}

std::vector<SceneObject*>& SceneObject::Siblings() const { return m_parent ? m_parent->m_children : m_scene->m_roots; }

// Marked objects have left already, and a template may stand alone.
void SceneObject::LeaveSiblings()
{
    if (m_marked || (!m_parent && !m_scene)) return;
    auto& siblings = Siblings();
    auto place = std::find(siblings.rbegin(), siblings.rend(), this); // what goes came last, as a rule
    if (place != siblings.rend()) siblings.erase(std::next(place).base());
}

void SceneObject::SetParent(const Ref<SceneObject>& newParent, Keep keep)
{
    SceneObject* parent = newParent.get();
    if (parent == m_parent) return;
    if (parent && parent->IsBelow(*this)) return LogError(GetPath() + " cannot move below itself");
    if (parent && parent->m_template != m_template) return LogError(GetPath() + ": templates and live objects do not mix, copy it first");
    if (m_destroyed) ThrowMissing<SceneObject>();

    Vector3 position, scale;
    Quaternion rotation;
    if (keep == Keep::World) {
        position = m_transform->GetPosition();
        rotation = m_transform->GetRotation();
        scale = m_transform->GetWorldScale();
    }

    MarkChanged();
    LeaveSiblings();
    TellParentOfChange();
    m_parent = parent;
    m_scene = parent || m_template ? nullptr : &SceneManager::GetActive();
    if (!m_marked && (parent || m_scene)) Siblings().push_back(this);
    m_transform->PlaceChanged();

    if (keep == Keep::World) {
        m_transform->SetRotation(rotation);
        Vector3 above = parent ? parent->m_transform->GetWorldScale() : Vector3(1, 1, 1);
        auto part = [](float whole, float of) { return of == 0 ? whole : whole / of; };
        m_transform->SetLocalScale({part(scale.x, above.x), part(scale.y, above.y), part(scale.z, above.z)});
        m_transform->SetPosition(position);
    }
    m_changed = 0; // so that the new parent hears of it too
    MarkChanged();
    if (m_template || m_marked) return;

    bool active = m_active && (!parent || parent->m_activeHere);
    if (active && !m_activeHere) Life::SwitchOn(*this);
    else if (!active && m_activeHere) Life::SwitchOff(*this);
    Life::TellBelow(*this, HookParentChanged);
    TellParentOfChange();
}

void SceneObject::TellParentOfChange()
{
    if (m_parent) Life::Tell(*m_parent, HookChildrenChanged);
}

int SceneObject::GetSiblingIndex() const
{
    if (m_marked || (!m_parent && !m_scene)) return 0;
    auto& siblings = Siblings();
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (m_marked || (!m_parent && !m_scene)) return;
    auto& siblings = Siblings();
    int last = int(siblings.size()) - 1, before = GetSiblingIndex();
    index = std::clamp(index, 0, last);
    if (index == before) return;
    auto from = siblings.begin() + before, to = siblings.begin() + index;
    if (before < index) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
    MarkChanged();
    TellParentOfChange();
}

SceneObject& SceneObject::GetChild(int index) const
{
    if (index < 0 || index >= ChildCount()) ThrowNotInside(index, m_children.size());
    return *m_children[size_t(index)];
}

List<Ref<SceneObject>> SceneObject::Children() const { return {m_children.begin(), m_children.end()}; }

Ref<Scene> SceneObject::GetScene() const { return GetRoot().m_scene; }

// ---- Components

Component& SceneObject::AddComponent(const ClassInfo& type)
{
    if (m_destroyed) ThrowMissing<SceneObject>();
    if (type.IsAbstract() || !type.Is(Component::TheClass()))
        throw std::invalid_argument(std::string(type.Name()) + " cannot be added to " + GetPath());
    if (type.Is(Transform::TheClass())) return ReplaceTransform(type);
    Component& component = ComponentClass::Of(type).Make();
    Attach(component);
    if (m_activeHere) Life::Wake(component);
    MarkChanged();
    return component;
}

Component& SceneObject::ReplaceTransform(const ClassInfo& type)
{
    Transform& old = *m_transform;
    if (old.GetClass().Is(type)) return old;
    Component& component = ComponentClass::Of(type).Make();
    m_components.erase(m_components.begin());
    Attach(component);
    m_transform->SetLocalPosition(old.GetLocalPosition());
    m_transform->SetLocalRotation(old.GetLocalRotation());
    m_transform->SetLocalScale(old.GetLocalScale());
    if (m_activeHere) Life::Wake(component);
    Life::EndPlace(old);
    m_transform->PlaceChanged();
    return component;
}

// ---- What is new since the last picture

void SceneObject::MarkChanged()
{
    for (SceneObject* object = this; object && object->m_changed != s_picture; object = object->m_parent) object->m_changed = s_picture;
}

uint32_t SceneObject::BeginPicture() { return s_picture++; }
