#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/feud/FactionFeudMember.h"

class Image;
class Text;
class UITweenController;

// Tells of the fights of a brawl, one after the other, and then from the first again.
class FactionFeudLiveFeedTileScript : public Component {
    COMPONENT(FactionFeudLiveFeedTileScript, Component)
public:
    void AddToLiveFeed(LiveFeedData fight);

    void OnEnabled() override;

private:
    Routine Tell();
    void Show(const LiveFeedData& fight);

    List<LiveFeedData> LiveFeedDataList;
    int curLiveFeedIndex = -1;
    RoutineHandle m_telling;

    // Parts of the template
    Ref<Image> AllyPortraitImg, OppPortraitImg;
    Ref<Text> val_AllyName, val_OppName, val_WarScorePlus;
    Ref<SceneObject> TickerVictoryRoot, TickerDefeatRoot, TickerScoreRoot;
    Ref<UITweenController> ShowTween, HideTween, AllyDefeatedTween, OppDefeatedTween;
};
