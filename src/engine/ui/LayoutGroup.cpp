#include "engine/ui/LayoutGroup.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <cmath>

DESCRIBE(Padding) { FIELDS(left, right, top, bottom) }
DESCRIBE(LayoutGroup) { FIELDS(m_padding, m_alignment) }
DESCRIBE(LinearLayoutGroup) { FIELDS(m_spacing, m_controlsWidth, m_controlsHeight, m_expandsWidth, m_expandsHeight) }
DESCRIBE(HorizontalLayoutGroup) {}
DESCRIBE(VerticalLayoutGroup) {}
DESCRIBE(GridLayoutGroup) { FIELDS(m_cellSize, m_spacing, m_constraint, m_constraintCount) }

static float Along(LayoutAxis axis, Vector2 size) { return axis == LayoutAxis::Horizontal ? size.x : size.y; }

LayoutSize LayoutGroup::GetLayoutSize(LayoutAxis axis)
{
    LayoutSize& size = m_measured[int(axis)];
    if (!std::exchange(m_isMeasured[int(axis)], true)) {
        float padding = axis == LayoutAxis::Horizontal ? m_padding.left + m_padding.right : m_padding.top + m_padding.bottom;
        size = Measure(axis);
        size.min += padding;
        size.preferred += padding;
    }
    return size;
}

std::vector<SceneObject*> LayoutGroup::Arranged() const
{
    std::vector<SceneObject*> arranged;
    arranged.reserve(GetObject().ChildrenInPlace().size());
    for (SceneObject* child : GetObject().ChildrenInPlace()) {
        if (!child->IsActiveItself() || !child->HasRectTransform()) continue;
        Ref<LayoutElement> element = child->GetComponent<LayoutElement>();
        if (!element || !element->IsComponentEnabled() || !element->IsIgnored()) arranged.push_back(child);
    }
    return arranged;
}

float LayoutGroup::GetInnerSize(LayoutAxis axis) const
{
    Vector2 size = GetObject().GetRectTransform().GetSize();
    return axis == LayoutAxis::Horizontal ? size.x - m_padding.left - m_padding.right : size.y - m_padding.top - m_padding.bottom;
}

float LayoutGroup::Fraction(LayoutAxis axis) const
{
    int anchor = int(m_alignment);
    return float(axis == LayoutAxis::Horizontal ? anchor % 3 : anchor / 3) / 2;
}

float LayoutGroup::StartOf(LayoutAxis axis, float content) const
{
    float before = axis == LayoutAxis::Horizontal ? m_padding.left : m_padding.top;
    return before + (GetInnerSize(axis) - content) * Fraction(axis);
}

void LayoutGroup::Place(SceneObject& child, LayoutAxis axis, float start, float size)
{
    RectTransform& rect = child.GetRectTransform();
    Vector2 min = rect.GetAnchorMin(), max = rect.GetAnchorMax(), delta = rect.GetSizeDelta(), position = rect.GetAnchoredPosition();
    if (axis == LayoutAxis::Horizontal) {
        min.x = max.x = 0;
        delta.x = size;
        position.x = start + size * rect.GetPivot().x;
    } else {
        min.y = max.y = 1;
        delta.y = size;
        position.y = -start - size * (1 - rect.GetPivot().y);
    }
    if (min != rect.GetAnchorMin() || max != rect.GetAnchorMax()) rect.SetAnchors(min, max);
    if (delta != rect.GetSizeDelta()) rect.SetSizeDelta(delta);
    if (position != rect.GetAnchoredPosition()) rect.SetAnchoredPosition(position);
}

LayoutSize LinearLayoutGroup::SizeOfChild(const SceneObject& child, LayoutAxis axis) const
{
    bool controls = axis == LayoutAxis::Horizontal ? m_controlsWidth : m_controlsHeight;
    bool expands = axis == LayoutAxis::Horizontal ? m_expandsWidth : m_expandsHeight;
    LayoutSize size;
    if (controls) {
        size = Layout::SizeOf(child, axis);
        size.min = std::max(size.min, 0.0f);
        size.preferred = std::max(size.preferred, size.min);
    } else {
        size.min = size.preferred = Along(axis, child.GetRectTransform().GetSize());
    }
    size.flexible = std::max(size.flexible, expands ? 1.0f : 0.0f);
    return size;
}

