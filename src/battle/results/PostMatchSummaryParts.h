#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Button;
class Image;
class MilestonePostMatchController_R55;
class PostMatchSummaryMentorBonusR49;
class Text;
class UITweenController;

// What the summary of a victory says beside the rewards: who waits in the next match, or how both sides stand now.
class PostMatchSummaryVictory : public Component {
    COMPONENT(PostMatchSummaryVictory, Component)
public:
    // Campaign
    Ref<Text> roadVictorySpeechBubble;
    List<Ref<Text>> roadVictoryNames, roadVictoryTaglines; // of the next foes
    Ref<UITweenController> summaryRoadShowTween;
    Ref<SceneObject> upNext; // the heading; around several names, and around a single one
    // Fight cards
    Ref<Text> blitzVictoryNextUpName, blitzVictoryNextUpTagline, blitzVictoryNextFightNumber, blitzVictoryNextReward;
    Ref<SceneObject> nextBlitzPrizeSpawnPoint;
    Ref<UITweenController> summaryBlitzShowTween;
    // Tournaments and invasions
    Ref<Text> vsVictorySSOppName, vsVictorySSOppNoteriety, vsVictorySSNoteriety, vsVictoryVSC, dailyLimitLabel;
    Ref<UITweenController> summaryVSOppInfoShowTween, summaryVSOppInfoHideTween, summaryVSNextInfoShowTween;
    // Feuds
    Ref<Text> feudOppName, feudOppWarScore, feudAllyName, feudAllyWarScore;
    Ref<Image> feudOppFactionLogo, feudAllyFactionLogo;
    Ref<UITweenController> summaryFeudOppInfoShowTween, summaryFeudOppInfoHideTween, summaryFeudAllyInfoShowTween;
};

// And of a defeat: what the winner has to say, and what the match has cost. Below it the player slides between a box of the mode
// and one with what the mentors have added.
class PostMatchSummaryDefeat : public Component {
    COMPONENT(PostMatchSummaryDefeat, Component)
public:
    void Init(bool isTicketEvent);
    void MoveToBonus(bool isNext);
    void Advise(const std::string& text, const std::string& place); // a tap leads there, to "SUPERSTAR/PAGE"; may be empty
    void FollowAdvice();

    Ref<Text> quote, quoteName;
    Ref<Text> advice; // on the road: what would help
    Ref<Button> adviceButton;
    Ref<SceneObject> adviceArrow;
    Ref<UITweenController> quoteShowTween, adviceShowTween;
    // Tournaments and invasions
    Ref<Text> vsDefeatOppName, vsDefeatNotorietyLoss, vsDefeatNotoriety;
    Ref<UITweenController> defeatVSShowTween;
    // Fight cards: the reward of the match that was lost
    Ref<Text> blitzDefeatRewardName;
    Ref<SceneObject> blitzDefeatRewardSpawnPoint, defeatBlitzTransform;
    Ref<UITweenController> defeatBlitzShowTween;
    // Feuds
    Ref<Text> feudDefeatWarScoreDelta, feudDefeatWarScore, feudAllyNameDefeat, feudOppNameDefeat, feudOppDefeatWarScore;
    Ref<Image> feudAllyFactionLogoDefeat, feudOppFactionLogoDefeat;
    Ref<SceneObject> defeatFactionFeudTransform;
    Ref<UITweenController> defeatFeudShowTween, defeatFeudShowNoWarScoreTween, defeatFeudHideTween;
    // Matches of a server book: what the enforcers add
    Ref<Image> enforcerBonusIcon;
    Ref<Text> enforcerBonusVal;
    Ref<SceneObject> defeatTicketEventTransform;
    Ref<UITweenController> defeatTicketEventShowTween, defeatTicketEventHideTween;
    // Mentors
    Ref<PostMatchSummaryMentorBonusR49> summaryMentorBonusScript;
    Ref<SceneObject> defeatMentorBonusTransform;
    Ref<UITweenController> defeatMentorBonusTween, moveButtonsShowTween;
    // Against a faction's boss
    Ref<MilestonePostMatchController_R55> QoLProgress;

private:
    std::string m_advised; // id of that superstar
    Ref<SceneObject> m_modeBox;
    bool m_isMentorBoxInFront = true, m_isTweening = false;
};
