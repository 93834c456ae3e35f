#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class CanvasGroup;
class Image;
class LimitedTimeEventItem;
class Text;
class UITweenController;

// A picture of the carousel. It leads to what it advertises.
class VIPPromotionTileController_r25 : public Component {
    COMPONENT(VIPPromotionTileController_r25, Component)
public:
    void Populate(const Ptr<LimitedTimeEventItem>& entry);
    void ShowImage();
    void HideImage();
    void OnClickPromotionButton();

private:
    Ptr<LimitedTimeEventItem> carouselData;

    void SetTouchable(bool touchable);

    // ---- Template
    Ref<CanvasGroup> group;
    Ref<Image> background;
    Ref<Text> title;
    Ref<UITweenController> tweenShow, tweenHide;
};

// The carousel of what runs for VIPs, one picture at a time.
class VipPromotionController_r25 : public Component {
    COMPONENT(VipPromotionController_r25, Component)
public:
    void UpdatePromotionImage();
    void OnEnabled() override;

private:
    Routine PlayPromotionImageRoutine();

    List<Ptr<LimitedTimeEventItem>> ListVIPPromotionItem;
    List<Ref<VIPPromotionTileController_r25>> listPromotionTile;
    int currentPromotionImage = 0;

    // ---- Template
    Ref<VIPPromotionTileController_r25> promotionTileTemplate;
    Ref<SceneObject> rootPromotionTile;
};
