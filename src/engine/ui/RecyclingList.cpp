#include "engine/ui/RecyclingList.h"

#include "engine/core/HoldFlag.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

DESCRIBE(RecyclingCell) {}
DESCRIBE(RecyclingList) { FIELDS(m_spacing, m_padding) }

void RecyclingList::OnCreated()
{
    m_view = &GetObject().GetOrAddComponent<ScrollView>();
    MakeContainer();
    m_view->scrolled += Bind(this, &RecyclingList::OnScrolled);
}

bool RecyclingList::IsHorizontal() const { return m_view && m_view->horizontal && !m_view->vertical; }

void RecyclingList::MakeContainer()
{
    if (!m_view->content) m_view->content = &SceneObject::MakeUI("Container", &m_view->GetViewport().GetObject()).GetRectTransform();
    m_container = m_view->content;
    SceneObject& container = m_container->GetObject();
    if (IsHorizontal()) {
        m_container->SetPivot({0, 0.5f});
        m_container->SetAnchors({0, 0}, {0, 1});
    } else {
        m_container->SetPivot({0.5f, 1});
        m_container->SetAnchors({0, 1}, {1, 1});
    }
    m_container->SetSizeDelta({});
    m_container->SetAnchoredPosition({});

    m_layout = container.GetComponent<LinearLayoutGroup>();
    if (m_layout) {
        m_spacing = m_layout->GetSpacing();
        m_padding = m_layout->GetPadding();
    } else if (IsHorizontal()) {
        m_layout = &container.AddComponent<HorizontalLayoutGroup>();
    } else {
        m_layout = &container.AddComponent<VerticalLayoutGroup>();
    }
    m_layout->SetControlsWidth(true);
    m_layout->SetControlsHeight(true);
    m_layout->SetExpandsWidth(!IsHorizontal());
    m_layout->SetExpandsHeight(IsHorizontal());
    m_layout->SetSpacing(m_spacing);
    m_layout->SetPadding(m_padding);

    SceneObject& leading = SceneObject::MakeUI("Rows before", &container);
    leading.SetAsFirstSibling();
    leading.SetActive(false);
    m_leading = &leading.AddComponent<LayoutElement>();
    m_idleHolder = &SceneObject::MakeUI("Idle cells", &GetObject());
    m_idleHolder->SetActive(false);
}

// ---- Rows

void RecyclingList::ReloadInPlace()
{
    float position = GetScrollPosition();
    RecycleAll();
    Measure();
    if (!m_view->IsDragged()) position = std::clamp(position, 0.0f, std::max(GetScrollSize(), 0.0f));
    SetScrollPosition(position);
}

void RecyclingList::ReloadAt(float part)
{
    RecycleAll();
    m_sizes.clear(); // those of the rows before
    m_starts.clear();
    Layout::Settle(GetObject().GetRoot()); // a list that has just been made learns how many rows there is room for
    Measure();
    SetScrollPosition(part * std::max(GetScrollSize(), 0.0f));
}

void RecyclingList::Measure()
{
    ++m_reloads;
    int rows = source ? std::max(source->GetNumberOfCells(*this), 0) : 0;
    std::vector<float> sizes(size_t(rows), 0.0f);
    for (int i = 0; i < rows; ++i) sizes[size_t(i)] = std::max(source->GetCellViewSize(*this, i), 0.0f);
    m_sizes = std::move(sizes);
    PlaceRows();
}

void RecyclingList::PlaceRows()
{
    float at = IsHorizontal() ? m_padding.left : m_padding.top;
    m_starts.resize(m_sizes.size());
    for (size_t i = 0; i < m_sizes.size(); ++i) {
        m_starts[i] = at;
        at += m_sizes[i] + m_spacing;
    }
    if (!m_sizes.empty()) at -= m_spacing;
    at += IsHorizontal() ? m_padding.right : m_padding.bottom;
    Vector2 size = m_container->GetSizeDelta();
    (IsHorizontal() ? size.x : size.y) = at;
    m_container->SetSizeDelta(size);
}

