#pragma once
#include "engine/core/List.h"
#include "events/contests/RBEInfo_R44.h"

class Text;
class UITabManager;

// Rows of a contest's screen.

// The superstar that everybody gets.
class RBEEventInfoFreeSSRowScript_R44 : public Component {
    COMPONENT(RBEEventInfoFreeSSRowScript_R44, Component)
public:
    void Populate(const Ptr<RBEEventData>& event, Callback<> claim);
    void OnClickClaim();

    Ref<SceneObject> PosterSpawnPoint;
    Ref<Text> freeCssDesc;

private:
    Ptr<RBEEventData> eventData;
    Callback<> claimCallback;
};

// The strip of tabs. Lessons find its buttons by name: "RBEEventInfoTabButton_0".
class RBEEventInfoTabButtonRowScript_R44 : public Component {
    COMPONENT(RBEEventInfoTabButtonRowScript_R44, Component)
public:
    using Tab = RBEInfo_R44::RBE_INFO_TAB;
    struct State {
        Tab tab = Tab::TASKS;
        int tasks = 0;
        bool showCompetitionTab = false, showcssTab = false;
        bool isTaskNew = false, isCompetitionNew = false, isSuperstarNew = false;
    };
    void Populate(const State& state, Callback<Tab> select);
    void OnClickTab(int tab);

    void OnCreated() override;

    Ref<UITabManager> tabManager;

private:
    void Show();

    State m_state;
    Callback<Tab> SelectTabCallback;
};

// Stands in place of the tabs where tasks are all there is.
class FeederRBETasksHeader_R44 : public Component {
    COMPONENT(FeederRBETasksHeader_R44, Component)
public:
    void Populate(int tasksCount);

    Ref<Text> tasksValue;
};

// Cards that lead to what belongs to the contest.
class RBEEventInfoCarouselRowScript_R44 : public Component {
    COMPONENT(RBEEventInfoCarouselRowScript_R44, Component)
public:
    void Populate(const Ptr<RBEEventData>& event);

    Ref<SceneObject> content, carouselItemTemplate;

private:
    List<std::string> m_shown; // ids of the cards
    std::string m_eventID;
};
