#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "events/contests/RBEProgressData_UIBattle_R44.h"

class Animator;
class AudioClip;
class Slider;
class Text;

// Counts what a battle has brought in a live event, milestone by milestone.
class RBEProgressBar_UIBattle_R44 : public Component {
    COMPONENT(RBEProgressBar_UIBattle_R44, Component)
public:
    bool SetupProgressBar(const RBEProgressBarData_UIBattle_R44& data); // false: no milestone is left above these points
    void UpdateProgressBar(float seconds);                              // fills it in about that time
    bool IsDisplayed() const { return !mMilestoneProgressData.empty(); }

    Ref<Text> mRBEDescLbl, mProgressLbl;
    Ref<Slider> mProgressSlider;
    Ref<Animator> mReachNextMilestoneAnimator;
    std::string mReachNextMilestoneStateName = "Reached";
    float mNormalizeTimePassedToPlayNewReachNextMilestoneAnim = 0.5f; // so far it must have run before it may begin again
    Ptr<AudioClip> mSFX_IncreaseBar;
    Ref<SceneObject> progressSliderTransform; // where rewards fly to

private:
    struct Segment { // between two milestones
        int prevMilestonePoint = 0, nextMilestonePoint = 0, lastPoint = 0, addedPoint = 0;
        float GetProgress(int points) const;
    };
    void Cut(const RBEProgressBarData_UIBattle_R44& data);
    void Show(const Segment& segment, int points);
    void PlayReachNextMilestone();
    Routine Fill(float seconds);

    List<Segment> mMilestoneProgressData;
};