void RecyclingList::SetSpacing(float spacing)
{
    m_spacing = spacing;
    m_layout->SetSpacing(spacing);
    PlaceRows();
    ShowRows();
}

void RecyclingList::SetPadding(const Padding& padding)
{
    m_padding = padding;
    m_layout->SetPadding(padding);
    PlaceRows();
    ShowRows();
}

float RecyclingList::GetPositionOf(int dataIndex, Edge edge) const
{
    if (m_sizes.empty()) return 0;
    size_t row = size_t(std::clamp(dataIndex, 0, GetRowCount() - 1));
    return m_starts[row] + (edge == Edge::After ? m_sizes[row] : 0);
}

int RecyclingList::GetRowAt(float position) const
{
    auto after = std::upper_bound(m_starts.begin(), m_starts.end(), position);
    return std::max(int(after - m_starts.begin()) - 1, 0);
}

// ---- Position

float RecyclingList::GetViewSize() const
{
    Vector2 size = m_view->GetViewport().GetSize();
    return IsHorizontal() ? size.x : size.y;
}

float RecyclingList::GetScrollSize() const
{
    Vector2 size = m_container->GetSizeDelta();
    return (IsHorizontal() ? size.x : size.y) - GetViewSize();
}

float RecyclingList::GetScrollPosition() const
{
    Vector2 position = m_view->GetContentPosition();
    return IsHorizontal() ? -position.x : position.y;
}

void RecyclingList::SetScrollPosition(float position)
{
    Vector2 place = m_view->GetContentPosition();
    if (IsHorizontal()) place.x = -position;
    else place.y = position;
    m_view->SetContentPosition(place);
    m_view->StopMovement();
    ShowRows();
}

void RecyclingList::JumpTo(int dataIndex, float inView)
{
    if (dataIndex < 0 || dataIndex >= GetRowCount()) return;
    float position = GetPositionOf(dataIndex) - (GetViewSize() - m_sizes[size_t(dataIndex)]) * inView;
    SetScrollPosition(std::clamp(position, 0.0f, std::max(GetScrollSize(), 0.0f)));
}

void RecyclingList::OnScrolled(Vector2 normalized)
{
    ShowRows();
    scrolled(*this, normalized, GetScrollPosition());
}

void RecyclingList::OnAfterAnimation()
{
    ShowRows();
    bool moves = m_view->IsDragged() || m_view->GetVelocity() != Vector2();
    if (std::exchange(m_isMoving, moves) != moves) scrollingChanged(*this, moves);
}

// ---- Cells

Ref<RecyclingCell> RecyclingList::GetCell(const Ref<RecyclingCell>& cellTemplate)
{
    if (!cellTemplate) return nullptr;
    m_idle.RemoveIf([](const Ref<RecyclingCell>& cell) { return !cell; });
    int idle = m_idle.Count() - 1; // the last that went, see RecycleAll
    while (idle >= 0 && m_idle[size_t(idle)]->m_template != cellTemplate) --idle;
    if (idle >= 0) {
        Ref<RecyclingCell> cell = m_idle[size_t(idle)];
        m_idle.RemoveAt(size_t(idle));
        cell->GetObject().SetParent(&m_container->GetObject(), Keep::Local);
        cell->GetObject().SetActive(true);
        return cell;
    }
    Ref<RecyclingCell> cell = Instantiate(cellTemplate, &m_container->GetObject());
    cell->GetObject().SetName(cellTemplate->GetObject().GetName());
    cell->GetObject().SetActive(true);
    cell->m_template = cellTemplate;
    return cell;
}

static void SetLength(LayoutElement& element, const RecyclingList& list, float length)
{
    if (list.IsHorizontal()) element.SetMinWidth(length);
    else element.SetMinHeight(length);
}

