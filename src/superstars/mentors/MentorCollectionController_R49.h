#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class MentorCollectionSectionData;
class MentorItemData;
class MultiViewScrollerController;
class Text;
class UITabManager;

// All mentors of the game by what they bring, and on a second tab what each has brought so far.
class MentorCollectionController_R49 : public UIScreen {
    COMPONENT(MentorCollectionController_R49, UIScreen)
public:
    static void ShowMentorCollection(Callback<> recruited); // runs whenever the player has recruited one there

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickCollection() { OnClickTab(0); }
    void OnClickStats() { OnClickTab(1); }

    Ref<MultiViewScrollerController> mMultiScroller, statMultiScroller;
    Ref<SceneObject> mentorListGroup, mentorStatsGroup, noMentorGroup;
    Ref<Text> descriptionText;
    Ref<UITabManager> tabs;

private:
    using Sections = List<Ptr<MentorCollectionSectionData>>;

    void OnClickTab(int index);
    void PopulateData(bool keepPosition);
    void PopulateMentorStat();
    void FileInto(Sections& sections) const;
    void GetMentorStatData();
    void OnTapCollapseSection(const Ptr<MentorCollectionSectionData>& section);
    void RecruitedWrestlerCallback();

    Sections listMentorSection, listMentorStatSection; // of both tabs; the player closes them apart
    List<Ptr<MentorItemData>> listMentor;
    Callback<> recruitSSCallback;
};
