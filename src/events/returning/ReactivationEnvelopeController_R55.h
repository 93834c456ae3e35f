#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Animator;
class AudioClip;
class DailyClaimRewardAnimationController_R52;
class MultiViewScrollerController;
class RCEntry;
class RCManager_R55;
class ReactivationChallengeRow_R55;
class Text;
class TimerScript_R53;

// Greets a player who comes back after a long time: a letter with presents. With the parameter "OpenTask" it is the list of his
// tasks, one more each day.
class ReactivationEnvelopeController_R55 : public UIScreen {
    COMPONENT(ReactivationEnvelopeController_R55, UIScreen)
public:
    static constexpr const char* kShortName = "frontEnd_rc_envelope_r55";

    void OnTapToOpen();
    void OnTapSkip();
    void ClosePopup() { CloseScreen(); }
    void TriggerPostTween(); // both once the letter or the list is there
    void TriggerTutorial();
    void ShowTask();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;
    void OnEnabled() override;

    // Parts of the template
    Ref<SceneObject> root; // of the presents that fly out
    Ref<Animator> animator;
    Ref<DailyClaimRewardAnimationController_R52> claimAnimation;
    Ref<SceneObject> BtnSkip;
    Ref<MultiViewScrollerController> scroller;
    Ref<Text> descTxt;
    Ref<TimerScript_R53> endTimer;
    Ptr<AudioClip> welcomeSfx, pullRewardSfx;

private:
    void OnGetRcProgress(RCManager_R55*);
    void OnNewTaskUnlocked(const Ptr<RCEntry>& task);
    void OnNewTaskClaimable(const Ptr<RCEntry>& task);
    void OnTaskClaimed(const Ptr<RCEntry>& task);
    void OnChallengeEnded() { Home(); }
    void PopulateTasks();
    Ref<ReactivationChallengeRow_R55> FindRow(const RCEntry& task) const; // none when it is out of view
    Routine ScrollerToLatestUnlockTask();

    void ShowClaimItem();
    void ShowRecruit(const std::string& superstarId);
    void OnTapToReceive();

    Ptr<RCEntry> latestUnlockedEntry; // still to be shown
    bool showingTask = false, isOpened = false, m_isLeaving = false;
};
