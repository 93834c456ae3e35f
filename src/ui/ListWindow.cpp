#include "engine/ui/LayoutGroup.h"

// The window onto a scrolled list. In a popup it is as high as what it shows, up to a limit: a short list leaves no empty room.
class ListWindow : public LayoutGroup {
    COMPONENT(ListWindow, LayoutGroup)
protected:
    LayoutSize Measure(LayoutAxis axis) override
    {
        if (axis == LayoutAxis::Horizontal) return {};
        float height = 0;
        for (const SceneObject* content : Arranged()) height = std::max(height, Layout::GetPreferredSize(*content, axis));
        height = std::min(height, mostHeight);
        return {height, height, -1};
    }
    void ApplyLayout(LayoutAxis) override {} // the list scrolls, and keeps its place

private:
    float mostHeight = 640;
};
DESCRIBE(ListWindow) { FIELDS(mostHeight) }