LayoutSize LinearLayoutGroup::Measure(LayoutAxis axis)
{
    LayoutSize total{0, 0, 0};
    std::vector<SceneObject*> children = Arranged();
    for (SceneObject* child : children) {
        LayoutSize size = SizeOfChild(*child, axis);
        if (axis == m_direction) {
            total = {total.min + size.min, total.preferred + size.preferred, total.flexible + size.flexible};
        } else {
            total = {std::max(total.min, size.min), std::max(total.preferred, size.preferred), std::max(total.flexible, size.flexible)};
        }
    }
    if (axis == m_direction && !children.empty()) {
        float spacing = m_spacing * float(children.size() - 1);
        total.min += spacing;
        total.preferred += spacing;
    }
    return total;
}

void LinearLayoutGroup::ApplyLayout(LayoutAxis axis)
{
    bool controls = axis == LayoutAxis::Horizontal ? m_controlsWidth : m_controlsHeight;
    float inner = GetInnerSize(axis);
    if (axis != m_direction) {
        for (SceneObject* child : Arranged()) {
            LayoutSize wish = SizeOfChild(*child, axis);
            const float largest = controls && wish.flexible > 0 ? inner : wish.preferred;
            const float size = std::max(std::min(inner, largest), wish.min);
            Place(*child, axis, StartOf(axis, size), size);
        }
        return;
    }

    LayoutSize total = Measure(axis);
    // Between the smallest and the preferred sizes all shrink alike; what is left beyond them is shared out.
    float part = total.preferred > total.min ? std::clamp((inner - total.min) / (total.preferred - total.min), 0.0f, 1.0f) : 0;
    float share = total.flexible > 0 ? std::max(inner - total.preferred, 0.0f) / total.flexible : 0;
    float start = StartOf(axis, share > 0 ? inner : std::max(total.min, std::min(total.preferred, inner)));
    for (SceneObject* child : Arranged()) {
        LayoutSize wish = SizeOfChild(*child, axis);
        float room = Lerp(wish.min, wish.preferred, part) + share * wish.flexible;
        float size = controls ? room : wish.preferred;
        Place(*child, axis, start + (room - size) * Fraction(axis), size);
        start += room + m_spacing;
    }
}

float GridLayoutGroup::Length(LayoutAxis axis, int cells) const
{
    return cells <= 0 ? 0 : float(cells) * Along(axis, m_cellSize) + float(cells - 1) * Along(axis, m_spacing);
}

int GridLayoutGroup::CountColumns(int cells) const
{
    int count = std::max(m_constraintCount, 1);
    if (m_constraint == Constraint::FixedColumns) return count;
    if (m_constraint == Constraint::FixedRows) return (cells + count - 1) / count;
    const float step = m_cellSize.x + m_spacing.x;
    if (step <= 0) return std::max(cells, 1);
    constexpr float kRounding = 0.001f;
    return std::max(int((GetInnerSize(LayoutAxis::Horizontal) + m_spacing.x + kRounding) / step), 1);
}

LayoutSize GridLayoutGroup::Measure(LayoutAxis axis)
{
    int cells = int(Arranged().size());
    if (axis == LayoutAxis::Horizontal) {
        if (m_constraint != Constraint::Flexible) {
            float width = Length(axis, CountColumns(cells));
            return {width, width, -1};
        }
        return {Length(axis, std::min(cells, 1)), Length(axis, int(std::ceil(std::sqrt(float(cells))))), -1};
    }
    int columns = std::max(CountColumns(cells), 1);
    float height = Length(axis, (cells + columns - 1) / columns);
    return {height, height, -1};
}

// Cells without a width of their own share the room.
void GridLayoutGroup::ApplyLayout(LayoutAxis axis)
{
    std::vector<SceneObject*> children = Arranged();
    int cells = int(children.size());
    int columns = std::max(std::min(CountColumns(cells), cells), 1);
    bool horizontal = axis == LayoutAxis::Horizontal;
    float size = Along(axis, m_cellSize), spacing = Along(axis, m_spacing);
    float start = StartOf(axis, Length(axis, horizontal ? columns : (cells + columns - 1) / columns));
    if (horizontal && size <= 0) {
        size = (GetInnerSize(axis) + spacing) / float(std::max(CountColumns(cells), 1)) - spacing;
        start = StartOf(axis, GetInnerSize(axis));
    }
    for (int i = 0; i < cells; ++i) {
        Place(*children[size_t(i)], axis, start + (size + spacing) * float(horizontal ? i % columns : i / columns), size);
    }
}
