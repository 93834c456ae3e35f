#pragma once
#include "ui/stack/UIScreen.h"

class MultiViewScrollerController;
class RBEEventData;
class RBEEventTile_R44;

// The list of contests: those that run, then those to come, then those that are over.
class RBEEventListController : public UIScreen {
    COMPONENT(RBEEventListController, UIScreen)
public:
    static List<Ptr<RBEEventData>> GetListRBEShowInContest(); // in their order
    static void OnOpenEvent(const Ptr<RBEEventData>& event);
    static bool NeedShowRBETutorital();                                    // the player has not been led through his first contest
    Ref<RBEEventTile_R44> GetEventTileR44(std::string_view eventId) const; // of those in view
    void SetScrollActive(bool active);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    Ref<MultiViewScrollerController> mMultiScroller;
    Ref<SceneObject> noRBEGroup, eventListBG, loading;

private:
    void OnRefresh() { m_isStale = true; } // several may come at once
    void AskForContests();
    Routine AskAgain();
    void PopulateRBEList(bool keepPos);
    void NoteWrapper(const Ref<RBEEventTile_R44>& tile);
    bool TriggerNewContestTutorial();

    Ref<RBEEventTile_R44> firstWrapper; // which a newcomer's lesson points at
    Ptr<RBEEventData> m_taughtEvent;    // at the top; none once the player knows contests
    bool m_isStale = false, m_isDue = false, m_isAsking = false;
};
