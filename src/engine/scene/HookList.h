#pragma once
#include "engine/scene/Life.h"

// The components on which one frame hook runs, by the order that their classes ask for, then by age.
class HookList {
public:
    explicit HookList(uint8_t bit) : m_bit(bit) {}

    void Add(Component& component)
    {
        if (component.m_lists & m_bit) return;
        component.m_lists |= m_bit;
        m_new.push_back(&component);
    }

    // Components that are added meanwhile wait for the next run; those that are switched off are skipped and leave at the end.
    template <auto hook>
    void Run(const char* name)
    {
        TakeNew();
        size_t i = 0, left = 0;
        while (i < m_items.size()) {
            try {
                for (; i < m_items.size(); ++i) {
                    Component& component = *m_items[i];
                    if (component.m_running) (component.*hook)();
                    else ++left;
                }
            } catch (...) {
                ReportHook(*m_items[i++], name);
            }
        }
        if (left) Clean();
    }

    void Clean()
    {
        TakeNew();
        std::erase_if(m_items, [this](Component* component) {
            if (component->m_running) return false;
            component->m_lists &= uint8_t(~m_bit);
            return true;
        });
    }

private:
    void TakeNew();

    const uint8_t m_bit;
    std::vector<Component*> m_items, m_new;
};
