#pragma once
#include "engine/scene/Component.h"
#include <memory>

// What the scene knows about a class of components, next to its ClassInfo.
class ComponentClass {
public:
    const ClassInfo& info;
    const uint32_t number; // small, for tables by class
    const uint32_t hooks;
    const int order;
    std::vector<Component*> live; // in scenes, in no order

    static ComponentClass& Of(const ClassInfo& info);
    static const std::vector<std::unique_ptr<ComponentClass>>& All();

    // A new component, which belongs to nothing yet.
    Component& Make();
    void Enlist(Component& component);
    void Unlist(Component& component);

    // How to copy the fields that templates fill.
    struct CopiedField {
        ptrdiff_t offset; // from the Component
        const FieldType* type;
        uint32_t bytes; // above 0: plain memory
    };
    const std::vector<CopiedField>& Fields(Component& sample);
    // The fields that may refer to objects.
    const std::vector<CopiedField>& References(Component& sample);

private:
    explicit ComponentClass(const ClassInfo& info, uint32_t number);
    void ListFields(Component& sample);

    bool m_fieldsListed = false;
    std::vector<CopiedField> m_fields, m_references;
};
