#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Text;
class UITweenController;

// What the summary of a victory says beside the rewards: who waits in the next match.
class PostMatchSummaryVictory : public Component {
    COMPONENT(PostMatchSummaryVictory, Component)
public:
    Ref<Text> roadVictorySpeechBubble;
    List<Ref<Text>> roadVictoryNames, roadVictoryTaglines; // of the next foes
    Ref<Text> vsVictorySSOppName, vsVictorySSOppNoteriety, vsVictorySSNoteriety;
    Ref<Text> blitzVictoryNextUpName, blitzVictoryNextUpTagline, blitzVictoryNextFightNumber, blitzVictoryNextReward;
    Ref<SceneObject> nextBlitzPrizeSpawnPoint;
    Ref<UITweenController> summaryRoadShowTween, summaryVSOppInfoShowTween, summaryBlitzShowTween;
};

// And of a defeat: what the winner has to say.
class PostMatchSummaryDefeat : public Component {
    COMPONENT(PostMatchSummaryDefeat, Component)
public:
    Ref<Text> quote, quoteName;
    Ref<UITweenController> quoteShowTween;
    Ref<Text> blitzDefeatRewardName; // of the match that was lost
    Ref<SceneObject> blitzDefeatRewardSpawnPoint;
    Ref<UITweenController> defeatBlitzShowTween;
};
