#pragma once
#include "engine/scene/Component.h"

class Any;
class Image;
class MiniTimer;
class Sprite;
class Text;

// On the home: shows that the day's rewards can be claimed, or counts down to the next ones, and opens them.
class HomeDailyRewardButton_R52 : public Component {
    COMPONENT(HomeDailyRewardButton_R52, Component)
public:
    static void Refresh(); // the one on the home, if it is there
    void UpdateDailyRewardState();
    void DisableDailyRewardButton();
    void OnClickDailyRewardButton();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void OnShowHomeScreen(const Any& shown);
    void EnableDailyReward();

    bool isClaimable = false;

    // ---- Template
    Ref<SceneObject> button, claimableEffect, claimableTag;
    Ref<Text> TxtClaim;
    Ref<Image> buttonImage;
    Ptr<Sprite> claimableSprite, normalSprite;
    Ref<MiniTimer> timer;
};
