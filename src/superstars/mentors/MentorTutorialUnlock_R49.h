#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class Image;
class RosterSuperstarMentorTileController;

// Tells once what mentors are, when the first superstar is ready for one.
class MentorTutorialUnlock_R49 : public UIScreen {
    COMPONENT(MentorTutorialUnlock_R49, UIScreen)
public:
    static constexpr char PrefabId[] = "frontEnd_Entourage_Welcome_Mentor", MentorController[] = "MentorController";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnclickGo() { CloseScreen(); }

    Ref<Image> imgTutorial;

private:
    Ref<RosterSuperstarMentorTileController> mentorController; // the place that opens now; none before a match
};
