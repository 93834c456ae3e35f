#pragma once
#include "engine/scene/Component.h"

class ChatEntryInfo;
class Image;
class SBGActivityEntryInfo;
class SBGStarRow;
class Sprite;
class Text;

// A line in the log of a social box: it has risen, or somebody has drawn a great prize. A tap explains the prize.
class SBGActivityLogEntryTileController : public Component {
    COMPONENT(SBGActivityLogEntryTileController, Component)
public:
    void Populate(const Ptr<ChatEntryInfo>& entry);
    void OnClickShowInfo();

    void OnFrame() override;

    // Two layouts: words alone, and words with the picture of a prize.
    Ref<SceneObject> activityLogWithoutSpr, activityLogWithSpr;
    Ref<Image> imgBubbleWithoutSpr, imgBubbleWithSpr, imgItemWithSpr;
    Ref<Text> lbMessageWithoutSpr, lbMessageWithSpr, lbLastOnlineWithoutSpr, lbLastOnlineWithSpr;
    Ptr<Sprite> sprBubbleDefault, sprBubbleOwn;
    Ref<SceneObject> shardIcon;
    Ref<SBGStarRow> stars;

private:
    std::string ShowPrize();

    Ptr<SBGActivityEntryInfo> storedData;
    bool isHiddenItem = false;
    Ref<Text> timeAgo; // of the layout that is shown
    double timeCounter = 0;
};
