#include "engine/scene/ComponentClass.h"

#include <unordered_map>

static std::vector<std::unique_ptr<ComponentClass>>& Classes()
{
    static std::vector<std::unique_ptr<ComponentClass>> classes;
    return classes;
}

static int OrderOf(const ClassInfo* info)
{
    while (info && info->Order() == 0) info = info->Base();
    return info ? info->Order() : 0;
}

ComponentClass::ComponentClass(const ClassInfo& info, uint32_t number)
    : info(info), number(number), hooks(info.Hooks()), order(OrderOf(&info))
{
}

ComponentClass& ComponentClass::Of(const ClassInfo& info)
{
    static std::unordered_map<const ClassInfo*, ComponentClass*> byInfo;
    ComponentClass*& found = byInfo[&info];
    if (!found) {
        Classes().emplace_back(new ComponentClass(info, uint32_t(Classes().size())));
        found = Classes().back().get();
    }
    return *found;
}

const std::vector<std::unique_ptr<ComponentClass>>& ComponentClass::All() { return Classes(); }

Component& ComponentClass::Make()
{
    static uint64_t age = 0;
    auto& component = static_cast<Component&>(*info.MakeObject());
    component.m_class = this;
    component.m_age = ++age;
    return component;
}

void ComponentClass::Enlist(Component& component)
{
    component.m_classSlot = uint32_t(live.size());
    live.push_back(&component);
}

void ComponentClass::Unlist(Component& component)
{
    live[component.m_classSlot] = live.back();
    live[component.m_classSlot]->m_classSlot = component.m_classSlot;
    live.pop_back();
}

static bool IsPlainMemory(const FieldType& type)
{
    switch (type.kind) {
    case FieldKind::Bool:
    case FieldKind::Int:
    case FieldKind::Float:
    case FieldKind::Enum:
    case FieldKind::Vector2:
    case FieldKind::Vector3:
    case FieldKind::Quaternion:
    case FieldKind::Color:
    case FieldKind::Rect: return true;
    default: return false;
    }
}

void ComponentClass::ListFields(Component& sample)
{
    if (m_fieldsListed) return;
    m_fieldsListed = true;
    for (const ClassInfo* owner = &info; owner && owner != &Object::TheClass(); owner = owner->Base()) {
        ptrdiff_t start = static_cast<char*>(owner->Cast(&sample)) - reinterpret_cast<char*>(&sample);
        for (const FieldInfo& field : owner->Fields()) {
            CopiedField copied{start + field.offset, field.type, IsPlainMemory(*field.type) ? uint32_t(field.type->size) : 0};
            if (field.type->follow) m_references.push_back(copied);
            CopiedField* last = m_fields.empty() ? nullptr : &m_fields.back();
            if (last && last->bytes && copied.bytes && last->offset + last->bytes == copied.offset) last->bytes += copied.bytes;
            else if (copied.bytes || field.type->copy) m_fields.push_back(copied);
        }
    }
}

const std::vector<ComponentClass::CopiedField>& ComponentClass::Fields(Component& sample)
{
    ListFields(sample);
    return m_fields;
}

const std::vector<ComponentClass::CopiedField>& ComponentClass::References(Component& sample)
{
    ListFields(sample);
    return m_references;
}
