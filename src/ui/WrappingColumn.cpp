#include "engine/ui/LayoutGroup.h"

// Cells of one size from the top down. Those that find no room there stand in another column beside it, from its lower end up.
class WrappingColumn : public LayoutGroup {
    COMPONENT(WrappingColumn, LayoutGroup)
protected:
    LayoutSize Measure(LayoutAxis axis) override { return {Length(axis), Length(axis), -1}; }

    void ApplyLayout(LayoutAxis axis) override
    {
        const std::vector<SceneObject*> children = Arranged();
        const int rows = std::max(int(GetInnerSize(LayoutAxis::Vertical) / cellSize.y), 1);
        for (int i = 0; i < int(children.size()); ++i) {
            const int column = i / rows, row = column == 0 ? i : rows - 1 - i % rows;
            const int place = axis == LayoutAxis::Horizontal ? column : row;
            Place(*children[size_t(i)], axis, StartOf(axis, 0) + Length(axis) * float(place), Length(axis));
        }
    }

private:
    float Length(LayoutAxis axis) const { return axis == LayoutAxis::Horizontal ? cellSize.x : cellSize.y; }

    Vector2 cellSize{100, 100};
};
DESCRIBE(WrappingColumn) { FIELDS(cellSize) }
