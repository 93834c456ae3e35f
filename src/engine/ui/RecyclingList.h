#pragma once
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/ui/LayoutGroup.h"

class LayoutElement;
class RecyclingList;
class RectTransform;
class ScrollView;

// One cell of a recycling list, which shows one row after another.
class RecyclingCell : public Component {
    COMPONENT(RecyclingCell, Component)
public:
    int dataIndex = -1;  // the row that it shows
    int cellIndex = -1;  // its place among the cells that are shown
    bool active = false; // it shows a row

    virtual void RefreshCellView() {} // the row may have changed

private:
    friend class RecyclingList;
    Ref<RecyclingCell> m_template;
};

// Answers what a list shows.
class RecyclingListSource {
public:
    virtual ~RecyclingListSource() = default;
    virtual int GetNumberOfCells(RecyclingList& list) = 0;
    virtual float GetCellViewSize(RecyclingList& list, int dataIndex) = 0; // along the list
    // A cell from GetCell, filled; none leaves the row empty.
    virtual Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) = 0;
};

// The rows of a scroll view, of which only the visible ones have objects; these are used again while it scrolls.
// It stands beside the ScrollView and follows its direction. Positions are canvas units from the start of the list.
class RecyclingList : public Component {
    COMPONENT(RecyclingList, Component)
public:
    Ref<RecyclingListSource> source;

    // Asks the source for everything again and shows the start, the same position, or a fraction of the way (1 is the end).
    void Reload() { ReloadAt(0); }
    void ReloadInPlace();
    void ReloadAt(float part);
    // Has the visible cells show their rows again.
    void Refresh();

    // For the source: a cell made from this template, an idle one if there is one. It is active, so it can run routines.
    Ref<RecyclingCell> GetCell(const Ref<RecyclingCell>& cellTemplate);

    float GetScrollPosition() const; // beyond the ends while it is pulled there
    void SetScrollPosition(float position);
    float GetScrollSize() const; // the last position; below 0 when the rows don't fill the view
    float GetViewSize() const;

    int GetRowCount() const { return int(m_sizes.size()); }
    enum class Edge { Before, After };
    float GetPositionOf(int dataIndex, Edge edge = Edge::Before) const;
    int GetRowAt(float position) const;
    // Brings a row to the start of the view, or to this fraction of it. Its cell exists when the call returns.
    void JumpTo(int dataIndex, float inView = 0);
    void CenterOn(int dataIndex) { JumpTo(dataIndex, 0.5f); }
    void JumpToEnd() { SetScrollPosition(std::max(GetScrollSize(), 0.0f)); }

    List<Ref<RecyclingCell>> GetActiveCells() const; // in display order
    Ref<RecyclingCell> GetCellOf(int dataIndex) const;

    bool IsHorizontal() const;
    float GetSpacing() const { return m_spacing; }
    void SetSpacing(float spacing);
    const Padding& GetPadding() const { return m_padding; }
    void SetPadding(const Padding& padding);

    Ref<ScrollView> GetScrollView() const { return m_view; }
    // The parent of the cells. Its first child is the room of the rows before them. Others may put children there
    // that ignore the layout.
    Ref<RectTransform> GetContainer() const { return m_container; }

    Event<RecyclingList&, Vector2, float> scrolled;             // the view's normalized position; the own position
    Event<RecyclingList&, bool> scrollingChanged;               // whether it moves now
    Event<const Ref<RecyclingCell>&> cellViewVisibilityChanged; // RecyclingCell::active says how

    void OnCreated() override;
    void OnAfterAnimation() override;
    void OnSizeChanged() override { ShowRows(); }

private:
    void MakeContainer();
    void Measure();
    void PlaceRows();
    void ShowRows();
    bool RecycleOutside(int first, int end);
    bool ShowMissing(int first, int end);
    bool Show(int dataIndex, int place);
    void Recycle(const Ref<RecyclingCell>& cell);
    void RecycleAll();
    void OnScrolled(Vector2 normalized);

    float m_spacing = 0;
    Padding m_padding;

    Ref<ScrollView> m_view;
    Ref<RectTransform> m_container;
    Ref<LinearLayoutGroup> m_layout;
    Ref<LayoutElement> m_leading;
    Ref<SceneObject> m_idleHolder;
    std::vector<float> m_sizes, m_starts;
    int m_first = 0;                  // the row of the first cell
    List<Ref<RecyclingCell>> m_cells; // of the rows from there on
    List<Ref<RecyclingCell>> m_idle;
    uint32_t m_reloads = 0;
    bool m_isShowing = false;
    bool m_isMoving = false;
};
