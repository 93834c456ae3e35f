#pragma once
#include "engine/core/List.h"
#include "store/vip/reveal/RewardReveal_r25.h"

class AudioClip;
class Image;
class SceneObject;
class ScrollView;
class Text;
class UITweenController;
struct PromotionFunctionData;

// One thing that a VIP level allows.
class VipPerkTile_r25 : public Component {
    COMPONENT(VipPerkTile_r25, Component)
public:
    void Populate(const PromotionFunctionData& function);

    Ref<UITweenController> show;

private:
    Ref<Image> itemImage;
    Ref<Text> itemName, itemDescription;
};

// A new VIP level, or VIP that has become active, with all that it allows.
class VipLeveUpAndActive_r25 : public RewardReveal_r25 {
    COMPONENT(VipLeveUpAndActive_r25, RewardReveal_r25)
public:
    Ptr<RewardRevealCommand_r25> Create(RewardController_r25& controller) override;

private:
    void Populate(bool isLevelUp);
    void MoveScroller(int tile);
    void EndPerks();
    void StopFlow(bool isActive);

    Ref<RewardController_r25> m_controller;
    List<Ref<VipPerkTile_r25>> vipPerkTiles;

    // ---- Template
    Ref<SceneObject> leveUpAndActiveObject, inActiveToActiveObject, scrollerRoot, vipIsOverNote;
    Ref<Image> oldVipLevelImage, newVipLevelImage, inActiveLevelImage, activeLevelImage, levelUpAndActiveBgImage;
    Ref<ScrollView> scroller;
    Ref<VipPerkTile_r25> tileTemplate;
    Ref<UITweenController> levelUpAndActive_showTween, levelUpAndActive_showVipActiveTween, onlyLevelUp_show, active_showTween,
        active_showVipActiveTween;
    Ptr<AudioClip> stingVipLevelUp, sfxVipActive, sfxSummary;
};
