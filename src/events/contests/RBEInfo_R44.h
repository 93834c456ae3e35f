#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

#include <optional>

class MultiBackgroundController;
class MultiViewScrollerController;
class RBEEventData;
class RBEUser;
class RectTransform;
class ScrollerDataBase;
class UICSSTab_R44;

// All about one contest, row by row: its head, a present, cards, and the tab that is open. It serves the screen of a contest and the one
// of a contest that feeds another, where the player can turn to its neighbours. What the rows hold is in ContestInfoRows.cpp.
class RBEInfo_R44 : public Component {
    COMPONENT(RBEInfo_R44, Component)
public:
    ENUM_IN_CLASS(RBE_INFO_TAB, TASKS = 0, COMPETITIONS, CONTESTSS)

    // The last two are there for a contest that feeds the parent, beside these others.
    void PopulateRBE(
        const Ptr<RBEEventData>& event, const Ptr<RBEEventData>& parent = nullptr, const List<Ptr<RBEEventData>>& feeders = {});
    void RefreshUI(bool keepPos = true); // in the next frame: a row that is just being filled may ask for it
    void OnSelectInfoTab(RBE_INFO_TAB tab);
    void OnClickNextRBE() { TurnBy(1); }
    void OnClickPreviousRBE() { TurnBy(-1); }
    void OnClickClaimFreeSS();
    void OpenFeeder(const Ptr<RBEEventData>& feeder, const Ptr<RBEEventData>& wrapper = nullptr);
    void ScrollToTaskTab();
    void SetScrollActive(bool active);
    bool OnFocus(); // false when the player may not be here any more
    const Ptr<RBEEventData>& Event() const { return rbeEventData; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    Ref<MultiViewScrollerController> mMultiScroller;
    Ref<MultiBackgroundController> scrollerBG; // one ground for all down to the tabs, one for what they show
    Ref<RectTransform> scrollerOverlay;        // lies over all below the head while the contest is closed to the player

private:
    using Rows = List<Ptr<ScrollerDataBase>>;

    void OnRefresh() { RefreshUI(); }
    void Rebuild(bool keepPos);
    void ShowGrounds();
    void TurnBy(int pages);
    void AskForTaskProgress();
    bool IsClosed() const;

    // ---- ContestInfoRows
    Rows MakeRows();
    void AddHead(Rows& rows);
    void AddPresent(Rows& rows);
    void AddCards(Rows& rows);
    void AddTabs(Rows& rows, size_t place);
    void AddTasks(Rows& rows);
    void AddCompetitions(Rows& rows);
    void UpdateBadges();

    Ptr<RBEEventData> rbeEventData, parentRbeEventData;
    List<Ptr<RBEEventData>> listFeederRBE; // its neighbours, with itself
    int currentIndex = 0;                  // its place among them
    Ptr<RBEUser> user;                     // none without progress
    RBE_INFO_TAB selectedTab = RBE_INFO_TAB::TASKS;
    Ptr<UICSSTab_R44> mUICSSTab;
    bool requestTaskProgress = false; // how often tasks have paid is to be asked for
    bool m_isAsking = false;
    std::optional<bool> m_refresh; // wanted; whether to keep the position

    int m_taskCount = 0;
    int m_rowsAboveTabs = 0;      // with that of the tabs
    List<std::string> m_newTasks; // marked as long as this contest is open
    bool showTaskTabBadge = false, showCompetionBadge = false, showCssTabBadge = false;
};