// The source and the listeners may scroll or reload the list while they are told of a cell. Then this ends, and the
// rows follow in the next frame.
void RecyclingList::ShowRows()
{
    if (!m_container || m_isShowing) return;
    const HoldFlag showing(m_isShowing);

    const float from = std::clamp(GetScrollPosition(), 0.0f, std::max(GetScrollSize(), 0.0f));
    const int first = GetRowAt(from);
    const int end = int(std::lower_bound(m_starts.begin(), m_starts.end(), from + GetViewSize()) - m_starts.begin());
    if (!RecycleOutside(first, end) || !ShowMissing(first, end)) return;

    for (int i = 0; i < m_cells.Count(); ++i) {
        if (m_cells[size_t(i)]) m_cells[size_t(i)]->cellIndex = i;
    }
    bool hasRowsBefore = m_first > 0 && m_first < GetRowCount();
    float room = hasRowsBefore ? m_starts[size_t(m_first)] - m_starts[0] - m_spacing : 0; // the layout adds the spacing behind it
    m_leading->GetObject().SetActive(hasRowsBefore);
    SetLength(*m_leading, *this, room);
}

// These three answer false when the list was reloaded meanwhile.
bool RecyclingList::RecycleOutside(int first, int end)
{
    const uint32_t reloads = m_reloads;
    while (!m_cells.empty() && (m_first < first || m_first + m_cells.Count() > end)) {
        const bool isBefore = m_first < first;
        const size_t place = isBefore ? 0 : m_cells.size() - 1;
        const Ref<RecyclingCell> cell = m_cells[place];
        m_cells.RemoveAt(place);
        if (isBefore) ++m_first;
        Recycle(cell);
    }
    return m_reloads == reloads;
}

bool RecyclingList::ShowMissing(int first, int end)
{
    if (m_cells.empty()) m_first = first;
    for (; m_first > first; --m_first)
        if (!Show(m_first - 1, 0)) return false;
    while (m_first + m_cells.Count() < end)
        if (!Show(m_first + m_cells.Count(), m_cells.Count())) return false;
    return true;
}

bool RecyclingList::Show(int dataIndex, int place)
{
    uint32_t reloads = m_reloads;
    Ref<RecyclingCell> cell;
    Guarded("list row", [&] { cell = source->GetCellView(*this, dataIndex, place); });
    if (m_reloads != reloads) {
        Recycle(cell);
        return false;
    }
    m_cells.Insert(size_t(place), cell);
    if (!cell) return true;
    SceneObject& object = cell->GetObject();
    object.SetSiblingIndex(m_leading->GetObject().GetSiblingIndex() + 1 + place);
    SetLength(object.GetOrAddComponent<LayoutElement>(), *this, m_sizes[size_t(dataIndex)]);
    cell->dataIndex = dataIndex;
    cell->cellIndex = place;
    cell->active = true;
    cellViewVisibilityChanged(cell);
    return m_reloads == reloads;
}

void RecyclingList::Recycle(const Ref<RecyclingCell>& cell)
{
    if (!cell) return;
    cell->active = false;
    cell->GetObject().SetActive(false);
    cell->GetObject().SetParent(m_idleHolder, Keep::Local);
    m_idle.Add(cell);
    cellViewVisibilityChanged(cell);
}

// The last row first: so each row gets its own cell back, whose pictures need not be loaded again.
void RecyclingList::RecycleAll()
{
    const List<Ref<RecyclingCell>> cells = std::exchange(m_cells, {});
    for (size_t i = cells.size(); i-- > 0;) Recycle(cells[i]);
}

void RecyclingList::Refresh()
{
    for (const Ref<RecyclingCell>& cell : GetActiveCells()) {
        if (cell) cell->RefreshCellView();
    }
}

List<Ref<RecyclingCell>> RecyclingList::GetActiveCells() const
{
    List<Ref<RecyclingCell>> cells = m_cells;
    cells.RemoveIf([](const Ref<RecyclingCell>& cell) { return !cell; });
    return cells;
}

Ref<RecyclingCell> RecyclingList::GetCellOf(int dataIndex) const
{
    int place = dataIndex - m_first;
    return place >= 0 && place < m_cells.Count() ? m_cells[size_t(place)] : nullptr;
}
