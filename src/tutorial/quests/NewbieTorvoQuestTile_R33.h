#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "tutorial/NewbieTorvoQuest_R33.h"

class Button;
class Image;
class LayoutElement;
class NewbieTorvoQuestTileExtraPanel_R33;
class Text;
class UITweenController;

// One of a newcomer's quests: how far it is, what it brings, and its prize once it is done. At home it leads to the list of all; there
// it also tells how it is done, and leads the way by badges.
class NewbieTorvoQuestTile_R33 : public Component {
    COMPONENT(NewbieTorvoQuestTile_R33, Component)
public:
    enum class Place { Home, List };
    void Populate(const Ptr<NewbieTorvoQuest_R33>& quest, Place newPlace, Callback<> claimed = nullptr, Callback<> helped = nullptr);
    bool IsModifiedData(const NewbieTorvoQuest_R33& quest) const; // it shows something else, or less
    void RefreshRewardDisplay();
    void RefreshHelpButton();

    void OnClickedHelp();
    void OnClickedClaim();
    void OnClickedInfo();

    void OnEnabled() override;

    // Parts of the template
    Ref<SceneObject> objMainContent, objStack, extraObject, extraPanelPrefab, BGActive, BGClaim, btnHelp, btnInfo;
    List<Ref<SceneObject>> inprogressObjs, claimableObjs, claimedObjs;
    Ref<Text> txtQuestTitle, txtQuestDescription, txtQuestFillProgress, txtMissionComplete, mediumRewardAmount, smallRewardAmount,
        helpLabel;
    Ref<Image> imgQuestFillProgress, mediumRewardIcon, smallRewardIcon;
    Ref<UITweenController> tweenFadeInReward, tweenFadeOutReward, mClaimTween, mHelpButtonTween;
    Ref<Button> buttonHelpScript, btnPanelMain;

private:
    void Show(const NewbieTorvoQuest_R33& quest);
    void ShowProgress(const NewbieTorvoQuest_R33& quest, float wanted);
    void SetHeight(float height);
    Routine ShowNews(NewbieTorvoQuest_R33 quest);
    Routine TurnRewards();
    void OnBlockCompleted(const std::string& block);

    std::optional<NewbieTorvoQuest_R33> mQuest; // as it is shown
    Ptr<NewbieTorvoQuest_R33> m_given;
    Place m_place = Place::Home;
    Callback<> mClaimTorvoQuestCallBack, mOnClickHelpCallBack;
    RoutineHandle m_news, m_rewards;
    bool m_isClaiming = false;
};

// How a quest is done.
class NewbieTorvoQuestTileExtraPanel_R33 : public Component {
    COMPONENT(NewbieTorvoQuestTileExtraPanel_R33, Component)
public:
    void Populate(const NewbieTorvoQuest_R33& quest);
    Ref<Text> txtGuide;
};

// Tips for a quest, one after the other.
class NewbieTorvoQuestTipsDialogController_R33 : public Component {
    COMPONENT(NewbieTorvoQuestTipsDialogController_R33, Component)
public:
    void Populate(const List<std::string>& tips); // text keys
    void NextTip();

    Ref<Text> textContent;
    Ref<SceneObject> ExpandButtonPanel;

private:
    List<std::string> mTips;
    size_t mCurrentTipIndex = 0;
};
