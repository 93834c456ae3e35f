#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/ui/Layout.h"

enum class TextAnchor : int;

struct Padding {
    RECORD(Padding)
    float left = 0, right = 0, top = 0, bottom = 0;
    constexpr bool operator==(const Padding&) const = default;
};

// Arranges the rectangles of its active children. Switched off, it leaves them in place.
class LayoutGroup : public LayoutController, public LayoutSource {
    COMPONENT(LayoutGroup, LayoutController)
public:
    const Padding& GetPadding() const { return m_padding; }
    void SetPadding(const Padding& padding) { Change(m_padding, padding); }
    // Where the children stand when they don't fill the group.
    TextAnchor GetAlignment() const { return m_alignment; }
    void SetAlignment(TextAnchor alignment) { Change(m_alignment, alignment); }

    LayoutSize GetLayoutSize(LayoutAxis axis) override;

protected:
    // What the group needs along an axis, without its padding.
    virtual LayoutSize Measure(LayoutAxis axis) = 0;

    std::vector<SceneObject*> Arranged() const;          // the children that take part
    float GetInnerSize(LayoutAxis axis) const;           // of its rectangle, without the padding
    float StartOf(LayoutAxis axis, float content) const; // where content of that length begins, from the left or the top
    float Fraction(LayoutAxis axis) const;               // of the alignment: 0 left or top, 1 right or bottom
    static void Place(SceneObject& child, LayoutAxis axis, float start, float size);

private:
    friend class Layout;
    void ForgetMeasures(LayoutAxis axis) { m_isMeasured[int(axis)] = false; }

    Padding m_padding;
    TextAnchor m_alignment{}; // upper left
    LayoutSize m_measured[2];
    bool m_isMeasured[2] = {};
};

// One child after the other.
class LinearLayoutGroup : public LayoutGroup {
    COMPONENT(LinearLayoutGroup, LayoutGroup)
public:
    float GetSpacing() const { return m_spacing; }
    void SetSpacing(float spacing) { Change(m_spacing, spacing); }

    // Whether the group sets the size of its children, or takes them as they are.
    void SetControlsWidth(bool controls) { Change(m_controlsWidth, controls); }
    void SetControlsHeight(bool controls) { Change(m_controlsHeight, controls); }
    // Whether all children share the room that is left over, or only those that ask for it.
    void SetExpandsWidth(bool expands) { Change(m_expandsWidth, expands); }
    void SetExpandsHeight(bool expands) { Change(m_expandsHeight, expands); }

protected:
    explicit LinearLayoutGroup(LayoutAxis direction) : m_direction(direction) {}
    LayoutSize Measure(LayoutAxis axis) override;
    void ApplyLayout(LayoutAxis axis) override;

private:
    LayoutSize SizeOfChild(const SceneObject& child, LayoutAxis axis) const;

    LayoutAxis m_direction;
    float m_spacing = 0;
    bool m_controlsWidth = true, m_controlsHeight = true;
    bool m_expandsWidth = false, m_expandsHeight = false;
};

class HorizontalLayoutGroup : public LinearLayoutGroup {
    COMPONENT(HorizontalLayoutGroup, LinearLayoutGroup)
public:
    HorizontalLayoutGroup() : LinearLayoutGroup(LayoutAxis::Horizontal) {}
};

class VerticalLayoutGroup : public LinearLayoutGroup {
    COMPONENT(VerticalLayoutGroup, LinearLayoutGroup)
public:
    VerticalLayoutGroup() : LinearLayoutGroup(LayoutAxis::Vertical) {}
};

// Cells of one size, row by row.
class GridLayoutGroup : public LayoutGroup {
    COMPONENT(GridLayoutGroup, LayoutGroup)
public:
    ENUM_IN_CLASS(Constraint, Flexible = 0, FixedColumns, FixedRows) // flexible: as many columns as fit

    Vector2 GetCellSize() const { return m_cellSize; }
    void SetCellSize(Vector2 size) { Change(m_cellSize, size); }
    Vector2 GetSpacing() const { return m_spacing; }
    void SetSpacing(Vector2 spacing) { Change(m_spacing, spacing); }
    Constraint GetConstraint() const { return m_constraint; }
    void SetConstraint(Constraint constraint) { Change(m_constraint, constraint); }
    int GetConstraintCount() const { return m_constraintCount; }
    void SetConstraintCount(int count) { Change(m_constraintCount, count); }

protected:
    LayoutSize Measure(LayoutAxis axis) override;
    void ApplyLayout(LayoutAxis axis) override;

private:
    int CountColumns(int cells) const;
    float Length(LayoutAxis axis, int cells) const;

    Vector2 m_cellSize{100, 100}, m_spacing;
    Constraint m_constraint = Constraint::Flexible;
    int m_constraintCount = 2;
};
