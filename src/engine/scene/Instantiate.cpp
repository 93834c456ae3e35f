#include "engine/scene/Instantiate.h"

#include "engine/scene/Life.h"
#include "engine/scene/ObjectName.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

#include <cstring>

static void CopyFieldsOf(ComponentClass& type, const Component& from, Component& to)
{
    for (const ComponentClass::CopiedField& field : type.Fields(to)) {
        const char* source = reinterpret_cast<const char*>(&from) + field.offset;
        char* target = reinterpret_cast<char*>(&to) + field.offset;
        if (field.bytes) std::memcpy(target, source, field.bytes);
        else field.type->copy(target, source);
    }
}

// Copies one tree. While it does, each object that is copied knows its copy, so that references can follow.
class Copier {
public:
    static SceneObject& Copy(SceneObject& source, bool asTemplate, Component** part)
    {
        Copier copier;
        SceneObject& copy = copier.CopyTree(source, source.m_name->UseForCopy(), asTemplate);
        for (auto& [component, type] : copier.m_referring)
            for (const ComponentClass::CopiedField& field : type->References(*component))
                field.type->follow(reinterpret_cast<char*>(component) + field.offset);
        if (part) *part = static_cast<Component*>((*part)->GetLink()->copy);
        return copy;
    }
    ~Copier()
    {
        for (Link* link : m_copied) link->copy = nullptr;
    }

private:
    SceneObject& CopyTree(SceneObject& source, ObjectName& name, bool asTemplate)
    {
        auto& copy = *new SceneObject(name, asTemplate);
        Remember(source, copy);
        copy.m_tag = source.m_tag;
        copy.m_layer = source.m_layer;
        copy.m_active = source.m_active;

        copy.m_components.reserve(source.m_components.size());
        for (Component* component : source.m_components) {
            if (component->m_marked) continue;
            ComponentClass& type = *component->m_class;
            Component& copied = type.Make();
            copied.m_enabled = component->m_enabled;
            CopyFieldsOf(type, *component, copied);
            copy.Attach(copied);
            Remember(*component, copied);
            if (!type.References(copied).empty()) m_referring.emplace_back(&copied, &type);
        }
        copy.m_children.reserve(source.m_children.size());
        for (SceneObject* child : source.m_children) {
            SceneObject& copied = CopyTree(*child, child->m_name->Use(), asTemplate);
            copied.m_parent = &copy;
            copy.m_children.push_back(&copied);
        }
        return copy;
    }

    void Remember(Object& source, Object& copy)
    {
        source.GetLink()->copy = &copy;
        m_copied.push_back(source.GetLink());
    }

    std::vector<Link*> m_copied;
    std::vector<std::pair<Component*, ComponentClass*>> m_referring;
};

SceneObject& SceneObject::CopyAsleep(bool asTemplate, Component** part) { return Copier::Copy(*this, asTemplate, part); }

SceneObject& SceneObject::CopyBelow(SceneObject* parent, Component** part)
{
    SceneObject& copy = CopyAsleep(parent && parent->m_template, part);
    copy.EnterHierarchy(parent);
    return copy;
}

Ref<SceneObject> Instantiate(const Ref<SceneObject>& source, const Ref<SceneObject>& parent)
{
    SceneObject& copy = source->CopyBelow(parent.get());
    copy.Begin();
    return &copy;
}

Ref<SceneObject> Instantiate(const Ref<SceneObject>& source, Vector3 position, Quaternion rotation, const Ref<SceneObject>& parent)
{
    SceneObject& copy = source->CopyBelow(parent.get());
    copy.GetTransform().SetRotation(rotation);
    copy.GetTransform().SetPosition(position);
    copy.Begin();
    return &copy;
}

Component& InstantiateObjectOf(Component& source, const Ref<SceneObject>& parent)
{
    Component* component = &source;
    source.GetObject().CopyBelow(parent.get(), &component).Begin();
    if (!component) ThrowMissing<Component>(); // it is marked for its end, and was not copied
    return *component;
}

void CopyFields(const Component& from, Component& to)
{
    ComponentClass& type = from.GetComponentClass();
    if (&type != &to.GetComponentClass())
        throw std::invalid_argument(std::string(to.GetClass().Name()) + " is no " + std::string(type.info.Name()));
    CopyFieldsOf(type, from, to);
    to.GetObject().MarkChanged();
}

void DestroySoon(const Ref<Object>& objectOrComponent)
{
    if (objectOrComponent) Life::MarkForEnd(*objectOrComponent);
}

void DestroySoon(const Ref<Object>& objectOrComponent, float gameSeconds)
{
    if (gameSeconds <= 0) DestroySoon(objectOrComponent);
    else if (objectOrComponent) Life::EndLater(objectOrComponent, Clock::Game() + gameSeconds);
}

void DestroyNow(const Ref<Object>& objectOrComponent)
{
    if (objectOrComponent) Life::End(*objectOrComponent);
}
