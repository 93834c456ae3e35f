#pragma once
#include "events/contests/superstars/CSSTabRows.h"

class CSSData_R44;
class ICSSTour_R44;
class RBEEventData;
class ScrollerDataBase;

// The tab of a contest's superstars: all of them in a strip, and for the chosen one what improves him, where he earns more just now, and
// his tasks. The screen owns the list; this makes its rows.
class UICSSTab_R44 : public Shared {
public:
    explicit UICSSTab_R44(Callback<> refresh) : m_refresh(std::move(refresh)) {}

    void Setup(const Ptr<RBEEventData>& event);
    void ResetTab() { curCSSData = nullptr; }
    void RefreshUI(); // looks for them anew
    void AddRows(List<Ptr<ScrollerDataBase>>& rows);
    void OnCSSTileClick(const Ptr<CSSData_R44>& superstar);

    const List<Ptr<CSSData_R44>>& Superstars(); // looked for once, since it takes a while
    const Ptr<CSSData_R44>& Chosen() const { return curCSSData; }
    const Ptr<RBEEventData>& Event() const { return rbeEvent; }
    bool claimedFreeCSS() const;

private:
    void MarkAsSeen();
    void AddTours(List<Ptr<ScrollerDataBase>>& rows);
    void AddTour(List<Ptr<ScrollerDataBase>>& rows, UICSSTabTourRow_R44::Line line);

    Callback<> m_refresh;
    Ptr<RBEEventData> rbeEvent;
    std::optional<List<Ptr<CSSData_R44>>> cssDataLst;
    Ptr<CSSData_R44> curCSSData; // the chosen one
};
