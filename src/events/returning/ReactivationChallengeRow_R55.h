#pragma once
#include "engine/core/Enum.h"
#include "ui/lists/MultiViewScrollerController.h"

class AudioSource;
class RCEntry;
class RewardLayoutAuto;
class Text;
class TimerScript_R53;
class UIEffectButton;
class UITweenController;

// A task of the challenge for returning players, as a row of its list.
class ReactivationChallengeRowData : public MultiViewScrollerData {
public:
    ReactivationChallengeRowData(Ptr<RCEntry> task, int place);
    std::string GetPrefabName() const override { return "rc_row_r55"; }

    Ptr<RCEntry> entry;
    int index;              // in the list
    std::string descFormat; // with places for how far the player is, and how far it goes
};

class ReactivationChallengeRow_R55 : public Component {
    COMPONENT(ReactivationChallengeRow_R55, Component)
public:
    ENUM_IN_CLASS(State, Locked = 0, Unlocked, Completed)

    void Populate(const Ptr<ReactivationChallengeRowData>& data);
    State GetState() const;
    void UpdateUI(State state);
    bool IsMatch(const RCEntry& task) const;
    void OnTaskUnlocked();
    void OnTaskClaimable();
    void OnClaimed(); // the server has paid
    void OnClickClaimButton();
    void OnClickGoButton();

    // Parts of the template
    Ref<Text> taskIndexTxt, taskDescTxt;
    Ref<SceneObject> claimableVfx, claimedGr, goBtn, claimBtn, unlockGr, taskUnlockedVfx;
    Ref<RewardLayoutAuto> rewardLayoutAuto;
    Ref<TimerScript_R53> unlockTimer;
    Ref<UIEffectButton> claimBtnEffect;
    Ref<UITweenController> claimRewardSuccessTween;
    Ref<AudioSource> unlockQuestAudioSource;

private:
    void WriteDescription();

    Ptr<ReactivationChallengeRowData> rowData;
    std::string m_nameOfGo; // the first row's has another
};
